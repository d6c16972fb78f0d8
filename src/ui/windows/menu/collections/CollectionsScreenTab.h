#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "ui/hud/IItemDropAnimated.h"

class Button;
class Image;
struct StaticChipCollection;

/// A mark on the tab of a collection. Visible while the player has a better bomb to use there, or can craft
/// one without jokers.
class CollectionsScreenTabAlarm final : public Component {
    COMPONENT(CollectionsScreenTabAlarm, Component)

public:
    static bool IsDue(const StaticChipCollection& collection);
    /// Calls `changed` now, and each time the player gets or loses an item of this collection.
    static void Watch(const StaticChipCollection& collection, Counted* owner, const Callback<>& changed);

    void Init(const StaticChipCollection& collection);
};

/// One of the tabs above the collections. While the tabs are visible, pieces that the player gets fly to
/// their collection's tab.
class CollectionsScreenTab final : public Component, public IItemDropAnimated {
    COMPONENT(CollectionsScreenTab, Component)

public:
    void Init(const StaticChipCollection& collection);
    void SetOn(bool isOn);

    void OnItemDropArrival() override;
    Vector3 GetPositionGlobal() const override { return _item->Position(); }

private:
    Ref<Object> _activeContainer, _deactiveContainer;
    Ref<Object> _item;
    Ref<CollectionsScreenTabAlarm> _alarm;
    Tween _pulse;
};
