#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/data/Json.h"

class IServiceProvider;
class Operation;
struct BaseResponse;

/// A restart or a reload loses nothing: the next load finds all of the profile that the last one had, and
/// doesn't take level or items away on its way to the menu.
class SaveWatch : public Watch {
public:
    explicit SaveWatch(Walk& walk);

    void AfterStep() override;

private:
    void OnAsked(const Operation& operation);
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void RememberProfile();
    void CompareWithLoaded();

    Keep<IServiceProvider> _gateway; ///< each load makes a new one
    std::string _player;             ///< who it belongs to
    Json _left;                      ///< what the one before has left, until the game has loaded
    bool _hasUnsavedNews = false;
    bool _isAboutToCredit = false; ///< a drop, which is saved in one with what it was taken for
};
