#pragma once

#include "ui/windows/events/common/RulesWindow.h"

class UserEvent;

/// The window with the rules of the event "hot kitchen".
class FireHungerInfoWindow final : public RulesWindow {
    COMPONENT(FireHungerInfoWindow, RulesWindow)
public:
    static FireHungerInfoWindow* Of(const UserEvent* offer, int initialPlayersCount, int needScore,
                                    bool withAnimation);
};
