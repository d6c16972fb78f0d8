#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class Image;

/// A button, which raises `Clicked` and can look different while it is pressed. It reacts to presses and
/// clicks only while `CanBeUsed` is true.
class Button : public Component, public PressHandler, public ClickHandler, public CrossHandler {
    COMPONENT(Button, Component)

public:
    /// Raised by a click. A listener may remove itself or destroy the button.
    Event<> Clicked;
    template <class... Args>
    Subscription OnClick(Args&&... ownerAndAction) {
        return Clicked.Add(std::forward<Args>(ownerAndAction)...);
    }

    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);
    /// True if the button is active, enabled and interactable, and no CanvasGroup of its object or further up
    /// disables it.
    bool CanBeUsed() const;

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override;
    void OnEnabled() override { Show(); }
    void OnDisabled() override;
    void CopyState(const Component& original) override;

private:
    Image* Shown() const;
    void Show();
    void Sink(bool sunk);

    /// The image whose picture the button changes; if it isn't set, the Image of the same object.
    Ref<Image> _image;
    Picture _pressedPicture;
    Picture _disabledPicture;
    Ref<Object> _face; ///< the label or icon on the button, which moves down while the button is pressed
    bool _interactable = true;

    Picture _restPicture;
    bool _pressed = false;
    bool _left = false;
    bool _sunk = false;
    bool _changed = false; ///< true while the image shows the pressed or the disabled picture
};
