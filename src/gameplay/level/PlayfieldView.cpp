#include "gameplay/level/PlayfieldView.h"

#include "config/Settings.h"
#include "config/SoundManager.h"
#include "config/items/Item.h"
#include "config/levels/LevelData.h"
#include "config/levels/LevelGridSmart.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "core/Util.h"
#include "engine/core/Log.h"
#include "engine/data/EnumText.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/Streams.h"
#include "gameplay/board/BoardLook.h"
#include "gameplay/board/CheckMoveEfficiencyHelper.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/Hints.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/board/SwapController.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/chips/generators/ChipBaseCollectGeneratorView.h"
#include "gameplay/level/BoardPlacement.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/boosts/BoostHandlerAbstract.h"
#include "gameplay/level/boosts/MouseBonusController.h"
#include "gameplay/level/boosts/StartBoostsCreator.h"
#include "gameplay/level/finale/SuperBoomController.h"
#include "gameplay/level/lessons/LevelTutorsController.h"
#include "net/ServerLogs.h"

COMPONENT_FIELDS(PlayfieldView);

namespace {
constexpr const char* SowAction = ChipBaseCollectGeneratorView::SowTag;
} // namespace

PlayfieldView::PlayfieldView() = default;
PlayfieldView::~PlayfieldView() = default;

LevelData* PlayfieldView::Level() const {
    return _stats ? _stats->LevelData.Get() : nullptr;
}

std::string PlayfieldView::Place() const {
    return "Level " + std::to_string(_stats ? _stats->LevelId() : 0);
}

GridView* PlayfieldView::Grid() const {
    return _sectionsContainer ? _sectionsContainer->CurrentGrid() : nullptr;
}

GridView* PlayfieldView::AddSection(Object* object) const {
    return object->Add<GridView>();
}

const Ref<ChipsContainerView>& PlayfieldView::ChipsContainer() const {
    return Grid()->ChipsContainer();
}

int PlayfieldView::CurrentGridIndex() const {
    return _sectionsContainer ? _sectionsContainer->GridIndex.Get() : 0;
}

// --- The attempt ---

void PlayfieldView::Build(Keep<GameStats> stats, Keep<::CombinationFinder> finder) {
    _stats = std::move(stats);
    _combinationFinder = std::move(finder);
    _factory = Owner()->GetOrAdd<ChipsFactory>();
    _factory->Init(this);
    _sectionsContainer = Object::New("Sections", Owner())->Add<SectionsContainerView>();
    _sectionsContainer->Init(this);
}

Promise<> PlayfieldView::StartGame(Keep<GameStats> stats) {
    ShowFade();
    if (Look()) LevelScreens::ClearWindows();
    Build(std::move(stats), Make<::CombinationFinder>(this));
    if (_stats->IsBonusLevel())
        _superBoomController = Make<SuperBoomBonusLevelController>(this);
    else
        _superBoomController = Make<SuperBoomController>(this);
    _tutorController = Make<LevelTutorsController>(this);
    _swapController = Make<::SwapController>(this);
    _moveEfficiencyHelper = Make<CheckMoveEfficiencyHelper>(this);
    LogMessage(Place() + " started on index " + std::to_string(CurrentGridIndex()));
    OnScreenResize();
    Game::OnScreenResize.Add(this, &PlayfieldView::OnScreenResize);
    // The program may end while the player is away, and the last goal may have been reached after the last
    // save.
    Game::ApplicationUnFocus.Add(this, &PlayfieldView::SaveAttempt);
    Game::ApplicationQuit.Add(this, &PlayfieldView::SaveAttempt);
    _sectionsContainer->GridIndex.SubscribeChanges(this,
                                                   [this](int index) { OnCurrentGridIndexChange(index); });
    AddPlayer();
    _started = true;
    _stats->SaveStats();
    return Begin();
}

Promise<> PlayfieldView::Begin() {
    co_await Show();
    co_await _tutorController->Run();
    if (_stats->IsBonusLevel() && Look()) co_await LevelScreens::ShowCountdown();
    if (IsGone() || _isFinished) co_return;
    if (Level()->TimeLevel) _timer = Streams::Interval(1, this, [this] { OnSecond(); });
    // A faulty level may have no goals or no moves. The player couldn't make a move there, so the level must
    // end at once.
    if (_stats->IsMovesOut() || _stats->AllGoalsCompleted()) CheckGoals();
    if (_isFinished) co_return;

    BombCells::List bombs;
    if (!_stats->MouseBonus.empty())
        bombs = co_await Make<MouseBonusController>(this)->Run(_stats->MouseBonus);
    if (_stats->StartBoosts.empty() && _stats->AdBoosts.empty()) co_return;
    co_await Make<StartBoostsCreator>(this, bombs)->RunOnStart(_stats->StartBoosts, _stats->AdBoosts);
}

void PlayfieldView::AddPlayer() {
    if (GamePlayConst::IsHeadless()) return;
    _touchController = Owner()->GetOrAdd<::TouchController>();
    _touchController->Init(this);
    const auto logMove = [this](ChipType type, const CombinationPtr& combination) {
        ServerLogs::FieldMove(_stats->LevelId(), _stats->MovesSpent(), static_cast<int>(type),
                              combination ? EnumText(combination->Type) : "");
    };
    _touchController->OnMove.Add(this, logMove);
    _combinationFinder->OnMove.Add(this, logMove);
    if (CombinationHelperController::AreHintsOff()) return;
    _hints = Make<CombinationHelperController>(this);
    _hints->OnHint.Add(this, [this] {
        if (const CombinationCandidate* hint = _hints->Hint()) _moveEfficiencyHelper->SaveLastHelp(*hint);
    });
}

Promise<> PlayfieldView::Show() {
    if (BoardLook* look = Look()) {
        const LockHold lock = Locker::Hold("Playfield.Show");
        look->ShowSections();
        co_await look->ComeIn();
    }
}

/// Counts down the clock. In a level against the clock, the number of moves is the number of seconds left.
void PlayfieldView::OnSecond() {
    if (_isFinished) return;
    _stats->OnMove();
    SaveAttempt();
    OnAllActionsComplete().Then(this, [this] { CheckGoals(); });
}

bool PlayfieldView::IsLessonRunning() const {
    return _tutorController && _tutorController->IsRuning();
}

Promise<> PlayfieldView::Wait(float seconds) {
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    if (!Exists()) return Promise<>::Pending();
    return DelayedCall::Wait(seconds * GamePlayConst::TIME_SCALE(), this);
}

void PlayfieldView::OnDestroyed() {
    _currentActions.clear(); // actions that are still running must not end a turn any more
    if (_tutorController) _tutorController->Dispose();
    if (_started && Game::Sound) Game::Sound->StopAllLoopedSounds();
    _superBoomController = nullptr;
    _hints = nullptr;
    _moveEfficiencyHelper = nullptr;
    _combinationFinder = nullptr;
    _swapController = nullptr;
}

// --- The board's position on the screen ---

BoardLook* PlayfieldView::Look() const {
    return GamePlayConst::IsHeadless() ? nullptr : Get<BoardLook>();
}

SoundManager* PlayfieldView::Sounds() {
    const PlayfieldView* board = Game::PlayField;
    const bool isCovered =
        board && board->_isFinished && board->_stats->Result == GameResult::WIN && !board->IsSuperBoomActive;
    return GamePlayConst::IsHeadless() || isCovered ? nullptr : Game::Sound.Get();
}

void PlayfieldView::ShowFade() const {
    if (BoardLook* look = Look()) look->ShowShade(true);
}

void PlayfieldView::HideFade() const {
    if (BoardLook* look = Look()) look->ShowShade(false);
}

void PlayfieldView::OnScreenResize() {
    if (GamePlayConst::IsHeadless() || !Level()) return;
    Owner()->SetScale(BoardPlacement::ScaleFor(*_sectionsContainer, Level()->IsScroll));
    PutInPlace();
    if (_touchController) _touchController->OnColliderLost(); // another cell lies under the finger now
}

void PlayfieldView::PutInPlace() {
    const int index = CurrentGridIndex();
    Vector3 place = GetPositionByIndex(index);
    if (_gridMoveShare < 1) place = place + (GetPositionByIndex(index + 1) - place) * (1 - _gridMoveShare);
    Owner()->SetLocalPosition(place);
}

Vector3 PlayfieldView::GetPositionByIndex(int index) const {
    const GridView& section = *_sectionsContainer->Grids()[static_cast<std::size_t>(index)];
    return BoardPlacement::PlaceFor(section, Owner()->Scale().x, Level()->IsScroll && index > 0);
}

// --- The attempt is saved, goes on, or is left ---

/// Saves the attempt, unless it is over. Doesn't save while new chips can still raise a goal: the level could
/// count as won too early.
void PlayfieldView::SaveAttempt() {
    if (_isFinished || Util::Has(_currentActions, ActionName(SowAction))) return;
    _stats->SaveCollectedChipsForOffer();
    _stats->SaveStats();
}

void PlayfieldView::OnAddMoves() {
    _isFinished = false;
    _stats->Result = GameResult::UNDEFINED;
    const bool hasClock = _timer.Active();
    _timer.End();
    DelayedCall::Tied(this, 0, [this, hasClock] {
        // The clock starts again when all windows are closed, so that the player loses no bought seconds.
        if (hasClock)
            Screens::WhenAllClosed().Then(
                this, [this] { _timer = Streams::Interval(1, this, [this] { OnSecond(); }); });
        // The last move may have reached the goals of its section, or left the board without a possible move.
        // The level didn't check this, because it was lost.
        if (!_stats->IsMovesOut()) OnMove(false);
    });
}

void PlayfieldView::OnEndBonusLevel() {
    _timer.End();
    _isFinished = true;
}

// --- Boosters ---

Promise<> PlayfieldView::BoostUse(const Item* item, int count, std::vector<Ref<CellView>> cells) {
    _stats->ItemsRewardPrice += item->RewardPrice;
    if (item->Type == ItemType::MOVES) co_return BuyMoves(count);
    if (Game::Sound && Look()) Game::Sound->PlaySoundBoostActivated(item);
    const auto handler = BoostHandlerAbstract::For(this, item->BoostType());
    if (!handler) co_return;

    // The level must not be lost while a booster is at work, even if the time runs out.
    RunningAction action(this, "Boost");
    Chains.OnPlayerAction();
    RecalculateMoveEfficiencyHelper();
    if (RecordsMoves()) _moveEfficiencyHelper->SaveMoveNeural(*item, {cells.begin(), cells.end()});
    co_await handler->Run(cells);
    if (IsGone()) co_return;
    _stats->LevelBoosts.push_back(static_cast<int>(item->BoostType()));
    _combinationFinder->CheckForCollectDelayed();
    action.Release();
    OnMove(false);
}

void PlayfieldView::BuyMoves(int count) {
    OnAddMoves();
    if (const AddMovesSetting* offer = _stats->AddMovesSetting())
        Make<StartBoostsCreator>(this)->RunOnBestPositions(offer->AdditionalBoosts());
    _stats->AddMoves(count);
}

// --- Sections ---

Promise<> PlayfieldView::ChangeGrid() {
    const ActionName name("Playfield.WaitBeforeGridChange[{0}]", CurrentGridIndex());
    const RunningAction action(this, name);
    const LockHold lock = Locker::Hold(name.ToString());
    // The player may already be aiming a booster, because the board was at rest.
    LevelScreens::CloseControls();
    // The section changes even if its animation fails. Otherwise the level would try to leave the same
    // section again and again.
    co_await Grid()->BeforeGridChange().EitherWay();
    if (IsGone()) co_return;
    _sectionsContainer->ToNextSection();
    co_await Streams::NextFrame();
}

Promise<> PlayfieldView::OnCurrentGridIndexChange(int index) {
    if (!_started) co_return;
    const ActionName name("Playfield.MovingToGrid[{0}]", index);
    const RunningAction moving(this, name);
    const LockHold lock = Locker::Hold(name.ToString());
    RunningAction transfer(this, {"Playfield.TransferingChips[{0}]", index});
    _sectionsContainer->TransferChips(index + 1, index)
        .Finally(this, [held = std::make_shared<RunningAction>(std::move(transfer))] { held->Release(); });

    if (GamePlayConst::IsHeadless()) {
        PutInPlace();
    } else {
        // The movement is stored as a share of its way, because a new size of the screen changes both ends.
        _gridMoveShare = 0;
        _gridMove = Tween::Value(this, 0.f, 1.f, GRID_MOVE_TIME, [this](float share) {
                        _gridMoveShare = share;
                        PutInPlace();
                    }).Ease(Easing::InOutSine);
        co_await _gridMove.Ending();
    }
    for (CellView* cell : Grid()->AllGenerating()) cell->CheckEmpty();
}

// --- Moves of the player ---

void PlayfieldView::OnPlayerActionStart(CellView* cellFrom, CellView* cellTo) {
    Chains.OnPlayerAction();
    RecalculateMoveEfficiencyHelper();
    OnPlayerActionStartEvent.Raise(cellFrom, cellTo);
    if (GridView* grid = Grid()) grid->InvokeOnPlayerActionStartEvent(cellFrom, cellTo);
}

void PlayfieldView::OnPlayerActionBeforeCollect(bool isSuccess) {
    if (isSuccess) OnPlayerActionBeforeCollectEvent.Raise();
    if (GridView* grid = Grid()) grid->OnPlayerActionBeforeCollect(isSuccess);
}

void PlayfieldView::OnPlayerActionEnd(bool isSuccess) {
    if (isSuccess) OnPlayerActionEndEvent.Raise();
    if (GridView* grid = Grid()) grid->InvokeOnPlayerActionEndEvent(isSuccess);
}

Promise<> PlayfieldView::PlayerSwap(CellView* from, CellView* to) {
    if (_swapController->IsRunning()) throw Rejection();
    const Ref<CellView> cellFrom = from, cellTo = to;
    OnPlayerActionStart(from, to);
    const Ref<PlayfieldView> self = this;
    co_await _swapController->Run(
        from, to,
        [self](bool isSuccess) {
            if (self) self->OnPlayerActionBeforeCollect(isSuccess);
        },
        [self](bool isSuccess) {
            if (self) self->OnPlayerActionEnd(isSuccess);
        });
    for (const auto& cell : {cellFrom, cellTo})
        if (cell && cell->Chip() && cell->Chip()->MoveController()) cell->Chip()->MoveController()->OnMove();
}

Promise<> PlayfieldView::PlayerTap(CellView* cell) {
    OnPlayerActionStart(cell, nullptr);
    OnPlayerActionBeforeCollect(true);
    if (RecordsMoves())
        _moveEfficiencyHelper->SaveMoveNeural(
            Combination({cell->Chip()}, cell, nullptr, CombinationType::BOMB_SINGLE));
    co_await cell->Chip()->Collect(nullptr);
    OnPlayerActionEnd(true);
}

Keep<LevelData> PlayfieldView::CreateNewLevelDataFromProgress() const {
    auto level = Level()->Clone();
    level->IsFromProgress = true;
    for (std::size_t i = 0; i < level->Grid.size(); ++i) {
        const GridView& grid = *_sectionsContainer->Grids()[i];
        LevelGridSmart& section = level->Grid[i];
        section.Grid.assign(section.Grid.size(), {});
        section.HeightWithPredefined = section.Height;
        for (const auto& cell : grid.Cells())
            section.Grid[static_cast<std::size_t>(cell->X())].push_back(cell->CreateData());
    }
    level->Goals.clear();
    for (const auto& goal : _stats->Goals())
        level->Goals.push_back({static_cast<int>(goal->ChipType), goal->CountLeft(),
                                goal->AdditionalPointsToPropeller, goal->GridIndex});
    level->ParseGridListToRaw();
    return level;
}

bool PlayfieldView::RecordsMoves() const {
    return !Level()->TimeLevel && Game::Settings && Game::Settings->LOG_MOVES_EFFICIENCY;
}

/// Stores the board for the next report of a move. Called just before a move or a booster, so that the report
/// holds the board that the player saw.
void PlayfieldView::RecalculateMoveEfficiencyHelper() const {
    if (RecordsMoves()) _moveEfficiencyHelper->RecalculateCurrentField();
}

bool PlayfieldView::HasUpgradedBombs() const {
    return !_stats->IsBonusLevel();
}

void PlayfieldView::CountCollected(ChipType type, int count) {
    CountCollected(type, count, CurrentGridIndex());
}

void PlayfieldView::CountCollected(ChipType type, int count, int gridIndex) {
    if (_stats) _stats->OnCollect(type, gridIndex, count);
}
