#pragma once

#include "ui/windows/events/common/EventWindow.h"
#include "ui/windows/events/common/RankingList.h"

class ButtonText;
class ChestView;
class UserRoyalCup;

/// The prize is a chest, the finer the better the place; a tap tells what is in it.
class RoyalCupPlayerItemView final : public RankingRow {
    COMPONENT(RoyalCupPlayerItemView, RankingRow)

    void ShowPrize(int place, const std::vector<ItemCount>& prize) override;

    Ref<BasicButton> rewardBoxBtn;
    Ref<ChestView> _chest;
};

/// The cup's ranking. Closing it after the cup's time fetches the prize.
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
    bool _isCollecting = false; ///< else nobody waits for the prize
};
