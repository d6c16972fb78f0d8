#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;
class UIChipView;

/// One entry in a hint bubble: a picture, a text and a chip, each of which may be missing.
class EmptyHintItem : public Component {
    COMPONENT(EmptyHintItem, Component)
public:
    Ref<Image> image;
    Ref<Text> text;
    Ref<UIChipView> chip;
};
