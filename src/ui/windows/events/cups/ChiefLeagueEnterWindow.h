/*
 * Declares the league's invitation window: Of opens it for one schedule, and its button runs
 * Enter, which closes it again.
 */
#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Invites the player into the league.
class ChiefLeagueEnterWindow final : public AbstractWindow {
    COMPONENT(ChiefLeagueEnterWindow, AbstractWindow)
public:
    static ChiefLeagueEnterWindow* Of(int scheduleId);

private:
    Promise<> Enter(int scheduleId);

    Ref<Text> _title;
    Ref<ButtonText> _enterButton;
    Ref<Object> _spinner;
};
