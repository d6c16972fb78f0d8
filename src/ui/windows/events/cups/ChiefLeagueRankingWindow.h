#pragma once

#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/events/common/RankingList.h"

class ItemCountView;

/// Shows the first two items of the prize; a tap on the second says what it is.
class ChiefLeagueRankingElement final : public RankingRow {
    COMPONENT(ChiefLeagueRankingElement, RankingRow)

    void ShowPrize(int place, const std::vector<ItemCount>& prize) override;

    Ref<ItemCountView> _firstReward, _secondReward;
    Ref<BasicButton> _rewardButton;
    std::vector<std::string> goldIcons; ///< for coins, by place; the last one serves the rest
};

/// The ranking of the player's league. It goes when the league ends.
class ChiefLeagueRankingWindow final : public AbstractWindow {
    COMPONENT(ChiefLeagueRankingWindow, AbstractWindow)
public:
    static ChiefLeagueRankingWindow* Of();

private:
    void Init();
    void UpdateLeague();

    Ref<Text> _title, _timerText;
    Ref<RankingList> _playersView;
};
