#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;
class UIChipView;

/// One line of a bubble about rewards: whoever fills the bubble sets its parts.
class EmptyHintItem : public Component {
    COMPONENT(EmptyHintItem, Component)
public:
    Ref<Image> image;
    Ref<Text> text;
    Ref<UIChipView> chip;
};
