#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/data/Json.h"

class IServiceProvider;
class Operation;
struct BaseResponse;

/// Checks that a restart or a reload loses nothing. The next load must find the profile as the last one has
/// left it, and afterwards the player must have no lower level and no fewer items, except for lives.
class SaveWatch : public Watch {
public:
    explicit SaveWatch(Walk& walk);

    void AfterStep() override;

private:
    void OnAsked(const Operation& operation);
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void RememberProfile();
    void CompareWithLoaded();

    /// The service provider of the present load, because each load makes a new one.
    Keep<IServiceProvider> _gateway;
    std::string _player; ///< uid of the player to whom the profile belongs
    Json _left;          ///< the profile that the last load has left; null once it was compared
    bool _hasUnsavedNews = false;
    /// True if the next operation adds a reward, which is saved together with what it was given for.
    bool _isAboutToCredit = false;
};
