#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Image;
class Text;
struct StaticChipCollection;

/// Explains what the two stronger forms of one kind of bomb can do.
class CollectionsInfoScreen final : public AbstractWindow {
    COMPONENT(CollectionsInfoScreen, AbstractWindow)

public:
    static CollectionsInfoScreen* Of(const StaticChipCollection& chipCollection);

private:
    void Init(const StaticChipCollection& chipCollection);

    Ref<Text> _title;
    Ref<Image> _item2Icon, _item3Icon;
    Ref<ButtonText> _buttonOk;
};
