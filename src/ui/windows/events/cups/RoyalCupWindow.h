#pragma once

#include "ui/windows/events/common/EventWindow.h"
#include "ui/windows/events/common/RankingList.h"

class ButtonText;
class ChestView;
class UserRoyalCup;

/// A row in the cup's ranking, with a chest for the prize. A tap on the chest shows what is in it.
class RoyalCupPlayerItemView final : public RankingRow {
    COMPONENT(RoyalCupPlayerItemView, RankingRow)

    void ShowPrize(int place, const std::vector<ItemCount>& prize) override;

    Ref<BasicButton> rewardBoxBtn;
    Ref<ChestView> _chest;
};

/// Shows the ranking of the royal cup. After the cup's end, the player gets the prize by closing the window.
class RoyalCupWindow final : public EventWindow {
    COMPONENT(RoyalCupWindow, EventWindow)
public:
    static RoyalCupWindow* Of(UserRoyalCup* userRoyalCup, const Json::Map& addLogParams = {});

private:
    void Init(UserRoyalCup* cup);
    UserRoyalCup& Cup() const;
    void ShowPlayers();
    void OnTimer() override;
    void OnBtnTakeRewardClick();
    void OnClose() override;

    Ref<RankingList> _playersView;
    Ref<ButtonText> _btnPlay, _btnContinue;
    bool _isCollecting = false; ///< true if the player has tapped the button for the prize
};
