/*
 * Brings the streak's bombs onto the board in two phases. First each bomb rises to its place in a
 * row, then, when all are there, each one dives to a cell chosen by `_cells`. `_bombs` connects
 * the phases: the first one fills it by index, the second one reads it. A headless board skips the
 * show and gets its bombs directly.
 */
#include "gameplay/level/boosts/MouseBonusController.h"

#include "config/items/Item.h"
#include "core/Locker.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/Comet.h"

namespace {
constexpr const char* LockKey = "MouseBonusController";
constexpr float GlowDelay = 0.2f;
constexpr float RiseInterval = 0.3f, RiseSeconds = 1, RiseHeight = 3, RiseBend = 4;
constexpr float DiveInterval = 0.1f, DiveSeconds = 0.75f;
constexpr int FlyingOrder = 100;
} // namespace

MouseBonusController::MouseBonusController(PlayfieldView* playfield)
    : _playfield(playfield)
    , _cells(*playfield->Grid()) {}

ChipBaseView* MouseBonusController::Create(const Item& item) const {
    return _playfield->Factory()->Create(_playfield->Grid(), BombCells::KindOf(item));
}

Promise<BombCells::List> MouseBonusController::Run(std::vector<Item*> mouseBonus) {
    std::erase_if(mouseBonus, [](const Item* item) { return !item || !item->IsChip(); });
    // With 3 bombs and 2 free cells, the last bomb is dropped. Thanks to this limit `TakeSpread`
    // finds a cell for every bomb, and its result is used below without a check for null.
    mouseBonus.resize(std::min(mouseBonus.size(), _cells.Free().size()));
    if (mouseBonus.empty() || _playfield->IsLessonRunning() || _playfield->Stats()->IsBonusLevel())
        co_return BombCells::List();

    if (GamePlayConst::IsHeadless()) {
        for (const Item* item : mouseBonus) {
            ChipBaseView* bomb = Create(*item);
            BombCells::Put(*bomb, *_cells.TakeSpread());
        }
        co_return BombCells::List();
    }

    // The lock and the running action both last until the coroutine ends, also when it ends with
    // an exception.
    const LockHold lock = Locker::Hold(LockKey);
    const RunningAction action(_playfield, LockKey);
    BonusOverlay::Open();
    co_await _playfield->Wait(GlowDelay);
    co_await BonusOverlay::GlowStart();
    if (!_playfield) throw Rejection(); // the board was destroyed meanwhile
    BonusOverlay::GlowPulse();

    // Has to come before the flights: they write to their index, and take the length of the row
    // from the size.
    _bombs.resize(mouseBonus.size());
    std::vector<Promise<>> flights;
    for (std::size_t i = 0; i < _bombs.size(); ++i) flights.push_back(FlyBombToTopScreen(mouseBonus[i], i));
    // The exchange empties `flights` for the second phase.
    co_await AllSettled(std::exchange(flights, {}));
    BonusOverlay::ForceClose();
    if (!_playfield) throw Rejection();

    // Each call takes its cell at once, so the next bomb already keeps its distance from this one.
    for (std::size_t i = 0; i < _bombs.size(); ++i)
        flights.push_back(FlyOneBombToPlayfield(i, _cells.TakeSpread()));
    co_await All(std::exchange(flights, {}));
    co_return _cells.Used();
}

Promise<> MouseBonusController::FlyBombToTopScreen(const Item* item, std::size_t index) {
    const auto number = static_cast<float>(index), count = static_cast<float>(_bombs.size());
    co_await _playfield->Wait(RiseInterval * number);
    if (!_playfield) co_return;

    ChipBaseView* chip = Create(*item);
    // The lift is stored with the bomb because it must outlast this coroutine: the bomb stays in
    // front while it waits in the row.
    _bombs[index] = {chip, Lift(chip->Owner(), FlyingOrder)};
    const Vector2 start(BonusOverlay::SpawnPosition());
    // Centres the row on x = 0 with a spacing of one: three bombs get -1, 0 and 1, two get -0.5
    // and 0.5.
    const Vector2 end(number - (count - 1) / 2, start.y + RiseHeight);
    const Promise<> explosion = BonusOverlay::PlayExplosion();
    // Only the last bomb ends the glow, after its explosion.
    if (index + 1 == _bombs.size()) explosion.Then([] { BonusOverlay::GlowEnd(); });

    const float seconds = RiseSeconds * GamePlayConst::TIME_SCALE();
    Comet::Follow(chip->Owner(), seconds);
    ScaleTween(chip->Owner(), 1.3f, seconds).From(Vector3());
    co_await Comet::Arc(chip->Owner(), start, (start + end) / 2 + Vector2(0, RiseBend), end, seconds)
        .Ending();
}

Promise<> MouseBonusController::FlyOneBombToPlayfield(std::size_t index, Ref<CellView> cell) {
    Bomb& bomb = _bombs[index];
    Object* object = bomb.chip->Owner();
    // Locks the chip before the delay, so that it stays in place until the bomb arrives.
    if (ChipBaseView* replaced = cell->Chip())
        replaced->LockedForDestroying = replaced->LockedForMoving = true;

    // The bombs start 0.1 seconds apart. The comet's trail has to cover this delay as well as the
    // dive.
    const float delay = DiveInterval * static_cast<float>(index);
    Comet::Follow(object, delay + DiveSeconds);
    ScaleTween(object, 1, DiveSeconds);
    co_await LocalMoveTween(object, Vector2(cell->Position()), DiveSeconds)
        .Ease(Easing::InCirc)
        .Delay(delay)
        .Ending();
    // The bomb returns to its normal drawing order before it becomes a chip of the board.
    bomb.lift.Release();
    BombCells::Put(*bomb.chip, *cell);
    bomb.chip->Appear();
}
