/*
 * Turns pointer events into the flags `_pressed` and `_left`, from which Show derives the look.
 * Show picks the picture and lets Sink move the face, so the methods that change a flag call it
 * afterwards.
 */
#include "engine/ui/Button.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

COMPONENT_FIELDS(Button, KEY("image", _image).Optional(), KEY("face", _face).Optional(),
                 KEY("pressedPicture", _pressedPicture), KEY("disabledPicture", _disabledPicture),
                 KEY("interactable", _interactable));

namespace {
/// How far the label or icon moves down while the button is pressed.
constexpr float SinkDepth = 5;
} // namespace

void Button::SetInteractable(bool interactable) {
    if (_interactable == interactable) return;
    _interactable = interactable;
    Show();
}

bool Button::CanBeUsed() const {
    return _interactable && ActiveAndEnabled() && CanvasGroup::Interactable(Owner());
}

void Button::OnPointerDown(const PointerEvent&) {
    // A press that begins while the button can't be used never makes it look pressed, even if it
    // becomes usable before the release.
    _pressed = CanBeUsed();
    _left = false;
    Show();
}
void Button::OnPointerUp(const PointerEvent&) {
    _pressed = false;
    Show();
}
void Button::OnPointerEnter(const PointerEvent&) {
    _left = false;
    Show();
}
void Button::OnPointerExit(const PointerEvent&) {
    _left = true;
    Show();
}
void Button::OnPointerClick(const PointerEvent&) {
    // Checked again, because the button may have been disabled since the press.
    if (CanBeUsed()) Clicked.Raise();
}
void Button::OnDisabled() {
    _pressed = false;
    Show();
}

// The original may be copied while it is pressed or disabled, so the copy gets the normal picture
// back. Taking over `_sunk` first lets Sink(false) raise the face; otherwise it would return
// early.
void Button::CopyState(const Component& original) {
    const auto& button = static_cast<const Button&>(original);
    if (button._changed && Shown()) Shown()->SetPicture(button._restPicture);
    _sunk = button._sunk;
    Sink(false);
}

Image* Button::Shown() const {
    return _image ? _image.Get() : Owner() ? Get<Image>() : nullptr;
}

void Button::Sink(bool sunk) {
    // The move is relative, so repeating it for the same state would shift the face by another 5
    // units.
    if (_sunk == sunk || !_face) return;
    _sunk = sunk;
    _face->SetAnchoredPosition(_face->AnchoredPosition() + Vector2{0, sunk ? -SinkDepth : SinkDepth});
}

void Button::Show() {
    Sink(_pressed && !_left);
    Image* image = Shown();
    if (!image) return;
    // Reads the normal picture again, because other code may have replaced it.
    if (!_changed) _restPicture = image->GetPicture();
    const Picture* wanted = &_restPicture;
    // The disabled picture goes before the pressed one. It depends on the button's own flag only,
    // not on a CanvasGroup.
    if (!_interactable && _disabledPicture)
        wanted = &_disabledPicture;
    else if (_pressed && !_left && _pressedPicture)
        wanted = &_pressedPicture;
    const bool change = wanted != &_restPicture;
    // The normal picture is only set when another one was showing before.
    if (change || _changed) image->SetPicture(*wanted);
    _changed = change;
}
