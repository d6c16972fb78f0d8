/*
 * Runs one tab button: a click plays a sound and calls the callback given to Init, and SetSelected
 * moves the icon between its two resting places. The click itself doesn't select the button; that
 * is left to the callback.
 */
#include "ui/hud/menu/MenuButtonSliderItem.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(MenuButtonSliderItem, FIELD(_button), FIELD(_text), FIELD(_iconContainer), FIELD(_iconBtn),
                 FIELD(_selectedIconTarget), FIELD(_localeTextKey));

void MenuButtonSliderItem::OnCreated() {
    _text->Set(Game::Localize(_localeTextKey));
    // Read before SetSelected moves the icon, as this is where the icon returns to.
    _defaultAnchorPosition = _iconContainer->AnchoredPosition();
}

void MenuButtonSliderItem::Init(float width, Callback<> onClick) {
    SetWidth(width);
    // Lets Init run again without calling an older callback as well.
    _button->Clicked.RemoveAll();
    _button->OnClick(this, [onClick] {
        if (Game::Sound) Game::Sound->PlayTabClick();
        onClick();
    });
}

void MenuButtonSliderItem::SetSelected(bool selected) {
    _isSelected = selected;
    _text->Owner()->SetActive(selected);
    // Ends a running animation first; otherwise it would go on moving the icon after the lines
    // below have placed it.
    _sequence.Complete();
    if (!selected) {
        _iconContainer->SetScale(1);
        _iconContainer->SetAnchoredPosition(_defaultAnchorPosition);
        return;
    }
    _text->Owner()->SetScale(0);
    _sequence =
        TweenSequence(this)
            .Append(ScaleTween(_text->Owner(), 1, FADE_DURATION))
            .Join(AnchoredMoveTween(_iconContainer, _selectedIconTarget->AnchoredPosition(), FADE_DURATION)
                      .Ease(Easing::OutBack))
            .Join(ScaleTween(_iconContainer, _selectedIconTarget->Scale().x, FADE_DURATION));
}

Button* MenuButtonSliderItem::Button() const {
    return _button;
}

Image* MenuButtonSliderItem::ButtonImage() const {
    return _iconBtn->Get<Image>();
}

BasicButton* MenuButtonSliderItem::ButtonImageButton() const {
    return _iconBtn;
}

void MenuButtonSliderItem::OnItemDropArrival() {
    _iconBtn->OnSelectAnimation();
}
