/*
 * Connects the panels around the board to the level that is being played. A change of the current
 * level, or the enabling of this component, ends the old subscriptions and, if a started level is
 * there, subscribes to its moves, its goals and its section index. The subscriptions then drive
 * the move counter and the goals panel. The second half answers the calls that gameplay code makes
 * through LevelScreens, with fallbacks for when this HUD is missing or inactive.
 */
#include "ui/hud/level/InGameHUD.h"

#include "config/levels/LevelData.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/hunger/UserFireHunger.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/level/AdBannerView.h"
#include "ui/hud/level/CookView.h"
#include "ui/hud/level/HUDSidePanel.h"
#include "ui/hud/level/IngameContextPanel.h"
#include "ui/hud/level/TargetsPanel.h"
#include "ui/windows/level/boosts/GameBoostsPanel.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"
#include "ui/windows/menu/account/LoadProfileWindow.h"

COMPONENT_FIELDS(InGameHUD, FIELD(TopPanel), FIELD(BottomPanel), FIELD(TargetsPanel), FIELD(AdBanner),
                 FIELD(_blockRaycastPanel), FIELD(_movesPanel), FIELD(_timePanel), FIELD(_movesCount),
                 FIELD(_time), FIELD(_timeRedBlinking), FIELD(_btnSettings), FIELD(_contextPanel),
                 FIELD(_cookNormal), FIELD(_cookBonus), FIELD(_cookFire));

InGameHUD* InGameHUD::Current() {
    return Game::HUD && Game::HUD->Content ? Game::HUD->Content->InGamePanel.Get() : nullptr;
}

void InGameHUD::OnCreated() {
    _btnSettings->SetOnClick(this, [this] {
        if (!IsBoostOpened()) _contextPanel->Toggle();
    });
    _btnSettings->AnswersOnlyWhile([this] { return !IsBoostOpened(); });
    Game::CurrentLevelReactive.SubscribeChanges(this, [this](const auto&) { OnLevelChanged(); });
}

void InGameHUD::OnEnabled() {
    // OnLevelChanged skips the setup while this object is inactive, so a level that began in the
    // meantime is picked up here.
    OnLevelChanged();
    // The panels slide in only once. From the next level on they are in place already, and fade in.
    if (TopPanel->IsVisible()) Utils::DOFade(Owner(), 1, HUDSidePanel::FADE_DURATION, 0);
    // Must come after the panels' own OnCreated, which reads their visible position and then hides
    // them by force. If the panels are still visible, both calls return at once.
    DelayedCall::Tied(this, 0, [this] {
        TopPanel->SetVisible(true);
        BottomPanel->SetVisible(true);
    });
}

bool InGameHUD::IsBoostOpened() const {
    return BottomPanel->BoostsPanel->IsBoostOpened();
}

void InGameHUD::CloseControls() const {
    BottomPanel->BoostsPanel->CloseScreen();
    _contextPanel->Hide();
}

Vector3 InGameHUD::MovesGlobalPosition() const {
    return _movesCount->Owner()->Position();
}

void InGameHUD::SetLayerToAllCanvas(SortingLayer layer) const {
    TopPanel->SetLayerToAllCanvas(layer);
    BottomPanel->SetLayerToAllCanvas(layer);
}

// --- The level that is being played ---

void InGameHUD::OnLevelChanged() {
    // The old subscriptions end before any early return below, so that a level that is gone can't
    // write into the panels.
    _movesSubscribe.End();
    _targetsSubscribe.End();
    _goalsSubscribe.End();
    StopBlinking();
    TargetsPanel->OnLevelChanged();
    if (!Game::CurrentLevelReactive.Get()) {
        AdBanner->DestroyBanner();
        return;
    }
    PlayfieldView* level = Game::PlayField;
    // Not an error: the level may not have started yet, or this HUD is inactive. The panels then
    // stay without goals until the next call.
    if (!level || !level->Started() || !Owner()->Active()) return;

    GameStats& stats = *level->Stats();
    // Either the moves or the time is visible, never both. ShowMoves fills both from the same
    // counter.
    _movesPanel->SetActive(!stats.LevelData->TimeLevel);
    _timePanel->SetActive(stats.LevelData->TimeLevel);
    ChooseCook(*level);
    BottomPanel->BoostsPanel->Init(level);
    _movesSubscribe = stats.Moves.Subscribe(this, [this, &stats](int) { ShowMoves(stats); }).Tie(level);
    _goalsSubscribe = stats.OnGoalsReplaced.Add(this, [this, level] { ShowGoals(*level); }).Tie(level);
    _targetsSubscribe =
        level->SectionsContainer()->GridIndex.Subscribe(this, [this, level](int) { ShowGoals(*level); });
    // Replaces the former level's stats only now, after TargetsPanel has dropped the views of the
    // old goals. The early returns above leave the former stats in place.
    _stats = &stats;
}

void InGameHUD::ChooseCook(PlayfieldView& level) {
    Cook = UserFireHunger::IsBeingPlayed() ? _cookFire : _cookNormal;
    // The bonus cook wins over the fire cook when a bonus level is played during the hunger event.
    if (level.Stats()->IsBonusLevel()) Cook = _cookBonus;
    for (const auto& cook : {_cookNormal, _cookBonus, _cookFire})
        cook->Owner()->SetActive(cook.Get() == Cook.Get());
    Cook->Show();
    Cook->Init(&level);
}

void InGameHUD::ShowGoals(const PlayfieldView& level) const {
    // Section 0 is the one whose goals the panel lists; for a higher index it shows the folded
    // cloth. A finished level therefore asks for section 0, whatever section it ended in.
    const int section = level.IsFinished() ? 0 : level.CurrentGridIndex();
    TargetsPanel->Init(level.Stats()->GetGoalsForGrid(section), section);
}

// --- Answers to the level's calls of LevelScreens ---

namespace {
// Null both when there is no HUD and when it is inactive, so the answers below need one check for
// the two cases.
InGameHUD* Shown() {
    InGameHUD* hud = InGameHUD::Current();
    return hud && hud->Owner()->Active() ? hud : nullptr;
}

void ClearWindows() {
    Game::Windows->CloseAllScreensPromise("PlayfieldView.StartGame", true);
}

void CloseControls() {
    if (Shown()) Shown()->CloseControls();
}

void BlockClicks(bool blocked) {
    // Uses Current and not Shown, so that a block can also be set or lifted while the HUD is
    // inactive.
    if (const InGameHUD* hud = InGameHUD::Current()) hud->BlockClicks(blocked);
}

bool FlyToGoal(ChipType kind, Vector3 place) {
    return Shown() && Shown()->TargetsPanel->FlyToGoal(kind, place);
}

std::optional<Vector3> GoalPosition(ChipType kind) {
    const GameGoalView* view = Shown() ? Shown()->TargetsPanel->GetViewByGoal(kind) : nullptr;
    return view ? std::optional(view->Owner()->Position()) : std::nullopt;
}

Object* ClothTarget() {
    return Shown() ? Shown()->TargetsPanel->ClothTarget->Owner().Get() : nullptr;
}

Vector3 MovesPosition() {
    // Without a shown HUD the caller gets a default vector, which it can't tell from a real
    // position.
    return Shown() ? Shown()->MovesGlobalPosition() : Vector3();
}

Promise<> HideCook() {
    // A resolved promise lets a caller that waits for the cook go on at once when there is no cook
    // to hide.
    return Shown() && Shown()->Cook ? Shown()->Cook->Hide() : Promise<>::Resolved();
}

bool IsBannerLoaded() {
    return Shown() && Shown()->AdBanner->IsBannerLoaded;
}

bool IsProgressChoiceOpen() {
    return ChooseSaveWindow::Window || LoadProfileWindow::Window;
}

// The array exists for its initialisers, which register the answers when the program starts. No
// HUD has to exist by then, because the answers that need it look it up at each call.
const bool KNOWN[] = {
    LevelScreens::ClearWindows.Answer(ClearWindows),
    LevelScreens::ShowBars.Answer([] { Game::HUD->SetGame(); }),
    LevelScreens::IsBannerLoaded.Answer(IsBannerLoaded),
    LevelScreens::IsProgressChoiceOpen.Answer(IsProgressChoiceOpen),
    LevelScreens::CloseControls.Answer(CloseControls),
    LevelScreens::BlockClicks.Answer(BlockClicks),
    LevelScreens::FlyToGoal.Answer(FlyToGoal),
    LevelScreens::GoalPosition.Answer(GoalPosition),
    LevelScreens::ClothTarget.Answer(ClothTarget),
    LevelScreens::MovesPosition.Answer(MovesPosition),
    LevelScreens::HideCook.Answer(HideCook),
};
} // namespace
