#pragma once

#include "config/items/StaticProfileItem.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class Image;

/// One picture or frame to choose from, behind a padlock while the player can't have it.
class ProfileItemView : public Component {
    COMPONENT(ProfileItemView, Component)
public:
    Keep<StaticProfileItem> Item;

    void Init(StaticProfileItem* item);
    void SetSelected(bool selected);
    /// The padlock of a new item springs open; then the item counts as seen.
    Promise<> ShowUnlock();

private:
    std::vector<Ref<Object>> _selection;
    Ref<AbstractAnimationController> _lock;
    Ref<Object> _newTape; ///< tells why the window has come up by itself
    Ref<Image> _itemView;
    OrderedMap<std::string, Ref<Object>> _frameExtra; ///< decorations by the code of their frame
};
