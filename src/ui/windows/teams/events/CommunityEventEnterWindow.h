#pragma once
#include "ui/windows/events/common/EventEnterWindow.h"

class UserCommunityEvent;

/// Invites the player to an event for teams. A player without a team gets a second button that finds one.
class CommunityEventEnterWindow final : public EventEnterWindow {
    COMPONENT(CommunityEventEnterWindow, EventEnterWindow)
public:
    static CommunityEventEnterWindow* Of(UserCommunityEvent* userEvent);

private:
    void Init(UserEvent* userEvent) override;
    void OnPlayButtonClicked() override;
    void OnAutoFindClicked();
    void ShowWayToPlay(bool hasTeam);
    UserCommunityEvent* TeamEvent() const;

    Ref<ButtonText> _autoFindBtn;
};
