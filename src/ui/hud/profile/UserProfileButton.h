#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "ui/hud/IItemDropAnimated.h"

class BasicButton;
class StaticProfileItem;
class TextHolder;
class UserAvatarView;

/// The button in the top bar with the player's avatar. A green badge counts new avatars and frames. From
/// `Settings::ProfileNotificationLevel` on, a red dot is shown until ShowProfile is first called.
class UserProfileButton : public Component, public IItemDropAnimated {
    COMPONENT(UserProfileButton, Component)
public:
    /// Opens the player's profile. If there are new avatars or frames, or with `forceChange`, the window for
    /// choosing them opens, too. Resolved when these windows have closed.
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
