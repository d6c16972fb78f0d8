/*
 * Shortens a loaf in two stages, with a length for each. `Collect` lowers `_length` at once and
 * reports the hit on the cell at the loaf's end, while `Cut` lets `_covered` follow, one clip and
 * one freed cell at a time. Thus `_covered` is never below `_length`, and the two differ only
 * while cutting goes on. When both reach 1, `Cut` takes the slicer itself.
 */
#include "gameplay/chips/machines/ChipBreadSlicerView.h"

#include "config/SoundManager.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/RunningAction.h"
#include "gameplay/chips/ChipClips.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipBreadSlicerView);
COMPONENT_FIELDS(ChipCandySlicerView);

static const bool KNOWN[] = {
    ChipsFactory::Know<ChipBreadSlicerView>({ChipType::BREADSLICER}),
    ChipsFactory::Know<ChipCandySlicerView>({ChipType::CANDY_SLICER}),
};

void ChipBreadSlicerView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                               int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    _direction = static_cast<BreadSlicerDirection>(
        Bounded("direction", state, 0, static_cast<int>(BreadSlicerDirection::LEFT)));
    _length = _covered = Bounded("length", param, 1, GamePlayConst::MAX_HEIGHT);
    Look().Stretch(Step(), _length, 0);
}

Promise<> ChipBreadSlicerView::Collect(const CombinationPtr& combination) {
    if (IsDestroyed()) return Promise<>::Resolved();
    if (LockedForDestroying) return Promise<>::Rejected();
    if (_covered == 1) return Take(combination); // a slicer to which the level gives no loaf
    // At length 1 the whole loaf has been hit and `Cut` only has to catch up, so there is nothing
    // left to hit. A combination that has hit before is refused, too.
    if (_length == 1 || !_hits.IsNew(combination)) return Promise<>::Rejected();
    // With length 4 the loaf's last cell is at offset 3, which is also the new length.
    Grid()->OnCellCollect(Position() + Step() * --_length);
    if (!_isCutting) Cut();
    return Promise<>::Resolved();
}

Promise<> ChipBreadSlicerView::Cut() {
    const RunningAction action(Playfield(), "ChipBreadSlicerView.PlayDecreaseAnimation");
    _isCutting = true;
    if (SoundManager* sound = Sound()) PlaySoundStart(*sound);
    // `_length` is read again after each clip, so hits during the cutting extend this loop, and
    // one `Cut` at a time is enough. On a headless board nothing is awaited, and the loop ends at
    // once.
    while (_covered > _length) {
        if (!GamePlayConst::IsHeadless()) {
            Look().Hit();
            Look().Stretch(Step(), _covered - 1, ChipClips::Length(Type(), "cut"));
            co_await PlayClip("cut");
        }
        CellView* end = Grid()->GetCell(Position() + Step() * --_covered);
        end->ForgetChip();
        end->CheckEmpty();
    }
    StopCutting();
    if (_length == 1) Take(nullptr);
}

void ChipBreadSlicerView::StopCutting() {
    SoundManager* sound = Sound();
    // The exchange stops the sound only once per start, although both the end of `Cut` and the
    // destruction of the chip come here.
    if (std::exchange(_isCutting, false) && sound) PlaySoundStop(*sound);
}

void ChipBreadSlicerView::OnChipDestroyed() {
    StopCutting();
    ChipBaseView::OnChipDestroyed();
}

void ChipBreadSlicerView::PlaySoundStart(SoundManager& sound) const {
    sound.PlaySoundBreadSlicerStart();
}
void ChipBreadSlicerView::PlaySoundStop(SoundManager& sound) const {
    sound.PlaySoundBreadSlicerStop();
}
void ChipCandySlicerView::PlaySoundStart(SoundManager& sound) const {
    sound.PlaySoundCandySlicerStart();
}
void ChipCandySlicerView::PlaySoundStop(SoundManager& sound) const {
    sound.PlaySoundCandySlicerStop();
}
