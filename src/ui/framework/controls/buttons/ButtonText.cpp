#include "ui/framework/controls/buttons/ButtonText.h"

#include "core/Utils.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(ButtonText, FIELD(text));

std::string ButtonText::GetText() const {
    return text ? text->Get() : "";
}

void ButtonText::SetText(const std::string& value) {
    if (!text) return;
    text->Set(value);
    if (Object* parent = text->Owner()->Parent(); parent && parent->HasRect())
        Utils::ForceRebuildLayoutOnNextFrame(parent);
}

/// Letters with a coloured edge would stand out from the grey button.
void ButtonText::OnLockChanged() {
    if (!text) return;
    if (!Locked())
        text->material = _freeLook;
    else if (_freeLook = text->material; text->material.Look().outline > 0)
        text->material = Material("white_grey");
}
