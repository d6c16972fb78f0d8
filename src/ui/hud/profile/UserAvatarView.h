#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/scene/Object.h"
#include "ui/hud/IProfileItemView.h"

class Image;
class StaticProfileItem;
class UserData;

/// A player's avatar in its frame. The default avatar and frame replace missing ones.
class UserAvatarView : public Component, public IProfileItemView {
    COMPONENT(UserAvatarView, Component)
public:
    void SetUser(const UserData* user);
    void SetAvatar(const StaticProfileItem* avatar);
    void SetFrame(const StaticProfileItem* frame);
    void ShowItem(const Item* item) override;

private:
    Ref<Image> _frame;
    Ref<Image> _avatarUser;
    /// Decorations that belong to a frame, by the frame's `ModelId`. They are scaled to the frame's width.
    OrderedMap<std::string, Ref<Object>> _frameExtra;
};
