#pragma once

#include "engine/scene/Component.h"

class InputField;

/// Selects and deselects an input field for callers that know only this component. The field itself hides its
/// placeholder while it is selected, and shows it again afterwards if nothing was typed.
class PlaceholderHider : public Component {
    COMPONENT(PlaceholderHider, Component)
public:
    void OnInputSelect();
    void OnInputDeselect();

private:
    Ref<InputField> input;
};
