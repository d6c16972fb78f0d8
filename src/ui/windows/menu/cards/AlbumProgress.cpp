/*
 * Draws the player's progress in one album, counting the held cards anew on each call of Show. A
 * caller that must wait until the bar has moved asks GlideSeconds for the time.
 */
#include "ui/windows/menu/cards/AlbumProgress.h"

#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/windows/menu/cards/Albums.h"

COMPONENT_FIELDS(AlbumProgress, FIELD(_bar), FIELD(_slider), FIELD(_label), FIELD(_reward));

void AlbumProgress::Show(const StaticCardCollection& album, bool needAnim) {
    const int held = Albums::HeldCount(album), all = static_cast<int>(album.AllCards().size());
    _slider->SetupValues(0, static_cast<float>(all));
    _slider->Set(static_cast<float>(held), !needAnim);
    _label->Set(Format("{}/{}", held, all));
    // An album can have no reward; the icon is then hidden, and `front()` isn't called on an empty
    // list.
    _reward->Owner()->SetActive(!album.Reward.empty());
    if (!album.Reward.empty()) _reward->SetItemCount(album.Reward.front());
}

float AlbumProgress::GlideSeconds() const {
    return _slider->TIME_DISPLAY_UPDATE;
}
