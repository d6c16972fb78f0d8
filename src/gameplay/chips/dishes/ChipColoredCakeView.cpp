/*
 * Turns the chips of one colour into the cake's colour when the cake is collected.
 * CollectAnimation settles both colours, copies the list of chips to change, plays the base
 * animation and hands the list to StartFlyColorParticles. That method sends a FlyBubble to each
 * chip that still qualifies and, when all have settled, asks for a search for matches. A chip is
 * locked for moving from the launch of its bubble until it has its new colour.
 */
#include "gameplay/chips/dishes/ChipColoredCakeView.h"

#include "config/SoundManager.h"
#include "config/levels/LevelChipGroup.h"
#include "config/levels/LevelData.h"
#include "core/Utils.h"
#include "gameplay/board/BoardFlight.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipCommonView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"

#include <algorithm>

COMPONENT_FIELDS(ChipColoredCakeView);

static const bool KNOWN = ChipsFactory::Know<ChipColoredCakeView>({ChipType::CAKE_COLORED});

namespace {
// In seconds. Like the two times below, it is multiplied by TIME_SCALE where it is used.
constexpr float BUBBLE_FLY_TIME = 1;
constexpr float ChangeColorSeconds = 0.2f; ///< from the landing of a bubble to the chip's new colour
constexpr float CollectSeconds = 0.2f;     ///< from the last chip's new colour to another search for matches
} // namespace

void ChipColoredCakeView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                               int param) {
    ChipWithStateView::Init(playfieldView, grid, type, state, param);
    _colorChangeTo = static_cast<ChipColor>(Bounded("colour", param, 0, ChipTypeUtils::MAX_COLOR_CHIP));
    Look().SetSkin(_colorChangeTo);
}

// Draws a colour for a cake that was set up without one. A colour that is already set stays.
void ChipColoredCakeView::SetColorsTo() {
    if (_colorChangeTo != ChipColor::UNDEFINED) return;
    std::vector<ChipType> colors;
    // Each colour on the board is listed once, however many chips it has.
    for (const ChipType color : ChipTypeUtils::ColorChips)
        if (Playfield()->Factory()->GetChipsCount(Grid()->GridIndex(), color)) colors.push_back(color);
    // Used only if the section has no colour chips. The first colour found ends the search, since
    // the list is no longer empty, so the draw below has just that one to choose from.
    for (const LevelChipGroup& group : Playfield()->Level()->Groups)
        for (const ChipType kind : group.Chips)
            if (colors.empty() && ChipTypeUtils::IsColor(kind)) colors.push_back(kind);
    _colorChangeTo = static_cast<ChipColor>(Utils::RandomElement(colors));
    Look().SetSkin(_colorChangeTo);
}

/// The colour whose chips the cake changes: the most frequent one that isn't the cake's own and has no goal
/// in the section. Blue if every other colour has a goal.
ChipType ChipColoredCakeView::ColorChangeFrom() const {
    const int section = Grid()->GridIndex();
    ChipType best = ChipType::BLUE;
    int most = 0;
    for (const ChipType color : ChipTypeUtils::ColorChips) {
        if (color == static_cast<ChipType>(_colorChangeTo) ||
            Playfield()->Stats()->GetGoalWithChip(color, section))
            continue;
        const int count = Playfield()->Factory()->GetChipsCount(section, color);
        // Equal counts pass, so the later colour wins a tie: counts of 4, 7 and 7 give the third
        // colour.
        if (count < most) continue;
        best = color;
        most = count;
    }
    return best;
}

Promise<> ChipColoredCakeView::CollectAnimation(const CombinationPtr&) {
    const RunningAction action(Playfield(), {"ChipColoredCakeView.StartFinalAnim_{0}", Id()});
    // Must come before ColorChangeFrom, which leaves out the cake's own colour.
    SetColorsTo();
    const auto& live = Playfield()->Factory()->GetAllChipsByType(Grid()->GridIndex(), ColorChangeFrom());
    // The factory's list can change during the animation below, so the chips are copied now. The
    // references show later which of them are gone.
    std::vector<Ref<ChipBaseView>> chips(live.begin(), live.end());
    if (SoundManager* sound = Sound()) sound->PlayCakeColoredRoseSound();
    co_await ChipWithStateView::CollectAnimation(nullptr);
    // The bubbles aren't awaited, so the cake's own collection ends without them.
    // StartFlyColorParticles holds a RunningAction of its own for that time.
    if (_colorChangeTo != ChipColor::UNDEFINED) StartFlyColorParticles(std::move(chips));
}

Promise<> ChipColoredCakeView::StartFlyColorParticles(std::vector<Ref<ChipBaseView>> chips) {
    const RunningAction action(Playfield(), "ChipColoredCakeView.WaitCollect");
    std::vector<Promise<>> bubbles;
    // The cake's animation has taken time, so each chip is checked again. Chips that are gone,
    // have no cell or lie under a top chip get no bubble.
    for (const auto& chip : chips)
        if (chip && !chip->IsDestroyed() && chip->Cell() && !chip->Cell()->ChipTop())
            bubbles.push_back(FlyBubble(chip));
    co_await AllSettled(bubbles);
    co_await Wait(CollectSeconds * GamePlayConst::TIME_SCALE());
    Playfield()->CombinationFinder()->CheckForCollectDelayed();
}

Promise<> ChipColoredCakeView::FlyBubble(Ref<ChipBaseView> chip) {
    // A falling chip is already locked, and its fall will unlock it. The bubble unlocks only a chip that it
    // has locked itself.
    const bool holds = !std::exchange(chip->LockedForMoving, true);
    {
        // The inner block ends the missile's life on landing, before the sound and the change of
        // colour.
        Missile bubble(*this, "Cream", Middle(), static_cast<ChipType>(_colorChangeTo));
        if (SoundManager* sound = Sound()) sound->PlayCakeColoredParticleSound();
        co_await bubble.FlyTo(Vector2(chip->Position()),
                              {{0, 8}, BUBBLE_FLY_TIME * GamePlayConst::TIME_SCALE(), Easing::InSine});
    }
    if (SoundManager* sound = Sound()) sound->PlayCakeColoredParticleLandSound();
    co_await Wait(ChangeColorSeconds * GamePlayConst::TIME_SCALE());
    // The chip may have been taken during the flight or the wait.
    if (!chip || chip->LockedForDestroying) co_return;
    As<ChipCommonView>(chip)->ChangeColor(_colorChangeTo);
    chip->OnDownAnimation();
    if (!holds) co_return;
    chip->LockedForMoving = false;
    // Makes up for a move that the lock may have held back.
    chip->MoveController()->CheckMove(false);
}
