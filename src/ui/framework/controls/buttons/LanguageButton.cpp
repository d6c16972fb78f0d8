#include "ui/framework/controls/buttons/LanguageButton.h"

#include "engine/ui/Image.h"
#include "foundation/Util.h"
#include "foundation/Utils.h"

COMPONENT_FIELDS(LanguageButton, FIELD(_checked), FIELD(_unchecked));

void LanguageButton::Init(const std::string& language) {
    Language = language;
    SetText(Utils::Localize("language_" + language));
}

void LanguageButton::OnChecked() {
    Util::SetActive(_checked.Get(), IsChecked());
    Util::SetActive(_unchecked.Get(), !IsChecked());
}
