#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "ui/hud/IItemDropAnimated.h"

class Button;
class Image;
struct StaticChipCollection;

/// The mark on a collection's tab while something can be made or used in it. Jokers don't light it.
class CollectionsScreenTabAlarm final : public Component {
    COMPONENT(CollectionsScreenTabAlarm, Component)

public:
    static bool IsDue(const StaticChipCollection& collection);
    /// Calls now, and whenever the player has more or less of anything that IsDue looks at.
    static void Watch(const StaticChipCollection& collection, Counted* owner, const Callback<>& changed);

    void Init(const StaticChipCollection& collection);
};

/// One of the tabs over the collections; pieces fly to it. The one of the recipes keeps its template's
/// picture.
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
