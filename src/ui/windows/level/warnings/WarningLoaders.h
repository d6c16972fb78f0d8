#pragma once

#include "ui/windows/level/warnings/LevelEndWarnings.h"

class ItemCountView;
class UIChipCountView;
class UIChipView;

// The warnings that tell of offers and events. Each fills itself when it is first shown.

class LivesLoader final : public LevelEndPanel {
    COMPONENT(LivesLoader, LevelEndPanel)
public:
    void OnStart() override;
};

/// Nothing is lost but the level itself, when it is a bonus: the next one follows.
class EndlessLivesLoader : public LevelEndPanel {
    COMPONENT(EndlessLivesLoader, LevelEndPanel)
public:
    void OnStart() override;

private:
    Ref<Object> _heart, _coins;
};

/// The chips that this level has collected for offers.
class OfferCollectedLoader : public LevelEndPanel {
    COMPONENT(OfferCollectedLoader, LevelEndPanel)
public:
    void OnStart() override;

protected:
    void ShowChips(int leastCount) const;

private:
    std::vector<Ref<UIChipCountView>> _chips;
};

/// The same beside the mouse.
class OfferCollectedWithMiceBonusLoader : public OfferCollectedLoader {
    COMPONENT(OfferCollectedWithMiceBonusLoader, OfferCollectedLoader)
public:
    void OnStart() override;

private:
    Ref<Object> _mouseBonus;
};

/// The reward that those chips would have been enough for.
class OfferCollectedRewardLoader : public LevelEndPanel {
    COMPONENT(OfferCollectedRewardLoader, LevelEndPanel)
public:
    void OnStart() override;

private:
    Ref<UIChipView> _chip;
    Ref<Text> _need;
    Ref<ItemCountView> _singleReward;
    Ref<Object> _chest; ///< stands for several rewards
};

class MidnightRaceLoader : public LevelEndPanel {
    COMPONENT(MidnightRaceLoader, LevelEndPanel)
public:
    void OnStart() override;

private:
    Ref<class IconTextHolder> _raceItem;
    Ref<Object> _mouseBonus;
};

/// The step that this level would have been.
class OfferHungerFireLoader : public LevelEndPanel {
    COMPONENT(OfferHungerFireLoader, LevelEndPanel)
public:
    void OnStart() override;

private:
    Ref<Text> _progress;
};

class OfferHungerFireWithMiceBonusLoader : public OfferHungerFireLoader {
    COMPONENT(OfferHungerFireWithMiceBonusLoader, OfferHungerFireLoader)
public:
    void OnStart() override;

private:
    Ref<Object> _mouseBonus;
};
