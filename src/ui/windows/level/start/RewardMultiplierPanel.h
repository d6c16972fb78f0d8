#pragma once

#include "engine/core/Observable.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

class BasicButton;
class LevelData;
class RewardFactorHintView;
class Text;
class TextHolder;

/// A tag on the start window of a level that brings more than usual, because the level is difficult or
/// because an item multiplies the level's points.
class RewardMultiplierPanel : public Component {
    COMPONENT(RewardMultiplierPanel, Component)
public:
    void Init(Keep<LevelData> level);

private:
    /// Returns the active item that multiplies the level's points. Null if there is none, and for bonus
    /// levels.
    const class Item* Multiplier() const;
    void ShowHideBonusMultiplier();
    /// The icons of the events and offers for which the level's points are multiplied.
    static std::vector<Picture> Multiplied();
    void OnMultipliableRewardClick();

    Ref<Object> _mediumImage, _hardImage;
    Ref<Text> _rewardMultiplierText, _money;
    Ref<BasicButton> _rewardMultiplierButton, _rewardMultiplierInfoButton;
    Ref<TextHolder> _rewardMultiplierTimer;
    Ref<RewardFactorHintView> _hint;

    Keep<LevelData> _level;
    int _difficultyFactor = 1;
    bool _wasMultiplied = false;
};
