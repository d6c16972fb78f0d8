/*
 * Runs the main screen of the event: counters, buttons, shelves with the crowd, and the animation
 * of the fire. Init() first shows either the current state or, after a level, the state the player
 * saw last. Perform() then goes through the tutorial, the start panel and the animation from the
 * last seen score to the current one, and marks the new values as seen. OnTimer() keeps the texts
 * and buttons up to date, and OnClose() ends the event when there is nothing left to play.
 */
#include "ui/windows/events/hunger/FireHungerWindow.h"

#include "config/SoundManager.h"
#include "core/Locker.h"
#include "core/TextFormatting.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Text.h"
#include "events/hunger/UserFireHunger.h"
#include "foundation/Format.h"
#include "foundation/SkeletalAnimationController.h"
#include "profile/UserSettings.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/events/common/FireHungerInfoWindow.h"
#include "ui/windows/events/hunger/FireHungerCrowd.h"
#include "ui/windows/events/hunger/FireHungerStartPanel.h"
#include "ui/windows/events/hunger/FireHungerTutorial.h"

COMPONENT_FIELDS(FireHungerWindow, FIELD(_infoBtn), FIELD(_tapToContinueButton), FIELD(_playButton),
                 FIELD(_leftPanel), FIELD(_rightPanel), FIELD(_failedPanel), FIELD(_failedText),
                 FIELD(_levelsCountText), FIELD(_playersCountText), FIELD(_backgroundAnim), FIELD(_fireAnim),
                 FIELD(_crowd), FIELD(_tutorial), FIELD(_fireHungerStartPanel));

namespace {
constexpr float OPEN_WINDOW_WAIT_TIME = 0.5f, TEXT_ANIM_DURATION = 1;
constexpr const char* BONE_WATER_NAME = "library/kapla";

// The initialisers register the answers to both requests when the program starts. If no window
// could be opened, the caller gets a resolved promise and does not wait forever.
const bool KNOWN[] = {
    UserFireHunger::ShowWindow.Answer([](UserFireHunger* hunger, bool firstOpen, bool forShowProgress) {
        const FireHungerWindow* window = FireHungerWindow::Of(hunger, firstOpen, forShowProgress);
        return window ? window->CloseRewardPromise : Promise<>::Resolved();
    }),
    UserFireHunger::ShowRules.Answer([](UserFireHunger* hunger, bool withAnimation) {
        FireHungerInfoWindow::Of(hunger, hunger->InitialPlayersCount, hunger->NeedScore, withAnimation);
    }),
};
} // namespace

FireHungerWindow* FireHungerWindow::Of(UserFireHunger* hunger, bool firstOpen, bool forShowProgress) {
    return Game::Windows->ScreenChange<FireHungerWindow>(
        OtherWindows::Minimize,
        [&](FireHungerWindow* window) { window->Init(hunger, firstOpen, forShowProgress); });
}

UserFireHunger& FireHungerWindow::Hunger() const {
    return static_cast<UserFireHunger&>(*_userEvent);
}

void FireHungerWindow::Init(UserFireHunger* hunger, bool firstOpen, bool forShowProgress) {
    _isJoining = firstOpen && !forShowProgress;
    _forShowProgress = forShowProgress;
    // Has to come before the calls below, as Hunger() reads the event that is followed here.
    Follow(hunger);

    // After a level, the old numbers are shown first, and PlayJump() changes them during the
    // animation. A LastSeenScore below zero is shown as 0.
    ShowLevels(forShowProgress ? std::max(hunger->LastSeenScore, 0) : hunger->CurrentScore);
    ShowPlayers(forShowProgress ? hunger->LastSeenPlayersCount : hunger->PlayersCount);
    _infoBtn->SetOnClick(this, [this] { Hunger().ShowInfoWindow(false); });
    // After a level, the button to the rules is hidden: the window with the rules could start the next level
    // too early.
    _infoBtn->Owner()->SetActive(!forShowProgress);
    _tapToContinueButton->SetOnClick(this, [this] { Close(); });
    _tapToContinueButton->Owner()->SetActive(forShowProgress);
    _playButton->Owner()->SetActive(!forShowProgress);

    // A plain reopening has no progress to show. The values are updated before the crowd and the
    // stage are set up, because both start from the last seen score.
    if (!firstOpen && !forShowProgress) hunger->UpdateLastSeenValues();
    _crowd->SetupUsers(*hunger);
    PlayOnStage({Format("st_{}", StageOf(hunger->LastSeenScore))});
    // Perform() reads this active state to decide whether the tutorial has to be played.
    _tutorial->Owner()->SetActive(!Game::User->Settings->WasHungerFireTutorShown);
    if (_isJoining) _fireHungerStartPanel->SetupAndShow(*hunger);
}

void FireHungerWindow::OnTimer() {
    const std::int64_t left = Hunger().TimeEndRoundLeft();
    // The round is also lost when the time runs out and there is no reward to take.
    const bool hasFailed = Hunger().IsLose || (left < 1 && !Hunger().CanTakeReward());
    _timerText->Set(hasFailed || left < 1 ? Game::Localize("completed")
                                          : TextFormatting::GetNumericTime(left, true, true));
    _failedText->Set(Hunger().DescFail());
    _failedPanel->SetActive(hasFailed);
    _leftPanel->SetActive(!hasFailed);
    _rightPanel->SetActive(!hasFailed);
    SetupButtons();
}

void FireHungerWindow::SetupButtons() {
    if (Hunger().CanPlay())
        SetUpButton(_playButton, "play", [] { Game::TryStartLevel(); });
    else
        SetUpButton(_playButton, Hunger().CanTakeReward() ? "take_reward" : "ok", this, [this] { Close(); });
}

void FireHungerWindow::ShowLevels(int score) {
    _levelsCountText->Set(Format("{}/{}", score, Hunger().NeedScore));
}

void FireHungerWindow::ShowPlayers(int count) {
    _playersCountText->Set(Format("{}/{}", count, Hunger().InitialPlayersCount));
}

// --- Animations ---

Promise<> FireHungerWindow::Perform() {
    // Read at the start, since Play() switches the tutorial off at its end.
    const bool needsTutorial = _tutorial->Owner()->ActiveSelf();
    // A player who is just joining and has seen no score yet stays hidden until PlayNextStepAnim()
    // shows the crowd.
    if (Hunger().LastSeenScore >= 0 || !_isJoining) _crowd->ShowUsers();
    {
        const LockHold lock = Locker::Hold("FireHungerWindow");
        co_await DelayedCall::Wait(_isJoining && !needsTutorial ? 0 : OPEN_WINDOW_WAIT_TIME, this);
    }
    if (needsTutorial) {
        co_await _tutorial->Play();
        // Saved only after the last tap, so a tutorial that was broken off comes again.
        Game::User->Settings->WasHungerFireTutorShown = true;
    }
    if (_isJoining) co_await _fireHungerStartPanel->ShowAnim();
    // The window may have been closed during the waits above.
    if (IsClosing()) co_return;

    if (Hunger().LastSeenScore < Hunger().CurrentScore) co_await PlayNextStepAnim();
    // Must come after the animation has started, because PlayNextStepAnim() and PlayJump() take
    // their starting points from the last seen values.
    Hunger().UpdateLastSeenValues();
}

Promise<> FireHungerWindow::PlayNextStepAnim() {
    const int score = Hunger().CurrentScore, last = StageOf(score);
    // At score 0 the pictures already stand on the first shelf, so they fade in without a jump.
    if (score < 1)
        _crowd->ShowUsers();
    else
        PlayJump();
    if (score == Hunger().NeedScore)
        DelayedCall::Tied(this, 1, [] { Game::Sound->PlaySound("gs_obj_appear_4"); });

    std::vector<std::string> clips;
    // One clip for each stage passed. With 5 shelves and a NeedScore of 7, going from score 2 to 4
    // means stage 2 to 3, which gives "st_2-3" and then "st_3". Going from 2 to 3 stays in stage 2
    // and gives no clip.
    for (int stage = StageOf(Hunger().LastSeenScore); stage < last; ++stage)
        clips.push_back(Format("st_{}-{}", stage, stage + 1));
    if (clips.empty()) return Promise<>::Resolved(); // the new score still belongs to the same shelf
    clips.push_back(Format("st_{}", last));
    return PlayOnStage(clips);
}

void FireHungerWindow::PlayJump() {
    _crowd->PlayJump(Hunger());
    // The count starts to change together with the player's jump, at 0.1 s, and the level text
    // follows when it is done, at 1.1 s.
    Tween::Value(this, Hunger().LastSeenPlayersCount, Hunger().PlayersCount, TEXT_ANIM_DURATION,
                 [this](int count) { ShowPlayers(count); })
        .Delay(FireHungerCrowd::WAIT_BEFORE_JUMP)
        .OnComplete(this, [this] { ShowLevels(Hunger().CurrentScore); });
}

int FireHungerWindow::StageOf(int score) const {
    // Stage 0 is the state before the first score, so shelf 0 belongs to stage 1.
    return score < 0 ? 0 : _crowd->PlatformOf(Hunger(), score) + 1;
}

Promise<> FireHungerWindow::PlayOnStage(const std::vector<std::string>& clips) {
    _fireAnim->PlaySequence(clips, true);
    // Fire and background get the same clips to stay in step; callers wait for the background.
    return _backgroundAnim->PlaySequence(clips, true);
}

/// Plays the sound of the dripping water. A new drop has begun when the drop's height jumps up.
void FireHungerWindow::OnLateUpdate() {
    // Updates can arrive before Init() has set the event. After the last level the dripping is
    // silent.
    if (!_userEvent || Hunger().CurrentScore >= Hunger().NeedScore) return;
    if (_tutorial->Owner()->ActiveSelf() || _fireHungerStartPanel->Owner()->ActiveSelf()) return;
    const SkeletonBone drop = _backgroundAnim->GetBone(BONE_WATER_NAME);
    if (!drop) return;
    const float height = drop.Position().y;
    // A falling drop only loses height, so a rise of more than 0.5 marks a new one: after 2.6, a
    // height of 3.4 plays the sound. The first frame has nothing to compare with.
    if (_lastDropHeight && height > *_lastDropHeight + 0.5f) Game::Sound->PlaySound("kx_water_drop");
    _lastDropHeight = height;
}

// --- The end of the player's round ---

void FireHungerWindow::OnClose() {
    // If the player closes the window during the animation, the animation must not come again next time.
    if (_forShowProgress) Hunger().UpdateLastSeenValues();
    // A forced closing, or one while the player can still play, must not end the event.
    if (IsForced() || Hunger().CanPlay()) return CloseRewardPromise.ResolveOnce();
    // Read before EndEvent(), which may change the answer.
    const bool hasWon = Hunger().CanTakeReward();
    // After a loss the promise is already resolved when this callback runs, which is why it uses
    // ResolveOnce().
    Hunger().EndEvent(true).Finally(this, [this] { CloseRewardPromise.ResolveOnce(); });
    if (!hasWon) CloseRewardPromise.ResolveOnce(); // without a prize, there is nothing to wait for
}
