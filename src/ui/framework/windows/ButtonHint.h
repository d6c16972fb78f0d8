#pragma once

#include "ui/framework/windows/TextHint.h"

#include <functional>

class AbstractWindow;
class ButtonText;

/// A hint bubble with one button.
class ButtonHint : public TextHint {
    COMPONENT(ButtonHint, TextHint)
public:
    using TextHint::Show;
    /// Shows the bubble at `target`. The button is locked if `lockChecker` returns false. With
    /// `needTopPipka`, the bubble lies below a target in the upper half of the screen.
    void Show(const Object* target, const std::string& buttonText, Callback<> onClick,
              bool hideOnClick = true, const Callback<bool()>& lockChecker = {}, bool needTopPipka = false);

    /// Shows a bubble at `source`, with a button that opens a player's profile.
    static void OfUserProfile(const Object* source, Callback<> openProfile);
    /// Shows a bubble at `source`, the view of a card. The bubble's button exchanges a wild card for that
    /// card, and closes `window`. The button is locked if the player has no wild card.
    static void OfCard(const Object* source, Callback<> changeCard, AbstractWindow* window);

protected:
    bool CloseOnAnyMouseDown() const override { return false; }
    bool StaysWhenTooWide() const override { return false; }
    bool WantsBelow(Vector2 targetOnCanvas) const override { return _needTopPipka && targetOnCanvas.y > 0; }

private:
    Ref<ButtonText> _button;
    bool _needTopPipka = false;
};
