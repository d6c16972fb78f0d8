#pragma once

#include "engine/scene/Component.h"

class InputField;

/// Selects and deselects its input field. The field itself hides and shows its placeholder.
class PlaceholderHider : public Component {
    COMPONENT(PlaceholderHider, Component)
public:
    void OnInputSelect();
    void OnInputDeselect();

private:
    Ref<InputField> input;
};
