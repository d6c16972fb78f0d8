/*
 * Reads and writes a button's caption, and treats a missing text as an empty one.
 */
#include "ui/framework/controls/ButtonText.h"

#include "engine/ui/Text.h"
#include "foundation/Utils.h"

COMPONENT_FIELDS(ButtonText, FIELD(text));

std::string ButtonText::GetText() const {
    return text ? text->Get() : "";
}

void ButtonText::SetText(const std::string& value) {
    if (!text) return;
    text->Set(value);
    // A new caption can change the text's size, so the parent's layout must follow.
    if (Object* parent = text->Owner()->Parent(); parent && parent->HasRect())
        Utils::ForceRebuildLayoutOnNextFrame(parent);
}
