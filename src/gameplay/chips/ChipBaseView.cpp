/*
 * Carries a chip from its set-up through hits to the destruction of its object. A hit enters at
 * `Collect`, which turns it away, gives it to the honey above or hands it to `Take`. `Take` marks
 * and counts the chip, hits its neighbours, then waits for two promises: one frees the cells, and
 * both together end the chip. The factory is told whenever the chip's kind or grid changes, and
 * when its object goes. On a headless board this path waits for nothing unless a kind overrides
 * it, so it can end within the call.
 */
#include "gameplay/chips/ChipBaseView.h"

#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/levels/LevelData.h"
#include "config/progress/PropellerWeight.h"
#include "core/ChipKinds.h"
#include "core/Game.h"
#include "engine/data/EnumText.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipClips.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelFault.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipBaseView);

// One shared object that chips point to before `FindLook` succeeds and after their own object is
// destroyed, so `Look()` needs no null check.
ChipLook& ChipLook::Nothing() {
    static ChipLook nothing;
    return nothing;
}

ChipBaseView::ChipBaseView()
    : _look(&ChipLook::Nothing()) {}

void ChipBaseView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) {
    GridElementBaseView::Init(playfieldView, grid);
    SetType(type);
    // Kinds that don't fall keep a null controller, which is why `Movable()` and `FreeCells()`
    // test it.
    if (ChipKind::Of(type).falls) {
        if (IsSingle())
            _moveController = Owner()->Add<ChipMoveController>();
        else
            _moveController = Owner()->Add<ChipMoveController2x2>();
    }
    Look().Paint(type);
    Look().SetOrder(SortDefault());
}

// With limits 1 and 5, a value of 7 is logged and becomes 5, while 3 comes back silently. `least`
// must not exceed `most`, which `std::clamp` requires.
int ChipBaseView::Bounded(const char* name, int value, int least, int most) const {
    const int bounded = std::clamp(value, least, most);
    if (bounded != value)
        LogLevelFault(Playfield()->Factory()->Place() + ": " + name + " " + std::to_string(value) +
                      " of kind " + std::to_string(static_cast<int>(_type)) + " is cut to " +
                      std::to_string(bounded));
    return bounded;
}

Vector2Int ChipBaseView::BoundedSize(Vector2Int size) const {
    return {Bounded("width", size.x, 1, GamePlayConst::MAX_WIDTH),
            Bounded("height", size.y, 1, GamePlayConst::MAX_HEIGHT)};
}

// The factory hears of the old kind while `_type` still holds it, and of the new one after the
// change. An unchanged kind returns early, so the chip isn't entered twice.
void ChipBaseView::SetType(ChipType type) {
    if (type == _type) return;
    ChipsFactory* factory = Playfield()->Factory();
    if (_type != ChipType::UNDEFINED) factory->OnDestroyChip(this);
    _type = type;
    if (_type != ChipType::UNDEFINED) factory->OnCreateChip(this);
}

bool ChipBaseView::IsBusy() const {
    // Tested first because `_isDestroyed` stays true for good; a chip whose object is gone would
    // otherwise keep the board busy.
    if (_completelyDestroyed) return false;
    return _isDestroyed || (Movable() && _moveController->IsMoving());
}

// --- Its place ---

CellView* ChipBaseView::CellAt(Vector2Int position) const {
    return Grid() ? Grid()->GetCell(position) : nullptr;
}

void ChipBaseView::SetPosition(Vector2Int position) {
    if (position != Position()) StorePosition(position);
    // Looked up even if the position is unchanged, since the cell also depends on the grid. The
    // chip isn't put into that cell here.
    _cell = CellAt(position);
    Owner()->SetLocalPosition(Vector2(position));
}

void ChipBaseView::SetPositionWithoutChangeTransform(Vector2Int position) {
    StorePosition(position);
    _cell = CellAt(position);
}

// The factory calls stand on either side of the change of `_grid`, so each sees the grid that it
// concerns. The chip ends up at {-1, -1}, and the caller has to place it afterwards.
void ChipBaseView::ChangeGrid(GridView* nextGrid) {
    if (Grid() == nextGrid) return;
    ChipsFactory* factory = Playfield()->Factory();
    if (Grid()) factory->OnDestroyChip(this);
    _grid = nextGrid;
    if (!nextGrid) return;
    factory->OnCreateChip(this);
    Owner()->MoveTo(nextGrid->ChipsContainer()->Owner());
    SetPositionWithoutChangeTransform({-1, -1});
}

// A chip can extend to either side of its main cell. With X 4 and width 2, a delta of -1 gives
// min(4, 3) = 3, and a delta of 1 gives 4.
int ChipBaseView::MinX() const {
    return std::min(X(), X() + (Width() - 1) * DeltaPositionFromMainChip().x);
}
int ChipBaseView::MinY() const {
    return std::min(Y(), Y() + (Height() - 1) * DeltaPositionFromMainChip().y);
}

// The size is converted to floats before it is halved: a 2x2 chip with its lowest cell at (3, 5)
// has its middle at (3.5, 5.5).
Vector2 ChipBaseView::Middle() const {
    return Vector2(Vector2Int{MinX(), MinY()}) + Vector2(Vector2Int{Width() - 1, Height() - 1}) / 2;
}

bool ChipBaseView::Movable() const {
    return _moveController && !(_cell && _cell->IsHeldByHoney());
}

// --- Hits ---

Promise<> ChipBaseView::Collect(const CombinationPtr& combination) {
    // Must precede the lock test: `Take` sets both flags, and a repeated hit on a taken chip
    // counts as done rather than rejected.
    if (_isDestroyed) return Promise<>::Resolved();
    if (LockedForDestroying || !IsDestroyable()) return Promise<>::Rejected();
    if (TryCollectHoney(combination)) return Promise<>::Resolved();
    return Take(combination);
}

Promise<> ChipBaseView::Take(const CombinationPtr& combination) {
    // `EndCollect` may destroy the chip's object before this function returns.
    const Keep<ChipBaseView> self(this);
    // Set before any neighbour is hit, so that a hit coming back from one of them ends in
    // `Collect` and can't take the chip twice.
    _isDestroyed = LockedForMoving = LockedForDestroying = true;
    // Counts the chip before its neighbours are hit: a machine among them may look at what the goals still
    // need.
    if (!CollectInStatsAfterAnimEnd()) CollectInStats();
    if (AffectNearCellsOnCollect()) CheckNearChipsOnDestroy(combination);
    OnTaken();
    // Has to run before `FreeCells()`, which removes this chip from the bottom layer that
    // `UncoverHidden` checks.
    UncoverHidden();
    PlayCollectSound();
    AddAffectedChips();

    const Promise<> animation = CollectAnimation(combination);
    const Promise<> cellFree = GetFreeCellPromiseOnCollect();
    if (!animation.IsResolved() || !cellFree.IsResolved()) return EndCollectAfter(animation, cellFree);
    FreeCells();
    EndCollect();
    return Promise<>::Resolved();
}

/// Collects the hidden object below this chip, if this was the last chip of the bottom layer that covered the
/// object.
void ChipBaseView::UncoverHidden() {
    if (!_cell || _cell->ChipBottom() != this) return;
    if (ChipBaseView* hidden = _cell->ChipBottomHidden()) hidden->Collect(nullptr);
}

Promise<> ChipBaseView::EndCollectAfter(Promise<> animation, Promise<> cellFree) {
    // The cells are freed without waiting for the animation: if that takes 0.5 s and the cell
    // delay is 0.2 s, others can fall in after 0.2 s, and the object goes after 0.5 s.
    const std::vector<Promise<>> endings{animation, cellFree.Finally(this, [this] { FreeCells(); })};
    return AllSettled(endings).Then(this, [this] { EndCollect(); });
}

void ChipBaseView::EndCollect() {
    if (CollectInStatsAfterAnimEnd()) CollectInStats();
    // Kinds that aren't to be destroyed keep their object here, although their cells have been
    // freed.
    if (NeedToDestroyOnCollect() && Exists()) SetDestroyed();
}

void ChipBaseView::OnCollectNear(ChipBaseView* chip, const CombinationPtr& combination) {
    if (OnNearCollectAvailable(chip->Type())) Collect(combination);
}

void ChipBaseView::CheckNearChipsOnDestroy(const CombinationPtr& combination) {
    // Depends on the order of the enum: only types up to `BOMB_LIGHT_SINGLE` spread to neighbours.
    // Hits without a combination don't spread either.
    if (!combination || combination->Type > CombinationType::BOMB_LIGHT_SINGLE) return;
    for (const Vector2Int step : CellView::NEAR_CELLS) {
        const CellView* cell = CellAt(Position() + step);
        if (!cell) continue;
        // Only the topmost chip that isn't locked is told, even if it then ignores the hit. A
        // locked chip is passed over in favour of the one below.
        for (const ChipLayer layer : {ChipLayer::TOP, ChipLayer::COMMON, ChipLayer::BOTTOM}) {
            ChipBaseView* target = cell->GetChip(layer);
            if (!target || target->LockedForDestroying) continue;
            target->OnCollectNear(this, combination);
            break;
        }
    }
}

// Honey never shields itself, so its own `Collect` doesn't come back here in a loop. A null
// combination can't reach under honey.
ChipBaseView* ChipBaseView::HoneyFor(const CombinationPtr& combination) const {
    ChipBaseView* honey = _cell ? _cell->ChipTop() : nullptr;
    if (!honey || honey == this || !honey->IsHoneyTop() || !IsShieldedByHoney()) return nullptr;
    if (IsCollectOnClick() && _cell->Chip() != this) return nullptr; // the honey doesn't cover this bomb
    return combination && combination->ReachesUnderHoney ? nullptr : honey;
}

bool ChipBaseView::TryCollectHoney(const CombinationPtr& combination) {
    ChipBaseView* honey = HoneyFor(combination);
    if (!honey) return false;
    honey->Collect(nullptr);
    // Honey makes `Movable()` false, so the chip checks again once the honey has been hit.
    if (_moveController) _moveController->CheckMove(false);
    return true;
}

void ChipBaseView::CollectInStats() {
    if (CountWhenCollecting()) Playfield()->CountCollected(_type, 1);
}

void ChipBaseView::CountUnit() {
    Playfield()->CountCollected(_type, 1);
    Look().Yield();
}

Promise<> ChipBaseView::PauseAfterHit(float seconds) {
    // Without a clock, the end of the fall stands for the pause; resolving at once would let the
    // chip be hit again straight away.
    return GamePlayConst::IsHeadless() ? Grid()->AfterFall() : DelayedCall::Wait(seconds, this);
}

Promise<> ChipBaseView::Wait(float seconds) const {
    return GamePlayConst::IsHeadless() ? Promise<>::Resolved() : DelayedCall::Wait(seconds, Grid());
}

void ChipBaseView::AddAffectedChips() {
    ForAllCellsInside([this](CellView& cell) { Grid()->OnCellCollect(cell.Position()); });
}

Promise<> ChipBaseView::GetFreeCellPromiseOnCollect() {
    return Wait(TimeToFreeCell());
}

void ChipBaseView::FreeCells() {
    // A layer is cleared only if it still holds this chip, because another may already lie there.
    if (CellView* cell = _cell)
        for (const ChipLayer layer :
             {ChipLayer::COMMON, ChipLayer::BOTTOM, ChipLayer::TOP, ChipLayer::HIDDEN_BOTTOM})
            if (cell->GetChip(layer) == this) cell->SetChip(nullptr, layer);
    // A chip taken in mid-fall has also reserved the cell it was heading for, which would
    // otherwise stay locked.
    CellView* target = _moveController ? _moveController->MovingToCell() : nullptr;
    if (!target) return;
    target->LockedForMovingTo = false;
    if (target->Chip() == this) target->SetChip(nullptr);
}

void ChipBaseView::Remove(float delayFreeCells) {
    // Set before the delay starts, so hits in the meantime do nothing and the board counts as
    // busy.
    LockedForDestroying = _isDestroyed = true;
    const auto end = [this] {
        FreeCells();
        if (Exists()) SetDestroyed();
    };
    if (delayFreeCells == 0)
        end();
    else
        DelayedCall::Tied(this, delayFreeCells, end);
}

void ChipBaseView::RemoveWithCount(float delayFreeCells) {
    // Counts the chip whatever `CountWhenCollecting()` says. For a delayed count the grid index is
    // captured now, as the current grid may differ by then.
    if (delayFreeCells == 0)
        Playfield()->CountCollected(_type, 1);
    else
        DelayedCall::Tied(this, delayFreeCells, [this, index = Playfield()->CurrentGridIndex()] {
            if (Playfield()) Playfield()->CountCollected(_type, 1, index);
        });
    Remove(delayFreeCells);
}

void ChipBaseView::SetDestroyed() {
    // The chip is still used after `DestroyNow()` has destroyed its object.
    const Keep<ChipBaseView> self(this);
    if (Owner()) Owner()->DestroyNow();
    OnChipDestroyed();
}

void ChipBaseView::OnDestroyed() {
    OnChipDestroyed();
}

void ChipBaseView::OnChipDestroyed() {
    // Both `SetDestroyed` and `OnDestroyed` lead here; only the first call gets through, so the
    // factory isn't told twice.
    if (std::exchange(_completelyDestroyed, true)) return;
    LockedForDestroying = _isDestroyed = true;
    // The old look belongs to the object being destroyed, and this plain pointer would dangle.
    _look = &ChipLook::Nothing();
    if (Playfield() && Playfield()->Factory()) Playfield()->Factory()->OnDestroyChip(this);
}

int (*ChipBaseView::ReadPropellerWeight)(ChipType, const std::string&) = [](ChipType type,
                                                                            const std::string& key) {
    const PropellerWeight* weights =
        StaticData::Find(&StaticData::PropellerWeightsData, static_cast<int>(type));
    return weights ? weights->GetWeight(key) : 0;
};
int ChipBaseView::GetPropellerWeight() const {
    return ReadPropellerWeight(_type, PropellerWeightKey());
}

// --- What is seen and heard ---

void ChipBaseView::FindLook() {
    if (ChipLook* look = Get<ChipLook>()) _look = look;
}

SoundManager* ChipBaseView::Sound() {
    return PlayfieldView::Sounds();
}

void ChipBaseView::PlayKindSound(int state) const {
    if (SoundManager* sound = Sound()) sound->PlayChipCollectSound(_type, state);
}

Promise<> ChipBaseView::PlayClip(std::string_view clip, bool loop) {
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    Look().Play(clip, loop);
    // Loops, and clips of length 0, give a promise that is already resolved.
    const float seconds = loop ? 0 : ChipClips::Length(_type, clip);
    return seconds > 0 ? DelayedCall::Wait(seconds, this) : Promise<>::Resolved();
}

Promise<> ChipBaseView::Appear() {
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    PlayAppearSound();
    Look().Appear();
    return Promise<>::Resolved();
}

void ChipBaseView::PlayAppearSound() {
    if (SoundManager* sound = Sound()) sound->PlayChipAppearSound(_type, 0);
}

void ChipBaseView::PlayCollectSound() {
    if (!Sound()) return;
    // Copies the kind and fetches the sound manager anew, so a delayed call doesn't read the chip.
    const auto play = [type = _type] {
        if (SoundManager* sound = Sound()) sound->PlayChipCollectSound(type, 0);
    };
    if (DelayToPlayCollectSound() > 0)
        DelayedCall::Tied(this, DelayToPlayCollectSound(), play).Unscaled();
    else
        play();
}

Promise<> ChipBaseView::CollectAnimation(const CombinationPtr& combination) {
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    Look().SetOrder(SortOnCollect());
    Look().Collect(combination.get());
    // Doesn't wait for the look, so unless a kind overrides this, only the cell delay keeps the
    // object alive.
    return Promise<>::Resolved();
}

void ChipBaseView::OnDownAnimation() {
    if (_isDestroyed || GamePlayConst::IsHeadless()) return;
    SoundManager* sound = Sound();
    // The landing is noted even when there is no sound manager.
    if (!std::exchange(_hasLanded, true) && sound) sound->PlayNewChipLandingSound();
    Look().Land();
}

std::string ChipBaseView::ToString() const {
    return GridElementBaseView::ToString() + "; type = " + EnumText(_type) +
           "; locked = " + (LockedForMoving ? "True" : "False") +
           "; IsDestroyed = " + (_isDestroyed ? "True" : "False") + ";";
}

int ChipBaseView::RecordedState(int state) const {
    return state != 0 && Playfield()->Level()->IsFromProgress ? state : 0;
}
