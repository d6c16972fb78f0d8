/*
 * Labels a button with a language's name, and shows one of two images depending on whether it is
 * checked.
 */
#include "ui/framework/controls/buttons/LanguageButton.h"

#include "core/Game.h"
#include "core/Util.h"
#include "engine/ui/Image.h"

COMPONENT_FIELDS(LanguageButton, FIELD(_checked), FIELD(_unchecked));

void LanguageButton::Init(const std::string& language) {
    Language = language;
    // For "en", the key is "language_en".
    SetText(Game::Localize("language_" + language));
}

void LanguageButton::OnChecked() {
    Util::SetActive(_checked.Get(), IsChecked());
    Util::SetActive(_unchecked.Get(), !IsChecked());
}
