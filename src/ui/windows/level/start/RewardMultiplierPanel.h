#pragma once

#include "engine/core/Observable.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

class BasicButton;
class LevelData;
class RewardFactorHintView;
class Text;
class TextHolder;

/// The tag over the start window of a level that pays more than usual: because it is hard, or while the
/// player's rewards are multiplied.
class RewardMultiplierPanel : public Component {
    COMPONENT(RewardMultiplierPanel, Component)
public:
    void Init(Keep<LevelData> level);

private:
    /// Null without one. Bonus levels are never multiplied.
    const class Item* Multiplier() const;
    void ShowHideBonusMultiplier();
    /// The icons of what counts the level's points so many times. Coins never do.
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
