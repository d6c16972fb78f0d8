#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/scene/Object.h"
#include "ui/hud/IProfileItemView.h"

class Image;
class StaticProfileItem;
class UserData;

/// A player's picture in its frame. Whatever is missing is the default one.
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
    /// Decorations by the code of their frame, drawn for a frame of 128.
    OrderedMap<std::string, Ref<Object>> _frameExtra;
};
