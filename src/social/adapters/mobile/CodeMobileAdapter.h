#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// Stands for an account of Odnoklassniki or Mail.ru, which have no sign-in on phones. The adapter asks no
/// service: the player counts as signed in until the call of `Logout`.
class CodeMobileAdapter : public MobileChildAdapter {
public:
    /// The first letter of the key is Cyrillic. It must stay so, because devices have saved values under this
    /// key.
    static constexpr const char* SnKey = "\u0441ode_mobile_adapter_sn";

    static bool Serves(const std::string& sn);
    static std::string SavedNetwork();

    CodeMobileAdapter(SocialAdapterParams params, std::string sn);

    const std::string CurSn;

    Promise<> Login() override;
    void Logout() override;

private:
    Promise<> Init() override { return Login(); }
};
