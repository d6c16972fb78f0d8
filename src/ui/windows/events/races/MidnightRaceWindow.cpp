/*
 * Runs the window of a race in stages: lanes for the players, a panel with the result, and the way
 * to the next window. Init makes the lanes, and FillLanes hands them to racers as they appear and
 * remembers them by uid. CheckEnd shows the result and a button that leads through GetReward to
 * EndStage, which ends the stage and calls ShowNext. GetReward and OnClose share the flag
 * _isEnding, so that only one of them ends the stage.
 */
#include "ui/windows/events/races/MidnightRaceWindow.h"

#include "core/Game.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventMidnightRace.h"
#include "foundation/Format.h"
#include "net/GameNetwork.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/windows/events/common/PrizeChest.h"
#include "ui/windows/events/races/DeliveryRaceInfoWindow.h"
#include "ui/windows/events/races/MidnightRaceInfoWindow.h"
#include "ui/windows/events/races/StageRaceLane.h"
#include "ui/windows/reward/ChestView.h"

COMPONENT_FIELDS(MidnightRaceWindow, FIELD(_timerContainer), FIELD(_panelComplete), FIELD(_viewTemplate),
                 FIELD(_background), FIELD(_tile), FIELD(_rewardBtn), FIELD(_rewardBox), FIELD(_result),
                 FIELD(_buttonGetRwrd), FIELD(_buttonEndEvent));
COMPONENT_FIELDS(PicnicRaceWindow);

static constexpr int Stage = UserEventMidnightRace::Stage;

MidnightRaceWindow* MidnightRaceWindow::Of(UserEventMidnightRace* race) {
    const auto init = [&](MidnightRaceWindow* window) { window->Init(race); };
    // Both classes are filled by the same `init`, so PicnicRaceWindow has to derive from
    // MidnightRaceWindow.
    if (dynamic_cast<UserEventPicnicRace*>(race))
        return Game::Windows->ScreenChange<PicnicRaceWindow>(OtherWindows::Close, init);
    return Game::Windows->ScreenChange<MidnightRaceWindow>(OtherWindows::Close, init);
}

// The cast relies on Init, which accepts only a UserEventMidnightRace and passes it to FollowRace.
UserEventMidnightRace& MidnightRaceWindow::StageRace() const {
    return static_cast<UserEventMidnightRace&>(Race());
}

bool MidnightRaceWindow::IsEventCompleted() const {
    // A lost or not inited race does not count as completed, even when its time is up. Otherwise
    // the stage is over when the race is no longer available or one score reaches the goal.
    if (StageRace().IsLose() || !Race().IsInited()) return false;
    const auto hasFinished = [this](const auto& entry) { return entry.second >= Race().NeedScores; };
    return !Race().IsAvailable() || std::ranges::any_of(Race().Room.RatingData.UsersScores, hasFinished);
}

void MidnightRaceWindow::Init(UserEventMidnightRace* race) {
    IconPlacer::LoadFromAssets(_background, Format("img/races/{}/back{}", race->Type(), Stage), false);
    IconPlacer::LoadFromAssets(_tile, Format("img/races/{}/tile{}", race->Type(), Stage), false);
    _rewardBox->SetLook(PrizeChest::LookOf(1));
    _rewardBtn->SetOnClick(
        this, [this] { ParticipantView::ShowPrizeHint(_rewardBtn->Owner(), 1, Race().Room.RewardFor(1)); });
    _timerContainer->SetActive(!race->IsLose());
    FollowRace(race, "race_midnight_anims");
    // Lanes are made for the full number of players at once, so they are there before all racers
    // have come.
    for (int lane = 0; lane < race->PlayersNeed; ++lane) _lanes.Add(_viewTemplate)->Init(race);
    FillLanes();
}

std::vector<EventUserData> MidnightRaceWindow::Racers() const {
    std::vector<EventUserData> racers = Race().Room.RatingData.GetUsers();
    // As false sorts before true, the negation puts the current player first. The others follow by
    // uid, whatever their scores.
    std::ranges::sort(racers, {}, [](const EventUserData& racer) {
        return std::pair(!racer.User->IsCurrent(), racer.User->Uid());
    });
    return racers;
}

void MidnightRaceWindow::FillLanes() {
    for (const EventUserData& racer : Racers()) {
        if (_viewList.contains(racer.User->Uid())) continue;
        // The size of _viewList is the number of lanes in use, and so the index of the next free
        // one: with 2 racers placed, it is _lanes[2]. If no lane is free, one more is added.
        if (_viewList.size() == _lanes.size()) _lanes.Add(_viewTemplate)->Init(&StageRace());
        // Has to be read before the next line, because inserting the uid raises the size.
        StageRaceLane* lane = _lanes[_viewList.size()];
        _viewList[racer.User->Uid()] = lane;
        lane->SetUser(racer);
    }
}

Promise<> MidnightRaceWindow::MoveRows() {
    // Each racer needs an entry in _viewList before the loop looks it up.
    FillLanes();
    std::vector<Promise<>> moves;
    for (const EventUserData& racer : Racers())
        moves.push_back(_viewList[racer.User->Uid()]->UpdateProgress(racer));
    return All(moves);
}

std::string MidnightRaceWindow::Description() const {
    return StageRace().IsLose() ? StageRace().DescFail() : RaceWindow::Description();
}

void MidnightRaceWindow::OnInfoClick() {
    MidnightRaceInfoWindow::Of(&StageRace());
}

Promise<> MidnightRaceWindow::ShowRewardHint() {
    co_await OpenAnimEndPromise;
    co_await Streams::NextFrame();
    // The window may have been closed or destroyed during the two waits above.
    if (!Exists() || IsClosing()) co_return;
    // If no lane has place 1 yet, no hint is shown.
    const auto leader =
        std::ranges::find(_lanes, 1, [](const Ref<StageRaceLane>& lane) { return lane->Place(); });
    if (leader != _lanes.end())
        ParticipantView::ShowPrizeHint((*leader)->MedalRect(), 1, Race().Room.RewardFor(1));
}

// --- The end of a stage ---

void MidnightRaceWindow::CheckEnd() {
    // The open panel itself marks that the result is shown, so later calls do not set it up again.
    if (!IsEventCompleted() || _panelComplete->ActiveSelf()) return;
    const std::vector<EventUserData> racers = Race().Room.RatingData.GetUsers();
    // Relies on GetUsers putting the leader first. If that player has not reached the goal, the
    // stage ended by time and `winner` stays null.
    const UserData* winner =
        !racers.empty() && racers[0].Scores >= Race().NeedScores ? racers[0].User.Get() : nullptr;
    const bool isWon = winner && winner->IsCurrent();
    _panelComplete->SetActive(true);
    _result->Set(isWon    ? Game::Localize("you_won_place", {"1"})
                 : winner ? Game::Localize("other_won_place", {ForeignText::Line(winner->Name()), "1"})
                          : Game::Localize("time_end"));
    ButtonTextIcon* button = isWon ? _buttonGetRwrd : _buttonEndEvent;
    button->Owner()->SetActive(true);
    // Both buttons lead to GetReward; EndStage decides whether there is a reward to take.
    SetUpButton(button, isWon ? "unlock" : "continue", this, &MidnightRaceWindow::GetReward);
    if (isWon)
        IconPlacer::LoadFromAssets(button->Icon(), Format("img/races/{}/fridge{}", Race().Type(), Stage));
    Utils::DOFade(_panelComplete, 1, 0.25f, 0);
}

void MidnightRaceWindow::GetReward() {
    if (std::exchange(_isEnding, true)) return;
    // On failure _isEnding stays set and the button would do nothing more, so the window closes.
    EndStage().Catch(this, [this](const Failure&) {
        if (Exists()) Close();
    });
}

Promise<> MidnightRaceWindow::EndStage() {
    // This value and `type` are read before the first wait, since ShowNext may need them after the
    // window is gone. If stage 3 is the highest with a reward, it is the last one.
    const bool isLastStage = !StageRace().AllStagesReward.Has(Stage + 1);
    const std::string type = Race().Type();
    if (!Race().CanTakeReward()) {
        if (co_await LeaveLost()) ShowNext(type, false, isLastStage);
        co_return;
    }
    Screens::ShowSpinner();
    const auto ending = Race().EndEvent(true);
    // Finally hides the spinner also when the request fails; otherwise it would stay on the
    // screen.
    ending.Finally([] { Screens::HideSpinner(); });
    const auto prize = co_await ending;
    const int place = Race().EndPlace;
    const bool isWon = Race().WasWon;
    // If the window is closing by now, its box is not used and the prize is presented without it.
    co_await PrizeChest::Present(IsClosing() ? nullptr : _rewardBox, prize, place, 1.4f, Easing::InBack);
    if (Exists()) Close();
    ShowNext(type, isWon, isLastStage);
}

void MidnightRaceWindow::ShowNext(const std::string& type, bool isWon, bool wasLastStage) {
    auto* next = GlobalRaces::OfType<UserEventMidnightRace>(type);
    if (!next || !Game::IsLoaded) return;
    // A lost race leads to the cooldown window even if it is active. Otherwise the next stage is
    // named only after a win that was not in the last stage: with Stage at 1, a win names 2 and a
    // loss names 1.
    if (next->IsLose())
        MidnightRaceCooldownWindow::Of(next);
    else if (next->IsActive())
        DeliveryRaceInfoWindow::OfStage(next, isWon && !wasLastStage ? Stage + 1 : Stage, isWon);
}

void MidnightRaceWindow::OnClose() {
    if (IsForced()) return;
    if (StageRace().IsLose() && StageRace().NeedShowEnd) StageRace().SendShowedEndRequest();
    // The exchange comes first, so each close that is not forced sets the flag and GetReward can
    // no longer start an ending. If EndStage is already at work, the flag is true and the race is
    // not ended a second time when that method closes the window.
    if (!std::exchange(_isEnding, true) && IsEventCompleted()) Race().EndEvent(false);
}
