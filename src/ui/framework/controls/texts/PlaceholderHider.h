#pragma once

#include "engine/scene/Component.h"

class InputField;

/// Takes a field's placeholder away while somebody types, and brings it back when nothing was typed. Fields
/// do that by themselves as they are selected and left; this is for templates and code that know the field
/// only through it.
class PlaceholderHider : public Component {
    COMPONENT(PlaceholderHider, Component)
public:
    void OnInputSelect();
    void OnInputDeselect();

private:
    Ref<InputField> input;
};
