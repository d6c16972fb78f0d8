#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"
#include "engine/draw/Picture.h"

#include <optional>
#include <string>

class BasicButton;
class ButtonText;

/// The kinds of button that code can add to a window.
enum class ButtonTemplate {
    GreenSquareButtonWithText = 0,
    GreenSquareButtonWithIconAndText = 1,
    RedSquareButtonWithText = 2,
    RedSquareButtonWithIconAndText = 3
};

class ButtonsDictionary {
public:
    using Templates = OrderedMap<ButtonTemplate, Template>;
    ButtonsDictionary() = default;
    explicit ButtonsDictionary(Templates buttons)
        : _buttons(std::move(buttons)) {}

    /// Those that code adds to the game's windows.
    static ButtonsDictionary& Shared();

    /// Null when there is none of this kind.
    const Template* TryGet(ButtonTemplate kind) const { return _buttons.Find(kind); }

    /// A new button, or null without a template. What is asked of one that has no text or no icon is told in
    /// the log.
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
