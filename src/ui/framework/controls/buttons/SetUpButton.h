#pragma once

#include "core/Game.h"
#include "ui/framework/controls/buttons/ButtonText.h"

/// Gives a button the text of this key, and what its click does, as for BasicButton::SetOnClick.
template <class... Args>
void SetUpButton(ButtonText* button, std::string_view key, Args&&... ownerAndAction) {
    button->SetText(Game::Localize(key));
    button->SetOnClick(std::forward<Args>(ownerAndAction)...);
}
