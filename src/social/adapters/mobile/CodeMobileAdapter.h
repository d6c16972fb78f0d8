#pragma once

#include "social/adapters/mobile/MobileChildAdapter.h"

/// Stands for an account of Odnoklassniki or Mail.ru, which have no sign-in on phones. It asks nobody: it is
/// signed in from its start until the player signs out.
class CodeMobileAdapter : public MobileChildAdapter {
public:
    /// Its first letter is a Cyrillic one, and devices have it stored so.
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
