/*
 * Fills the window after a won level, offers an advert for extra coins and pays out the rewards
 * while closing. Begin receives the data before Init chooses the bottom panel, the reward views
 * and the buttons. The continue, close and advert buttons end in Close, after which CloseAnimation
 * sends the star to its counter and drops the rest. ShowRewards puts the star reward into _held,
 * and CloseAnimation must release it again. _lockButtonsUpdate keeps the advert from being offered
 * a second time.
 */
#include "ui/windows/level/win/WinLevelScreen.h"

#include "config/Settings.h"
#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "config/levels/LevelProbs.h"
#include "core/EventController.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/ratings/GlobalContests.h"
#include "foundation/AbstractAnimationController.h"
#include "gameplay/level/UserLevelData.h"
#include "net/ServerLogs.h"
#include "net/operations/LevelOperations.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/SendAndApply.h"
#include "profile/UserAdType.h"
#include "profile/UserWinBonusData.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/counters/ResourcePanel.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/windows/events/races/BottomPanelRace.h"
#include "ui/windows/level/LevelTitle.h"

COMPONENT_FIELDS(WinLevelScreen, FIELD(_openSequence), FIELD(_skeletons), FIELD(_star), FIELD(_title),
                 FIELD(_rewardTemplate), FIELD(_btnContinueBig), FIELD(_btnContinue), FIELD(_btnDoubleAdvert),
                 FIELD(_btnClose), FIELD(_btnsContainer), FIELD(_bonusPanel), FIELD(_contestPanels),
                 FIELD(_confetti), FIELD(povar));

WinLevelScreen* WinLevelScreen::Of(const BaseApiResponse& resp, Keep<GameStats> stats,
                                   Callback<> onContinueClick, Callback<Promise<>()> beforeClose) {
    return Game::Windows->ScreenChange<WinLevelScreen>(OtherWindows::Close, [&](WinLevelScreen* window) {
        window->Begin(resp, stats, onContinueClick, beforeClose);
        window->Init();
    });
}

void WinLevelScreen::Init() {
    const LevelData& level = *_stats->LevelData;
    // CheckEvents also creates the contest panel, so it is called once and its result kept. The
    // contest and the bonus panel are never both shown.
    const bool showsContest = CheckEvents();
    _bonusPanel->SetActive(!showsContest && !level.IsBonusLevel() && !level.IsTutorLevel() &&
                           level.Id >= Game::Settings->MOUSE_BONUS_LEVEL);
    if (Game::Sound) Game::Sound->PlaySoundWinGame();
    _title->Set(LevelTitle::Won(level));
    ShowRewards();

    for (ButtonText* button : {_btnContinue, _btnContinueBig}) {
        button->SetText(Game::Localize("continue"));
        button->SetOnClick(this, &WinLevelScreen::OnContinueClick);
    }
    // The setting is used as a plain factor, without a division by 100, and the cast drops the
    // fraction: a factor of 0.5 and 25 coins give 12.5, shown as +12.
    const auto more =
        static_cast<int>(Game::Settings->LevelMoneyBonusPercent * static_cast<float>(_stats->Money));
    _btnDoubleAdvert->SetText("+" + std::to_string(more));
    IconPlacer::LoadItemImage(_btnDoubleAdvert->Icon(), Game::Static->Items->Money1());
    _btnDoubleAdvert->SetOnClick(this, [this] { OnDoubleAdvertClick(); });
    _btnClose->SetOnClick(this, &WinLevelScreen::OnCloseClick);
    // Paired with the RemoveListener in OnBeforeClose. The listener reacts to later changes only,
    // so UpdateButtons is also called once here for the first state.
    EventController::AddListener(this, &WinLevelScreen::OnAdsUpdated);
    UpdateButtons();
}

void WinLevelScreen::ShowRewards() {
    if (_stats->UserLevel) _starReward = _stats->UserLevel->Reward;
    // Held back from here until CloseAnimation releases the same amount, so the two calls must
    // stay in step.
    if (_starReward) _held.Add(*_starReward);
    const bool isInLeague = LeagueState::Now().IsInLeague;
    // The cook and the star exclude each other. CloseAnimation later looks at whether the star is
    // active to decide if it flies.
    povar->SetActive(isInLeague);
    _star->Owner()->SetActive(!isInLeague);

    float delay = 2 * ANIM_DELAY;
    for (const ItemCount& reward : _rewards) {
        ItemCountView* view = CopyOfPrototype(_rewardTemplate.Get());
        view->SetItemCount(reward);
        // The delay grows inside the call, before it is used: the first reward starts at 2 *
        // ANIM_DELAY + 0.12, the second at + 0.24, the third at + 0.36.
        ScaleTween(view->Owner(), 1, 0.35f).From(Vector3()).Delay(delay += 0.12f).Ease(Easing::OutBack);
    }
}

bool WinLevelScreen::CheckEvents() {
    const UserWinBonusData& bonus = *Game::User->MouseBonus.Get();
    UserContestBase* contest = GlobalContests::Weekly();
    // A bonus that this win has just filled still counts as news, because its last shown progress
    // differs from the present one. The contest then gives way to it.
    const bool hasBonusNews = !bonus.IsMax() || bonus.LastShownProgress != bonus.Progress();
    if (hasBonusNews || !contest || !contest->IsActive() || !contest->IsInited()) return false;
    Template("Races/BottomPanelContest").Make<BottomPanelContest>(_contestPanels)->Init(contest);
    return true;
}

void WinLevelScreen::OpenAnimation() {
    for (AbstractAnimationController* skeleton : _skeletons) skeleton->PlaySequence(_openSequence, true);
    _confetti->SetActive(true);
}

void WinLevelScreen::UpdateButtons() {
    const LevelProb* prob = StaticData::Find(&StaticData::LevelProbs, _stats->LevelId());
    // The flag is checked first, so once the advert is chosen, a later UserAdsUpdated event can't
    // bring the offer back. A level without an entry in LevelProbs gets no offer.
    const bool isOffered = !_lockButtonsUpdate && prob && prob->AdvertMoney &&
                           RewardedAdvert::IsOffered(UserAdType::AD_REWARD_PLAY_DOUBLE);
    // Exactly one of the two is active: the container with an offer, or the big continue button
    // without one.
    _btnsContainer->SetActive(isOffered);
    _btnContinueBig->Owner()->SetActive(!isOffered);
}

void WinLevelScreen::OnContinueClick() {
    if (!TakesTaps()) return;
    // Closing plays an animation that takes time, so all three buttons are locked for the rest of
    // it.
    _btnContinue->SetLock(true);
    _btnContinueBig->SetLock(true);
    _btnDoubleAdvert->SetLock(true);
    if (LevelTitle::IsObserved(_stats->LevelId())) ServerLogs::WinLevelClick(_stats->LevelId(), "cnt");
    Close();
}

void WinLevelScreen::OnCloseClick() {
    if (!TakesTaps()) return;
    if (LevelTitle::IsObserved(_stats->LevelId())) ServerLogs::WinLevelClick(_stats->LevelId(), "close");
    Close();
}

Promise<> WinLevelScreen::OnDoubleAdvertClick() {
    // The exchange returns the old value: the first tap reads false and goes on, a second one
    // reads true and stops. If TakesTaps fails, the flag stays as it was.
    if (!TakesTaps() || std::exchange(_lockButtonsUpdate, true)) co_return;
    // With the flag set, this swaps the offer for the big continue button. The player can thus
    // leave while the advert is still awaited, which is why the code below asks for IsClosing and
    // Exists.
    UpdateButtons();
    const WatchedAdvert advert = co_await RewardedAdvert::WatchOrWait(UserAdType::AD_REWARD_PLAY_DOUBLE);
    try {
        // The advert is a local of this coroutine, so the pointer to its options stays valid until
        // the answer arrives.
        const auto answer = co_await SendAndApply(
            LevelBonusAdOperation(_stats->Money, Game::Settings->LevelMoneyBonusPercent, &advert.Options));
        // If the window was closed during the advert, the coins only appear on the counter.
        if (!IsClosing()) AddRewards(answer->GetDrop());
        // The hold ends with the try block, before Close is called below.
        const LockHold lock = Locker::Hold(ClassName());
        co_await Utils::NextFrame(5);
    } catch (...) {
        LogWarning("No coins for the advert: " + Failure::Current().Text());
    }
    // Reached after a failed request too: the window then closes without the extra coins.
    if (Exists()) Close();
}

void WinLevelScreen::OnBeforeClose() {
    // Removed before the animation, so that a change of adverts can't switch the buttons of a
    // closing window.
    EventController::RemoveListener(this, &WinLevelScreen::OnAdsUpdated);
    Utils::DOFade(_bonusPanel, 0, 0.25f);
}

Promise<> WinLevelScreen::CloseAnimation() {
    const Ref<Object> star = _star->Owner();
    // Read before the star moves to another layer and flies off, because the other rewards drop
    // from this place.
    const Vector3 start = star->Position();
    // The star leaves the window's own objects here, which is why it is destroyed explicitly at
    // the end.
    star->MoveTo(Game::HUD->HudTopLayer());
    _star->Play("fly");
    co_await WaitForMenu();

    const Ref<ResourcePanel> counter = Game::HUD->Content->StarsPanel;
    // The counter is borrowed for the flight and must be returned with AddBackToHud once the
    // rewards have dropped.
    counter->AddToWindow();
    if (star->Active()) co_await FlyStar(star);
    // Done after the flight, and also in a league, where the star is inactive and doesn't fly.
    if (_starReward) _held.Release(*_starReward);
    DropRewards(start, true);
    counter->AddBackToHud();
    star->Destroy();
}

Promise<> WinLevelScreen::FlyStar(Ref<Object> star) {
    ResourcePanel* counter = Game::HUD->Content->StarsPanel;
    // Join runs the scaling alongside the move, for the same duration. The target position is read
    // once, when the sequence is built, so the counter must be in its place by then.
    const TweenSequence flight =
        TweenSequence(star)
            .Append(MoveTween(star, counter->FloatingPosition(), _flyDuration).Ease(Easing::InQuint))
            .Join(ScaleTween(star, STAR_TARGET_SCALE, _flyDuration).Ease(Easing::InQuint));
    // The returned promise includes this step, so CloseAnimation goes on only after the counter
    // has reacted.
    return flight.Ending().Then(counter, [counter] {
        counter->OnItemDropArrival();
        if (Game::Sound) Game::Sound->PlaySoundDropIn(Game::Static->Items->Star());
    });
}
