#pragma once

#include "ui/hud/tutorials/AbstractSaveTutor.h"

class StartLevelWindow;

/// A tutorial that waits until the player opens the start window, and then explains something in it. Closing
/// the window counts as having seen it.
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

/// Boosters can be taken along.
class ChoosePowerUpTutor : public StartWindowTutor {
public:
    static constexpr const char* KEY = "choose_pu";
    static constexpr float WAIT_TIME = 1;

    ChoosePowerUpTutor()
        : StartWindowTutor(KEY) {}
    static bool IsTutorNeed();
    /// At which the first booster opens.
    static int FirstLevel();

private:
    Promise<> Highlight(StartLevelWindow* window) override;
};

/// Has the player open the explanation of the mouse's bonus.
class MouseBonusTutor : public StartWindowTutor {
public:
    static constexpr const char* KEY = "tut_mouse";

    MouseBonusTutor()
        : StartWindowTutor(KEY) {}
    static bool IsTutorNeed();

private:
    Promise<> Highlight(StartLevelWindow* window) override;
};
