#pragma once

#include "config/items/StaticProfileItem.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class Image;

/// An avatar or frame that the player can choose, with a padlock over it until it is unlocked.
class ProfileItemView : public Component {
    COMPONENT(ProfileItemView, Component)
public:
    Keep<StaticProfileItem> Item;

    void Init(StaticProfileItem* item);
    void SetSelected(bool selected);
    /// Opens the padlock of a new item, and marks the item as seen.
    Promise<> ShowUnlock();

private:
    std::vector<Ref<Object>> _selection;
    Ref<AbstractAnimationController> _lock;
    Ref<Object> _newTape; ///< marks an item that the player hasn't seen yet
    Ref<Image> _itemView;
    /// Decorations that belong to a frame, by the frame's `ModelId`.
    OrderedMap<std::string, Ref<Object>> _frameExtra;
};
