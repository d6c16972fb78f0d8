#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"
#include "engine/draw/Picture.h"

#include <optional>
#include <string>

class BasicButton;
class ButtonText;

/// The kinds of buttons that code can add to a window.
enum class ButtonTemplate {
    GreenSquareButtonWithText = 0,
    GreenSquareButtonWithIconAndText = 1,
    RedSquareButtonWithText = 2,
    RedSquareButtonWithIconAndText = 3
};

/// Creates buttons from the template that belongs to each kind.
class ButtonsDictionary {
public:
    using Templates = OrderedMap<ButtonTemplate, Template>;
    ButtonsDictionary() = default;
    explicit ButtonsDictionary(Templates buttons)
        : _buttons(std::move(buttons)) {}

    /// The shared dictionary, with the game's own templates.
    static ButtonsDictionary& Shared();

    /// The template for this kind of button; null if there is none.
    const Template* TryGet(ButtonTemplate kind) const { return _buttons.Find(kind); }

    /// Creates a button of this kind with a label and a picture. Null if the kind has no template.
    BasicButton* InstantiateButton(ButtonTemplate kind, const std::optional<std::string>& text,
                                   const std::string& iconPath, Object* parent) const;
    BasicButton* InstantiateButton(ButtonTemplate kind, const std::optional<std::string>& text,
                                   const Picture& sprite, Object* parent) const;
    ButtonText* InstantiateTextButton(ButtonTemplate kind, const std::string& text, Object* parent) const;

private:
    template <class Icon>
    BasicButton* Instantiate(ButtonTemplate kind, const std::optional<std::string>& text, const Icon& icon,
                             Object* parent) const;

    Templates _buttons{
        {ButtonTemplate::GreenSquareButtonWithText, Template("Kit/GreenButton")},
        {ButtonTemplate::GreenSquareButtonWithIconAndText, Template("Kit/GreenButton")},
        {ButtonTemplate::RedSquareButtonWithText, Template("Kit/RedButton")},
        {ButtonTemplate::RedSquareButtonWithIconAndText, Template("Kit/RedButton")},
    };
};
