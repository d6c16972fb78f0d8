/*
 * Shows the ranking of the royal cup, with a prize chest in each row that has a prize, and ends
 * the cup when the window closes after its time. Init follows the cup before it calls ShowPlayers,
 * which reads it through Cup(). OnTimer swaps the play button for the continue button once the cup
 * is no longer available. That button only notes whether there is a prize and closes the window;
 * the call to End is left to OnClose.
 */
#include "ui/windows/events/cups/RoyalCupWindow.h"

#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "events/cups/UserCupBase.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/windows/events/common/PrizeChest.h"
#include "ui/windows/reward/ChestView.h"

COMPONENT_FIELDS(RoyalCupPlayerItemView, FIELD(rewardBoxBtn), FIELD(_chest));
COMPONENT_FIELDS(RoyalCupWindow, FIELD(_playersView), FIELD(_btnPlay), FIELD(_btnContinue));

static const bool KNOWN = UserRoyalCup::ShowWindow.Answer(
    [](UserRoyalCup* cup, const PopupData::LogParams& params) { RoyalCupWindow::Of(cup, params); });

void RoyalCupPlayerItemView::ShowPrize(int place, const std::vector<ItemCount>& prize) {
    Object* box = rewardBoxBtn->Owner();
    box->SetActive(!prize.empty());
    if (prize.empty()) return;
    _chest->SetLook(PrizeChest::LookOf(place));
    // Places 1 to 4 get the scales 1, 0.9, 0.8 and 0.7; lower ranks stay at 0.7.
    _chest->Owner()->Parent()->SetScale(1 - 0.1f * static_cast<float>(std::min(place - 1, 3)));
    // The prize is captured by value, because the tap comes long after the reference has ended.
    rewardBoxBtn->SetOnClick(this, [box, place, prize] { ShowPrizeHint(box, place, prize); });
}

RoyalCupWindow* RoyalCupWindow::Of(UserRoyalCup* userRoyalCup, const Json::Map& addLogParams) {
    return Game::Windows->ScreenChange<RoyalCupWindow>(
        OtherWindows::Close, [&](RoyalCupWindow* window) { window->Init(userRoyalCup); }, addLogParams);
}

UserRoyalCup& RoyalCupWindow::Cup() const {
    // The cast is unchecked and relies on Init, which follows nothing but a UserRoyalCup.
    return static_cast<UserRoyalCup&>(*_userEvent);
}

void RoyalCupWindow::Init(UserRoyalCup* cup) {
    SetUpButton(_btnPlay, "play", this, [this] {
        Game::Windows->DispatchSomeWindowAction(this);
        OffersController::TryOpenLevelEnterWindow();
    });
    _btnContinue->SetOnClick(this, &RoyalCupWindow::OnBtnTakeRewardClick);
    Follow(cup);
    ShowPlayers();
    cup->Updated.Add(this, [this] { Streams::NextFrame().Then(this, [this] { ShowPlayers(); }); });
}

void RoyalCupWindow::ShowPlayers() {
    if (IsClosing() || !Exists()) return;
    _playersView->Show(Cup().Room.RatingData, [this](int place) { return Cup().RewardFor(place); });
}

void RoyalCupWindow::OnTimer() {
    const bool runs = Cup().IsAvailable();
    _timerText->Set(runs ? TextFormatting::GetCharNumericTime(Cup().TimeLeft(), true, 3)
                         : Game::Localize("completed"));
    _btnPlay->Owner()->SetActive(runs);
    _btnContinue->Owner()->SetActive(!runs);
    if (!runs)
        _btnContinue->SetText(Game::Localize(Cup().CurrentReward().empty() ? "continue" : "get_items"));
}

void RoyalCupWindow::OnBtnTakeRewardClick() {
    Game::Windows->DispatchSomeWindowAction(this);
    // Must be set before Close(), since OnClose hands it to End.
    _isCollecting = !Cup().CurrentReward().empty();
    Close();
}

void RoyalCupWindow::OnClose() {
    // A forced close, or one while the cup still runs, doesn't end the cup.
    if (!IsForced() && !Cup().IsAvailable()) Cup().End(_isCollecting);
}
