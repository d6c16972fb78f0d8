#pragma once

#include "engine/draw/Picture.h"
#include "ui/framework/windows/EmptyHintItem.h"
#include "ui/framework/windows/SimpleHintView.h"

/// Says which events pay more on a hard level: their pictures, each marked with the factor. It hangs beside
/// the button that opened it until the next press elsewhere: see Kit/RewardFactorHint.
class RewardFactorHintView : public SimpleHintView {
    COMPONENT(RewardFactorHintView, SimpleHintView)

public:
    /// Missing pictures are left out.
    void Init(const std::vector<Picture>& sprites, const Object* anchor, int factor);

private:
    void ShowRewards(const std::vector<Picture>& sprites, int factor);

    std::size_t _itemsInRow = 4;
    bool _showPluses = false;
    Ref<Text> _infoText;
    Ref<Object> _leftPipka; ///< the tail, which keeps its distance from the top
    Ref<Object> _itemsContainer;
    Ref<Object> _rewardsPanelTemplate, _hintPlusTemplate;
    Ref<EmptyHintItem> _hintItemTemplate;
};
