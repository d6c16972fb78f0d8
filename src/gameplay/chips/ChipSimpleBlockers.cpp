/*
 * Enters the one-cell obstacle kinds in the chip factory and holds the code of those that differ
 * from their base class. The coloured cookies share one class, which turns the level's kind into a
 * colour when the chip starts and back into that kind when it is saved. The egg, the coin derived
 * from it and the muffin monster have no hit points here, so they replace only how their end is
 * shown.
 */
#include "gameplay/chips/ChipSimpleBlockers.h"

#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"

COMPONENT_FIELDS(ChipCookieView);
COMPONENT_FIELDS(ChipCookieColoredView);
COMPONENT_FIELDS(ChipAvocadoView);
COMPONENT_FIELDS(ChipIceView);
COMPONENT_FIELDS(ChipMilkView);
COMPONENT_FIELDS(ChipNutView);
COMPONENT_FIELDS(ChipEggView);
COMPONENT_FIELDS(ChipMoneyView);
COMPONENT_FIELDS(ChipMuffinMonsterView);

// The array is there for its initialiser: filling it calls `Know` for each class during static
// initialisation.
static const bool KNOWN[] = {
    ChipsFactory::Know<ChipCookieView>({ChipType::COOKIE}),
    ChipsFactory::Know<ChipCookieColoredView>({ChipType::COOKIE_BLUE, ChipType::COOKIE_GREEN,
                                               ChipType::COOKIE_RED, ChipType::COOKIE_YELLOW,
                                               ChipType::COOKIE_PINK}),
    ChipsFactory::Know<ChipAvocadoView>({ChipType::AVOCADO}),
    ChipsFactory::Know<ChipIceView>({ChipType::ICE}),
    ChipsFactory::Know<ChipMilkView>({ChipType::MILK}),
    ChipsFactory::Know<ChipNutView>({ChipType::NUT}),
    ChipsFactory::Know<ChipEggView>({ChipType::EGG}),
    ChipsFactory::Know<ChipMoneyView>({ChipType::MONEY}),
    ChipsFactory::Know<ChipMuffinMonsterView>({ChipType::MUFFIN_MONSTER}),
};

// --- Coloured cookie ---

void ChipCookieColoredView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                                 int param) {
    // The coloured kinds are numbered from COOKIE_COLORED by colour, so kind 42 gives 42 - 40 =
    // colour 2. `SavedType` reverses this, and renumbering either enum breaks both.
    _color = static_cast<ChipColor>(static_cast<int>(type) - static_cast<int>(ChipType::COOKIE_COLORED));
    ChipCookieView::Init(playfieldView, grid, ChipType::COOKIE_COLORED, state, param);
    Look().Paint(type);
    Rest(); // `Paint` has loaded another animation, which plays nothing yet
}

int ChipCookieColoredView::SavedType() const {
    return static_cast<int>(ChipType::COOKIE_COLORED) + static_cast<int>(_color);
}

// --- One hit is enough ---

Promise<> ChipEggView::CollectAnimation(const CombinationPtr& combination) {
    // Called before the headless check, so it also runs on such boards. Its promise is dropped;
    // the wait below decides when the animation is over.
    ChipBaseView::CollectAnimation(combination);
    if (GamePlayConst::IsHeadless()) return Promise<>::Resolved();
    Look().Play("collect", false);
    return DelayedCall::Wait(GamePlayConst::TIME_REMOVE_COMMON_CHIP(), this);
}

void ChipMuffinMonsterView::Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state,
                                 int param) {
    ChipBaseView::Init(playfieldView, grid, type, state, param);
    Look().Idle();
}

Promise<> ChipMuffinMonsterView::CollectAnimation(const CombinationPtr& combination) {
    ChipBaseView::CollectAnimation(combination);
    return PlayClip("collect");
}
