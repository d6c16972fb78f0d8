#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class Image;

/// Raises an event when its object is clicked, and shows that it is pressed. It can't be used while a
/// CanvasGroup above says so.
class Button : public Component, public PressHandler, public ClickHandler, public CrossHandler {
    COMPONENT(Button, Component)

public:
    /// Listeners are added, removed and raised by code; one may remove itself or destroy the button.
    Event<> Clicked;
    template <class... Args>
    Subscription OnClick(Args&&... ownerAndAction) {
        return Clicked.Add(std::forward<Args>(ownerAndAction)...);
    }

    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);
    /// By itself and all groups above.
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

    Ref<Image> _image; ///< what changes its picture; the one beside it when not set
    Picture _pressedPicture;
    Picture _disabledPicture;
    Ref<Object> _face; ///< what stands on the button and sinks with it
    bool _interactable = true;

    Picture _restPicture;
    bool _pressed = false;
    bool _left = false;
    bool _sunk = false;
    bool _changed = false; ///< the image shows another picture than at rest
};
