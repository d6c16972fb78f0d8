#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class ButtonTextIcon;
class Text;
class UserEventMidnightRace;

/// Explains the rules of a race in which players must win levels in a row. A tap on a stage shows the stage's
/// prize.
class MidnightRaceInfoWindow final : public AbstractWindow {
    COMPONENT(MidnightRaceInfoWindow, AbstractWindow)
public:
    static MidnightRaceInfoWindow* Of(const UserEventMidnightRace* race);

private:
    void Init(const UserEventMidnightRace& race);
    void ShowStage(ButtonTextIcon* button, int stage, const UserEventMidnightRace& race);

    Ref<Text> _title, _subtitle, _desc;
    Ref<ButtonText> _button;
    std::vector<Ref<ButtonTextIcon>> _stages;
};
