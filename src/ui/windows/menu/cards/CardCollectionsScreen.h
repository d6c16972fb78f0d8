#pragma once

#include "ui/hud/drops/DropTargets.h"
#include "ui/hud/menu/MenuScreen.h"

class CardCollectionsMainView;
class Text;

/// Shown in the tab of the albums until the player reaches the level that unlocks them.
class CardCollectionsLowLevelView final : public Component {
    COMPONENT(CardCollectionsLowLevelView, Component)

public:
    void Init();

private:
    Ref<Text> _lockText;
};

/// The menu's tab with the albums.
class CardCollectionsScreen final : public MenuScreen, public IItemDropTargets {
    COMPONENT(CardCollectionsScreen, MenuScreen)

public:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;
    void OnSwipeToComplete() override;
    IItemDropAnimated* DropTargetFor(const Item& item) override;

    Ref<CardCollectionsMainView> MainView;

private:
    void CheckLevel();

    Ref<CardCollectionsLowLevelView> _lowLevelView;
};
