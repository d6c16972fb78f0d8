#pragma once

#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/events/common/RankingList.h"

class ItemCountView;

/// A row in the league's ranking. It shows the first two items of the prize; a tap on the second one shows
/// its description.
class ChiefLeagueRankingElement final : public RankingRow {
    COMPONENT(ChiefLeagueRankingElement, RankingRow)

    void ShowPrize(int place, const std::vector<ItemCount>& prize) override;

    Ref<ItemCountView> _firstReward, _secondReward;
    Ref<BasicButton> _rewardButton;
    /// Pictures for coins, one for each place; the last one is for all places below.
    std::vector<std::string> goldIcons;
};

/// Shows the ranking of the player's league. Closes when the league ends.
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
