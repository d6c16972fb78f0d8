/*
 * Leads the player through the steps configured for a level. Run() copies the steps, and
 * RunSteps() takes them in order: it blocks clicks, shows the step on its screen, advances
 * `_index`, and then waits as the step asks, either for the board to rest or for a move that
 * brings a chip into the wanted state. The getters read `_index` and `_isRunning` meanwhile, so
 * these two must be right during each wait. Stop() gives the clicks back, both after the last step
 * and on Dispose().
 */
#include "gameplay/level/lessons/LevelTutorsController.h"

#include "config/StaticData.h"
#include "config/items/Item.h"
#include "config/levels/LevelData.h"
#include "core/CurrentPlayer.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/LevelTutorGrid.h"
#include "gameplay/show/Lift.h"
#include "net/ServerLogs.h"

namespace {
constexpr const char* LOCK_KEY = "LevelTutorsController";
constexpr float WAIT_INTERVAL = 0.5f;
constexpr int LiftedChipOrder = 9;

const std::vector<LocationTutorData>& StepsOf(int levelId) {
    static const std::vector<LocationTutorData> none;
    // `none` is static because a reference to it is returned, which must stay valid after the
    // call.
    return Game::Static && Game::Static->Tutors ? Game::Static->Tutors->GetTutors(levelId) : none;
}

std::vector<Vector2Int> TilesOf(const LocationTutorData& step) {
    std::vector<Vector2Int> tiles;
    for (const Vector2Int cell : step.ShowTiles) Utils::AddOnce(tiles, cell);
    if (step.ShowTilesInRange.size() < 2) return tiles;
    const Vector2Int from = step.ShowTilesInRange[0], to = step.ShowTilesInRange[1];
    // Both corners belong to the range: from (1, 2) to (2, 3) gives four tiles. Tiles that
    // ShowTiles has already named aren't added again.
    for (int x = std::max(from.x, 0); x <= std::min(to.x, GamePlayConst::MAX_WIDTH); ++x)
        for (int y = std::max(from.y, 0); y <= std::min(to.y, GamePlayConst::MAX_HEIGHT); ++y)
            Utils::AddOnce(tiles, {x, y});
    return tiles;
}

/// Draws the step's chips above the shade, as long as the returned objects exist.
std::vector<Lift> LiftChips(const GridView& grid, const LocationTutorData& step) {
    std::vector<ChipBaseView*> chips;
    for (const ChipType kind : step.ShowChips())
        for (ChipBaseView* chip : grid.ChipsContainer()->GetAllChipsByType(kind)) Utils::AddOnce(chips, chip);
    // A chip can be found both by its kind and by its tile. AddOnce makes sure that it gets only
    // one Lift.
    for (const Vector2Int tile : TilesOf(step))
        if (const CellView* cell = grid.GetCell(tile))
            for (ChipBaseView* chip : {cell->ChipBottom(), cell->Chip(), cell->ChipTop()})
                if (chip) Utils::AddOnce(chips, chip);

    std::vector<Lift> lifts;
    for (ChipBaseView* chip : chips) {
        // Counts how many of the two limits the chip's usual order reaches, so that lifted chips
        // keep their layers among themselves. A chip below both gets order 9, one that reaches
        // only the first gets 10, and one that reaches both gets 11.
        const int layer = (chip->SortDefault() >= GamePlayConst::DEFAULT_CHIP_SORT) +
                          (chip->SortDefault() >= GamePlayConst::DEFAULT_TOP_CHIP_SORT);
        lifts.emplace_back(chip->Owner(), LiftedChipOrder + layer);
    }
    return lifts;
}
} // namespace

LevelTutorsController::LevelTutorsController(PlayfieldView* playfield)
    : _playfield(playfield) {}

// Looks only at the first step, so a booster that comes later in the lesson gives false. So does a
// null `boost`.
bool LevelTutorsController::IsTutorForItem(int levelId, const Item* boost) {
    const auto& steps = StepsOf(levelId);
    return boost && !steps.empty() && steps.front().BoostItemID == boost->Id;
}

bool LevelTutorsController::IsWanted() const {
    if (!_playfield->TouchController() || !LevelScreens::ShowLesson.IsAnswered()) return false;
    if (LevelScreens::IsProgressChoiceOpen()) return false;
    if (!LevelData::IsPlayerInLeague()) return true;
    // In the league, the player meets old levels again, and knows their lessons.
    const int level = _playfield->Stats()->LevelId();
    return level >= CurrentLevel() && !WasWatched(level);
}

Promise<> LevelTutorsController::Run() {
    if (IsWanted()) _steps = StepsOf(_playfield->Stats()->LevelId());
    if (_steps.empty()) co_return;
    _isRunning = true;
    try {
        co_await RunSteps();
    } catch (...) { // the level goes on without the rest of the lesson
        if (const Failure failure = Failure::Current(); failure && _playfield)
            LogException("A lesson", failure);
    }
    Stop();
}

Promise<> LevelTutorsController::RunSteps() {
    // Checked anew before each step, because Dispose() or the end of the level may have come
    // during a wait.
    while (_index < _steps.size() && _isRunning && !_playfield->IsFinished()) {
        const LocationTutorData& step = _steps[_index];
        LevelScreens::BlockClicks(true);
        // Locks touches for a moment, so that a quick second tap doesn't end this step at once.
        WaitForRest();
        co_await RunStep(step);
        // Advances before the waits below, so GetBoostData() already offers the boosters of the
        // next step while they last. `step` still refers to the finished one, and the log gets 1
        // after the first step.
        ++_index;

        ServerLogs::LevelTutor(_playfield->Stats()->LevelId(), static_cast<int>(_index));
        if (step.NeedWaitChipChecker())
            co_await WaitForChipState(*step.NeedWaitChipChecker());
        else if (step.NeedWait())
            co_await WaitForRest();
    }
}

Promise<> LevelTutorsController::RunStep(const LocationTutorData& step) {
    if (step.TutorDelay) {
        const LockHold lock = Locker::Hold("TutorDelay");
        co_await _playfield->Wait(*step.TutorDelay);
    }
    const GridView& grid = *_playfield->Grid();
    const auto tiles = TilesOf(step);
    const Ref<LevelTutorGrid> outline = tiles.empty() ? nullptr : LevelTutorGrid::Create(grid, tiles);
    // The chips stay above the shade only while these objects exist, so the list must live until
    // the lesson screen has closed.
    const std::vector<Lift> lifts = LiftChips(grid, step);
    // AllSettled also ends normally if the screen fails, so the outline is still told to leave.
    co_await AllSettled({LevelScreens::ShowLesson(_playfield, step)});
    if (outline) outline->Leave();
}

Promise<> LevelTutorsController::WaitForRest() {
    // The lock is held as long as this coroutine runs, so it also works for a caller that doesn't
    // await the result.
    const LockHold lock = Locker::Hold(LOCK_KEY);
    co_await _playfield->Wait(WAIT_INTERVAL);
    co_await _playfield->OnAllActionsComplete();
}

Promise<> LevelTutorsController::WaitForChipState(const NeedWaitChipChecker& checker) {
    LevelScreens::BlockClicks(false);
    Subscription listening = _playfield->OnPlayerActionEndEvent.Add(this, [this] { _action.ResolveOnce(); });
    do {
        // Each round needs a new promise, because a resolved one would end the next wait at once.
        // The chips are checked only after a move, so a state that was reached earlier doesn't end
        // the wait by itself.
        _action = Promise<>::Pending();
        co_await _action;
        co_await _playfield->OnAllActionsComplete();
    } while (!checker.Check([this](ChipType type, const auto& test) { return HasChip(type, test); }));
    listening.End();
}

bool LevelTutorsController::HasChip(ChipType type, const NeedWaitChipChecker::ChipTest& test) const {
    return std::ranges::any_of(
        _playfield->ChipsContainer()->GetAllChipsByType(type),
        [&](ChipBaseView* chip) { return test(chip->EffectiveState(), chip->EffectiveParam()); });
}

std::vector<TutorBoostScreenSettings> LevelTutorsController::GetBoostData() const {
    if (!_isRunning || _index >= _steps.size()) return {};
    return _steps[_index].BoostOptions();
}

int LevelTutorsController::CurrentTutorStepToLog() {
    // Asking changes the state: with three steps, the first call after the end returns 3 and sets
    // the flag, and the next returns 0. Before the end, the flag isn't touched.
    if (_index >= _steps.size() && std::exchange(_wasEndLogged, true)) return 0;
    return static_cast<int>(_index);
}

void LevelTutorsController::Stop() {
    // Run() and Dispose() may both get here. The exchange lets only the first call unblock clicks,
    // and a lesson that never started leaves them alone.
    if (std::exchange(_isRunning, false)) LevelScreens::BlockClicks(false);
}

void LevelTutorsController::Dispose() {
    Stop();
    // Ends the wait in WaitForChipState(), which would otherwise last until another move.
    _action.RejectOnce();
}
