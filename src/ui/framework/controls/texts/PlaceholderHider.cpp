/*
 * Passes select and deselect calls on to the input field, or ignores them without one.
 */
#include "ui/framework/controls/texts/PlaceholderHider.h"

#include "engine/ui/InputField.h"

COMPONENT_FIELDS(PlaceholderHider, FIELD(input));

void PlaceholderHider::OnInputSelect() {
    if (input) input->Select();
}
void PlaceholderHider::OnInputDeselect() {
    if (input) input->Deselect();
}
