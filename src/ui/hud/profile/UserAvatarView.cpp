/*
 * Draws an avatar and its frame as two separate images, so that either can be changed alone.
 * SetUser sets both from a player, and a null player or item ends at the defaults.
 */
#include "ui/hud/profile/UserAvatarView.h"

#include "config/items/StaticProfileItem.h"
#include "core/Game.h"
#include "engine/ui/Image.h"
#include "profile/UserData.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(UserAvatarView, FIELD(_frame), FIELD(_avatarUser), FIELD(_frameExtra));

namespace {
constexpr float DecoratedSize = 128;
} // namespace

void UserAvatarView::SetUser(const UserData* user) {
    SetAvatar(user ? user->Avatar.Get() : nullptr);
    SetFrame(user ? user->AvatarFrame.Get() : nullptr);
}

void UserAvatarView::SetAvatar(const StaticProfileItem* avatar) {
    if (!avatar) return SetAvatar(StaticProfileItem::DefaultAvatar());
    IconPlacer::LoadFromAssets(_avatarUser.Get(), avatar->IconPath(), true, true, true);
}

void UserAvatarView::SetFrame(const StaticProfileItem* frame) {
    if (!frame) return SetFrame(StaticProfileItem::DefaultFrame());
    IconPlacer::LoadFromAssets(_frame.Get(), frame->IconPath(), true, true, true);
    for (const auto& [code, decoration] : _frameExtra) {
        decoration->SetActive(code == frame->ModelId);
        // The decorations are drawn for a frame of width 128, so a frame of width 64 gives them
        // the scale 0.5.
        decoration->SetScale(_frame->Owner()->Size().x / DecoratedSize);
    }
}

void UserAvatarView::ShowItem(const Item* item) {
    SetUser(Game::User);
    const auto* worn = dynamic_cast<const StaticProfileItem*>(item);
    // Replaces just one part of the player's own look, as a preview. An item of another class
    // leaves that look unchanged.
    if (worn) worn->Type == ItemType::AVATAR_FRAME ? SetFrame(worn) : SetAvatar(worn);
}
