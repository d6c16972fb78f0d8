#pragma once
#include "ui/windows/events/common/EventEnterWindow.h"

class UserCommunityEvent;

/// Invites to an event of the team, and helps a player without one to find it.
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
