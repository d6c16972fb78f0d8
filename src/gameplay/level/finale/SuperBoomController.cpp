/*
 * Runs the finale of a won level. `Run` starts it once, and `RunLocked` puts the lock, the error
 * handling and the saving around the `Play` of the level's kind. In an ordinary level, leftover
 * moves fly to plain chips and turn them into bombs, which are then set off in waves and drop
 * coins. This celebration runs beside `Play`, which waits for `_end`: it is resolved when the
 * celebration finishes or when the player skips it. Everything that flies is a child of
 * `_flights`, so destroying that object clears the scene.
 */
#include "gameplay/level/finale/SuperBoomController.h"

#include "config/Settings.h"
#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBombAbstractView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/boosts/BombCells.h"
#include "gameplay/level/finale/SuperBoomPerfecto.h"
#include "gameplay/show/Comet.h"
#include "gameplay/show/Lift.h"
#include "net/ServerLogs.h"

namespace {
constexpr float BombInterval = 0.3f, BombSeconds = 0.5f;
constexpr float DROP_ITEM_TIME = 1, MostCoinDelay = 0.3f;
constexpr int FlightsOrder = 5;
/// The control point of a coin's curve lies so many cells below half of the start's height.
constexpr float CoinDip = 5;

// TNT and the horizontal bomb get a share of 0.33 each, the vertical one the remaining 0.34.
ChipType GetRandomChipType() {
    const float draw = Random::Share();
    return draw < 0.33f ? ChipType::TNT : draw < 0.66f ? ChipType::HORIZONTAL_BOMB : ChipType::VERTICAL_BOMB;
}

const Item* Coin() {
    return Game::Static && Game::Static->Items ? Game::Static->Items->Money1() : nullptr;
}
} // namespace

// `_hasRun` is set only if the finale is really shown, because `&&` stops before the exchange
// otherwise. Later calls resolve at once and don't wait for a finale that is still running.
Promise<> SuperBoomControllerAbstract::Run() {
    const bool isShown = !GamePlayConst::IsHeadless() && !_playfield->Stats()->IsTest;
    return isShown && !std::exchange(_hasRun, true) ? RunLocked() : Promise<>::Resolved();
}

Promise<> SuperBoomControllerAbstract::RunLocked() {
    LockHold lock = Locker::Hold(LockKey());
    _playfield->IsSuperBoomActive = true;
    try {
        co_await Play();
    } catch (...) { // the level stays won, even if its finale fails
        if (const Failure failure = Failure::Current(); failure && _playfield)
            LogException(LockKey(), failure);
    }
    // Released by hand, since the lock would otherwise last until the end of the coroutine.
    lock.Release();
    if (!_playfield) co_return; // the board was destroyed meanwhile
    // A reload of the game may be waiting for the end of the finale. It then pays the coins that are saved
    // here.
    _playfield->Stats()->SaveStats();
    _playfield->IsSuperBoomActive = false;
}

// Lets the board come to rest before the cook leaves and the music stops.
Promise<> SuperBoomControllerAbstract::SetStage() {
    co_await _playfield->OnAllActionsComplete();
    co_await LevelScreens::HideCook();
    if (Game::Sound) Game::Sound->StopMusic(true);
}

// A bonus level has no bombs at the end, so its result is entered before the show begins.
Promise<> SuperBoomBonusLevelController::Play() {
    _playfield->Stats()->OnSuperBoom();
    co_await SetStage();
    if (Game::Sound) Game::Sound->PlaySoundPerfectoBonus();
    co_await SuperBoomPerfecto::Show(&*_playfield, Promise<>::Resolved());
}

// --- An ordinary level ---

Promise<> SuperBoomController::Play() {
    const Keep<GameStats> stats = _playfield->Stats();
    // Remembered because `Celebrate` sets `Moves` to 0, while the number of bombs and the coins
    // due depend on the count at the victory.
    _movesCountWhenLevelComplete = stats->Moves;
    co_await SetStage();
    if (Game::Sound) Game::Sound->PlaySoundPerfecto();
    co_await SuperBoomPerfecto::Show(&*_playfield, stats->IsMovesOut()
                                                       ? Promise<>::Resolved()
                                                       : LevelScreens::ShowPassProgress(stats->Moves));
    // Entered and saved before the celebration, so this doesn't depend on how the celebration
    // ends.
    stats->OnSuperBoom();
    stats->SaveStats();

    // Must be pending before the steps below, since a tap, the loss of `_flights` or the end of
    // `Celebrate` can each resolve it. Whichever comes first wins, and `ResolveOnce` lets the
    // others pass.
    _end = Promise<>::Pending();
    _flights = Object::New("Finale", _playfield->Owner());
    const Lift overPanels(_flights, FlightsOrder);
    _flights->Destroyed().Add(this, [this] { _end.ResolveOnce(); });
    const Ref<Object> prompt = LevelScreens::ShowTapToContinue({this, [this] { Skip(); }});
    // Not awaited, so that a skip can let `Play` go on while the celebration is still under way.
    Celebrate().Finally(this, [this] { _end.ResolveOnce(); });
    co_await _end;
    if (prompt) prompt->Destroy();
    if (_flights) _flights->Destroy();
}

void SuperBoomController::Skip() {
    // Ignores a tap that comes after the end.
    if (!_end.IsPending()) return;
    const Keep<GameStats> stats = _playfield->Stats();
    ServerLogs::SkipSuperBoomClick(stats->LevelId());
    // Gets the count from the victory, not what is left of it at the time of the tap.
    stats->OnSuperBoomSkip(_movesCountWhenLevelComplete);
    if (Game::Sound) Game::Sound->StopAllPlayingSounds();
    // Comes last: the handler for `Destroyed` resolves `_end`, and `Play` then goes on to its
    // cleanup.
    _flights->DestroyNow();
}

Promise<> SuperBoomController::Celebrate() {
    co_await FlyAllBombs();
    // With 10 moves and 7 plain chips, just 7 bombs have flown. The rest of the moves is cleared
    // here.
    _playfield->Stats()->Moves = 0;
    co_await ExplodeAllBombsIterated();
    // `_flights` is gone after a skip. `OnSuperBoomSkip` has been called then, and the payment
    // below must not follow it.
    if (!_flights) co_return;
    GameStats& stats = *_playfield->Stats();
    stats.AddLastMoneyFloat();
    // More moves may be left than there are chips that can become bombs. The missing coins are paid here.
    stats.AddMoney(stats.MoneyDueInFinale(_movesCountWhenLevelComplete));
}

Promise<> SuperBoomController::FlyAllBombs() {
    // Unlike the constructor of `BombCells`, this keeps the cells whose chips a goal asks for.
    BombCells::List targets = BombCells::AllPlain(*_playfield->Grid());
    std::vector<Promise<>> flights;
    // Each chosen cell is taken out of the list, so no cell gets two bombs. The flights start 0.3
    // seconds apart and overlap, as each lasts 0.5.
    for (int i = 0; i < _movesCountWhenLevelComplete && !targets.empty(); ++i)
        flights.push_back(
            FlyOneBomb(Utils::TakeRandomElement(targets), BombInterval * static_cast<float>(i)));
    return All(flights);
}

Promise<> SuperBoomController::FlyOneBomb(Ref<CellView> cell, float delay) {
    co_await DelayedCall::Wait(delay * GamePlayConst::TIME_SCALE(), &*_flights);
    if (Game::Sound) Game::Sound->PlaySoundFlySuperboom();
    _playfield->Stats()->OnMove();

    const Ref<Object> comet = Object::New("Move", _flights);
    const Vector3 from = LevelScreens::MovesPosition(), to = cell->Owner()->Position();
    // The curve bends to either side at random: its control point lies 4 to the left or 2 to the
    // right of the middle.
    const Vector3 bend = (from + to) / 2 + Vector3(Random::Share() < 0.5f ? -4 : 2, 0);
    const float seconds = BombSeconds * GamePlayConst::TIME_SCALE();
    const Tween flight = Comet::Arc(comet, from, bend, to, seconds);
    Comet::Follow(comet, seconds);
    co_await flight.Ending();

    // The plain chip stays in its cell during the flight, and the bomb is created only on arrival.
    ChipBaseView* bomb = _playfield->Factory()->Create(cell->Grid(), GetRandomChipType());
    BombCells::Put(*bomb, *cell);
    bomb->Appear();
}

/// Sets off all bombs on the board, and then those that new matches have made. Resolved when no coin is
/// flying any more.
Promise<> SuperBoomController::ExplodeAllBombsIterated() {
    std::vector<Promise<>> coins;
    // Ends when a search finds no more bombs, or after a skip, when `_flights` is null.
    while (_flights) {
        // The bombs are listed before the first hit, because hits change the cells that are being
        // searched.
        std::vector<Ref<ChipBaseView>> wave;
        for (const auto& cell : _playfield->Grid()->Cells())
            if (auto* bomb = As<ChipBombAbstractView>(cell->Chip()); bomb && !bomb->LockedForDestroying)
                wave.emplace_back(bomb);
        if (wave.empty()) break;
        for (const auto& bomb : wave) {
            // An earlier bomb of the same wave may have destroyed this one or set it off. It then
            // drops no coin here.
            if (!bomb || bomb->LockedForDestroying) continue;
            // Read before the hit, after which the bomb may no longer exist.
            const Vector3 place = bomb->Owner()->Position();
            bomb->Collect(nullptr);
            // No coin if honey has taken the hit.
            if (!bomb || bomb->IsDestroyed()) coins.push_back(DropMoney(place));
        }
        // The wait for all actions begins a frame after the hits. Only when the board is at rest
        // is it searched again, for bombs that have formed meanwhile.
        co_await Utils::NextFrame();
        if (!_playfield) throw Rejection(); // the board was destroyed meanwhile
        co_await _playfield->OnAllActionsComplete();
    }
    // Coins fly while later waves explode, so some may still be on their way here.
    co_await AllSettled(std::exchange(coins, {}));
}

// Does nothing if the settings are absent or grant no money for a move.
Promise<> SuperBoomController::DropMoney(Vector3 from) {
    const float money = Game::Settings ? Game::Settings->SuperboomOneMoveMoney : 0;
    if (money <= 0) co_return;
    if (Game::Sound) Game::Sound->PlaySoundRewards(Coin());
    const Ref<Object> coin = Template("Effects/FinaleCoin").Make(_flights);
    // If no place is known for the money counter, the coin returns to its start.
    const Vector3 to = LevelScreens::GoalPosition(ChipType::MONEY).value_or(from);
    const Object& board = *_playfield->Grid()->Owner();
    // Computed in the board's own coordinates: a start at height 6 gives 6 / 2 - 5 = -2, so the
    // coin first swings downwards. The result is converted back, as the curve uses world
    // positions.
    const float height = board.ToLocal(from).y / 2 - CoinDip;
    const Vector3 bend((from.x + to.x) / 2, board.ToWorld({0, height}).y);
    // The random delay of up to 0.3 seconds keeps the coins of a wave from flying as one clump.
    co_await Comet::Arc(coin, from, bend, to, DROP_ITEM_TIME)
        .Ease(Easing::InQuad)
        .Delay(Random::Real(0, MostCoinDelay))
        .Ending();
    if (Game::Sound) Game::Sound->PlaySoundDropIn(Coin());
    // Counted on arrival, not at the explosion. The amount may be a fraction of a coin, and
    // `Celebrate` settles the remainder with `AddLastMoneyFloat`.
    _playfield->Stats()->AddMoneyFloat(money);
    coin->Destroy();
}
