#pragma once

#include "ui/windows/level/warnings/LevelEndWarnings.h"

class ItemCountView;
class UIChipCountView;
class UIChipView;

// Warnings that fill in their own contents when they are first shown.

class LivesLoader final : public LevelEndPanel {
    COMPONENT(LivesLoader, LevelEndPanel)
public:
    void OnStart() override;
};

/// The warning that is shown if giving up the level costs no life.
class EndlessLivesLoader : public LevelEndPanel {
    COMPONENT(EndlessLivesLoader, LevelEndPanel)
public:
    void OnStart() override;

private:
    Ref<Object> _heart, _coins;
};

/// Warns that the player would lose the chips that this level has collected for offers.
class OfferCollectedLoader : public LevelEndPanel {
    COMPONENT(OfferCollectedLoader, LevelEndPanel)
public:
    void OnStart() override;

protected:
    void ShowChips(int leastCount) const;

private:
    std::vector<Ref<UIChipCountView>> _chips;
};

/// Warns that the player would lose the mouse bonus and the chips that this level has collected for offers.
class OfferCollectedWithMiceBonusLoader : public OfferCollectedLoader {
    COMPONENT(OfferCollectedWithMiceBonusLoader, OfferCollectedLoader)
public:
    void OnStart() override;

private:
    Ref<Object> _mouseBonus;
};

/// Warns that the player would miss an offer's reward.
class OfferCollectedRewardLoader : public LevelEndPanel {
    COMPONENT(OfferCollectedRewardLoader, LevelEndPanel)
public:
    void OnStart() override;

private:
    Ref<UIChipView> _chip;
    Ref<Text> _need;
    Ref<ItemCountView> _singleReward;
    Ref<Object> _chest; ///< shown while `_singleReward` is hidden
};

class MidnightRaceLoader : public LevelEndPanel {
    COMPONENT(MidnightRaceLoader, LevelEndPanel)
public:
    void OnStart() override;

private:
    Ref<class IconTextHolder> _raceItem;
    Ref<Object> _mouseBonus;
};

/// Warns that the player would have to leave the event "hot kitchen". Shows the step that a win of this level
/// would reach.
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
