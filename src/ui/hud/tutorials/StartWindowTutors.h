#pragma once

#include "ui/hud/tutorials/AbstractSaveTutor.h"

class StartLevelWindow;

/// A tutorial that waits until the player opens a level's start window, and then explains something there.
class StartWindowTutor : public AbstractSaveTutor {
public:
    using AbstractSaveTutor::AbstractSaveTutor;
    bool IsWaiting() const override { return _isWaiting; }
    void Free(bool needSave) override;

protected:
    virtual Promise<> Highlight(StartLevelWindow* window) = 0;

private:
    Promise<> Run() override;
    static StartLevelWindow* CurrentWindow();

    Subscription _waitForWindowSubscribe;
    bool _isWaiting = true;
};

/// Explains that boosters can be taken along into the level.
class ChoosePowerUpTutor : public StartWindowTutor {
public:
    static constexpr const char* KEY = "choose_pu";
    static constexpr float WAIT_TIME = 1;

    ChoosePowerUpTutor()
        : StartWindowTutor(KEY) {}
    static bool IsTutorNeed();
    /// The level that unlocks the first booster of the start window.
    static int FirstLevel();

private:
    Promise<> Highlight(StartLevelWindow* window) override;
};

/// Asks the player to open the explanation of the mouse bonus.
class MouseBonusTutor : public StartWindowTutor {
public:
    static constexpr const char* KEY = "tut_mouse";

    MouseBonusTutor()
        : StartWindowTutor(KEY) {}
    static bool IsTutorNeed();

private:
    Promise<> Highlight(StartLevelWindow* window) override;
};
