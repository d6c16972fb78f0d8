#pragma once

#include "engine/scene/Component.h"

class InputField;

/// Selects and deselects its input field. The field itself hides its placeholder while it is selected, and
/// shows it again afterwards if nothing was typed.
class PlaceholderHider : public Component {
    COMPONENT(PlaceholderHider, Component)
public:
    void OnInputSelect();
    void OnInputDeselect();

private:
    Ref<InputField> input;
};
