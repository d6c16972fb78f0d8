#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "ui/hud/IItemDropAnimated.h"

class BasicButton;
class StaticProfileItem;
class TextHolder;
class UserAvatarView;

/// The player's own picture in the top bar. A red dot invites to the profile, a green one counts the pictures
/// and frames that are new.
class UserProfileButton : public Component, public IItemDropAnimated {
    COMPONENT(UserProfileButton, Component)
public:
    /// With the window for changing it on top, if something is new or that is asked for. Resolved when both
    /// have closed.
    static Promise<> ShowProfile(bool forceChange);
    static std::vector<StaticProfileItem*> UnseenItems();
    static int UnseenItemsCount() { return static_cast<int>(UnseenItems().size()); }
    static bool NeedShowRedNotification();

    void OnItemDropArrival() override {}
    Vector3 GetPositionGlobal() const override { return Owner()->Position(); }

    void OnCreated() override;

private:
    void Refresh();

    Ref<UserAvatarView> _userAvatarView;
    Ref<BasicButton> _button;
    Ref<Object> _redNotification;
    Ref<TextHolder> _greenNotification;
};
