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

/// Gives the outlined texts of a locked button a grey outline, and their own materials back when the button
/// is unlocked.
void ButtonText::OnLockChanged() {
    for (const auto& [label, look] : std::exchange(_freeLooks, {}))
        if (label) label->material = look;
    if (!Locked() || !Owner()) return;
    for (Text* label : Owner()->AllBelowOrInactive<Text>())
        if (label->material.Look().outline > 0)
            _freeLooks.emplace_back(label, std::exchange(label->material, Material("white_grey")));
}
