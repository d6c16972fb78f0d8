#pragma once

#include "engine/scene/Object.h"

#include <optional>

class Image;
class Item;
class Text;

/// Changes the icon on the helpers' tab button. While upgrades are in use, shows the bomb whose upgrade ends
/// first, with the time that is left.
class MenuButtonSliderItemCollections : public Component {
    COMPONENT(MenuButtonSliderItemCollections, Component)
public:
    void OnCreated() override;

private:
    struct Boost {
        const Item* item;
        int step;
        std::int64_t end;
    };
    static std::optional<Boost> FirstBoostToEnd();

    void Update();
    void ShowItem(const Item* item);

    Ref<Image> _icon;
    Ref<Image> _collectionsItemIcon;
    Ref<Text> _timerText;
    Ref<Object> _collectionsFrame2;
    Ref<Object> _collectionsFrame3;

    int _lastItemId = 0;
};
