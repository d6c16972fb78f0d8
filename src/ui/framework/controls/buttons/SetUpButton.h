#pragma once

#include "core/Game.h"
#include "ui/framework/controls/buttons/ButtonText.h"

/// Sets a button's text by its key in the language files, and replaces its click listeners.
template <class... Args>
void SetUpButton(ButtonText* button, std::string_view key, Args&&... ownerAndAction) {
    button->SetText(Game::Localize(key));
    button->SetOnClick(std::forward<Args>(ownerAndAction)...);
}
