#pragma once

#include "ui/hud/drops/DropTargets.h"
#include "ui/hud/menu/MenuScreen.h"

class CollectionsMainView;
class Text;

/// Shown in the collections' tab until the player reaches the level that unlocks it.
class CollectionsLowLevelView final : public Component {
    COMPONENT(CollectionsLowLevelView, Component)

public:
    void Init();

private:
    Ref<Text> _tabTitle;
};

/// The menu's tab in which the player makes stronger bombs from pieces.
class CollectionsScreen final : public MenuScreen, public IItemDropTargets {
    COMPONENT(CollectionsScreen, MenuScreen)

public:
    void OnShow() override;
    IItemDropAnimated* DropTargetFor(const Item& item) override;

    Ref<CollectionsMainView> MainView;

private:
    Ref<CollectionsLowLevelView> _lowLevelView;
};
