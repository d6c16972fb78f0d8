#pragma once

#include "ui/windows/events/common/EventEnterWindow.h"

class UserTempleBase;

/// Invites the player to the island party. When the player has joined, the window with the first field opens.
class CaribbeanPartyEnterWindow final : public EventEnterWindow {
    COMPONENT(CaribbeanPartyEnterWindow, EventEnterWindow)
public:
    static CaribbeanPartyEnterWindow* Of(UserTempleBase* dig);

protected:
    void OnPlayButtonClicked() override;
};
