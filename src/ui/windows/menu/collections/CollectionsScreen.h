#pragma once

#include "ui/hud/drops/DropTargets.h"
#include "ui/hud/menu/MenuScreen.h"

class CollectionsMainView;
class Text;

/// What the collections' tab shows until their level is reached.
class CollectionsLowLevelView final : public Component {
    COMPONENT(CollectionsLowLevelView, Component)

public:
    void Init();

private:
    Ref<Text> _tabTitle;
};

/// The tab where pieces are made into stronger bombs.
class CollectionsScreen final : public MenuScreen, public IItemDropTargets {
    COMPONENT(CollectionsScreen, MenuScreen)

public:
    void OnShow() override;
    IItemDropAnimated* DropTargetFor(const Item& item) override;

    Ref<CollectionsMainView> MainView;

private:
    Ref<CollectionsLowLevelView> _lowLevelView;
};
