#pragma once

#include "engine/draw/Picture.h"
#include "ui/framework/windows/EmptyHintItem.h"
#include "ui/framework/windows/SimpleHintView.h"

/// A bubble that shows which events and offers get more points from a level: a picture of each, with the
/// factor. Its template is Kit/RewardFactorHint.
class RewardFactorHintView : public SimpleHintView {
    COMPONENT(RewardFactorHintView, SimpleHintView)

public:
    /// Shows the bubble beside `anchor`. Null pictures are left out.
    void Init(const std::vector<Picture>& sprites, const Object* anchor, int factor);

private:
    void ShowRewards(const std::vector<Picture>& sprites, int factor);

    std::size_t _itemsInRow = 4;
    bool _showPluses = false;
    Ref<Text> _infoText;
    Ref<Object> _leftPipka; ///< the bubble's tail
    Ref<Object> _itemsContainer;
    Ref<Object> _rewardsPanelTemplate, _hintPlusTemplate;
    Ref<EmptyHintItem> _hintItemTemplate;
};
