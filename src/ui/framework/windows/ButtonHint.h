#pragma once

#include "ui/framework/windows/TextHint.h"

#include <functional>

class AbstractWindow;
class ButtonText;

/// A bubble with one button: open this player's profile, use a wild card.
class ButtonHint : public TextHint {
    COMPONENT(ButtonHint, TextHint)
public:
    using TextHint::Show;
    /// The button is locked when `lockChecker` says no. With `needTopPipka` the bubble lies below targets of
    /// the upper half.
    void Show(const Object* target, const std::string& buttonText, Callback<> onClick,
              bool hideOnClick = true, const Callback<bool()>& lockChecker = {}, bool needTopPipka = false);

    /// Offers to open the profile of the player who is shown there.
    static void OfUserProfile(const Object* source, Callback<> openProfile);
    /// Offers to take a wild card for the one that is shown there, in a window that closes then; the player
    /// needs to have one.
    static void OfCard(const Object* source, Callback<> changeCard, AbstractWindow* window);

protected:
    bool CloseOnAnyMouseDown() const override { return false; }
    bool StaysWhenTooWide() const override { return false; }
    bool WantsBelow(Vector2 targetOnCanvas) const override { return _needTopPipka && targetOnCanvas.y > 0; }

private:
    Ref<ButtonText> _button;
    bool _needTopPipka = false;
};
