#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/data/Json.h"

class IServiceProvider;
class Operation;
struct BaseResponse;

/// Checks that a restart or a reload loses nothing that was saved. Afterwards the player must have no lower
/// level and no fewer items, except for lives.
class SaveWatch : public Watch {
public:
    explicit SaveWatch(Walk& walk);

    void AfterStep() override;

private:
    void OnAsked(const Operation& operation);
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void RememberProfile();
    void CompareWithLoaded();

    /// The service provider that this watch has seen last. Each load of the game makes a new one.
    Keep<IServiceProvider> _gateway;
    std::string _player; ///< uid of the player to whom the profile belongs
    Json _left;          ///< the profile before the last restart or reload; null once it was compared
    bool _hasUnsavedNews = false;
    /// True if the last answer came from the device and contains a reward. The profile is saved when that
    /// reward is credited.
    bool _isAboutToCredit = false;
};
