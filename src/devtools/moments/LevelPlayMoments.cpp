/*
 * Registers moments that show a level being played: the HUD, lessons, boosters, panels and the
 * end. Many of them build a board with PlainLevel, start it through LevelMoment and then act on
 * Game::PlayField, either at once or through Soon, when the board has slid in. Boosters have two
 * routes: Use applies one to cells directly, while Aim selects it through its button in the panel.
 * The moments for windows and panels need no board, so they only put a player at a level.
 */
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/ChipType.h"
#include "devtools/moments/LevelMoment.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Moment.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/board/CellView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/level/HUDLoadingScreen.h"
#include "ui/hud/level/HUDSidePanel.h"
#include "ui/hud/level/InGameHUD.h"
#include "ui/hud/level/IngameContextPanel.h"
#include "ui/windows/level/boosts/BoostsPanel.h"
#include "ui/windows/level/boosts/BuyBoostWindow.h"
#include "ui/windows/level/boosts/GameBoostButton.h"
#include "ui/windows/level/boosts/GameBoostsPanel.h"
#include "ui/windows/level/boosts/LevelBoostButton.h"
#include "ui/windows/level/boosts/UnlockBoostWindow.h"
#include "ui/windows/level/panels/RewardFactorHintView.h"
#include "ui/windows/level/panels/SimpleMouseDownHint.h"

// Moments that show a level from its loading screen to its end, such as one with a booster:
//     ./play --shot knife.png --at 0.9 --frames 8 --every 0.1 Level/Boost/Knife

namespace {
constexpr int PlayerLevel = 30;

// Reads Game::Static, so a call to PlainLevel or PlayerMoment::AtLevel must have come before.
Item* ItemOf(const char* code) {
    return Game::Static->Items->Get(code);
}

/// A level without a lesson, whose board is full of colour chips.
Keep<LevelData> PlainLevel() {
    // Starts the game here, so LevelMoment::Of finds Game::Static set and doesn't start it a
    // second time.
    PlayerMoment::AtLevel(PlayerLevel);
    auto level = Make<LevelData>();
    level->Width = level->Height = 9;
    level->Move = 18;
    // All 81 entries share one CellData. The next line therefore puts a new cell at the end of
    // each column, because a change to the shared one would show in the whole board.
    level->GridRaw.assign(9, LevelGridSmart::Column(9, std::make_shared<CellData>()));
    for (auto& column : level->GridRaw) column.back() = std::make_shared<CellData>(CellData{0, 0, 1});
    // Must come after the last change to GridRaw, from which it builds the grid.
    level->ParseRawGrid();
    LevelChipGroup& colors = level->Groups.emplace_back();
    colors.Chips = {ChipType::BLUE, ChipType::GREEN, ChipType::RED, ChipType::YELLOW, ChipType::PINK};
    colors.Probability = 100;
    colors.SetCanFall(true);
    level->Goals = {{static_cast<int>(ChipType::RED), 24}, {static_cast<int>(ChipType::YELLOW), 30}};
    return level;
}

// Waits 0.6 seconds, the time the board needs to slid in, and ties the call to the current
// playfield. A level must have been started before.
void Soon(Callback<> action) {
    DelayedCall::Tied(Game::PlayField, LevelMoment::StartSeconds, action);
}

// Collects whatever each goal still lacks, which is 24 red and 30 yellow chips on an untouched
// PlainLevel. OnMove comes after the loop, when no goal has anything left.
void ReachGoals() {
    for (const auto& goal : Game::PlayField->Stats()->Goals())
        Game::PlayField->CountCollected(goal->ChipType, goal->CountLeft());
    Game::PlayField->OnMove(false);
}

// Looks up the cells right after the start, but uses the booster on them only when the board is in
// place. The list may be empty for a booster that needs no cell.
void Use(const char* code, std::vector<Vector2Int> places) {
    PlayfieldView& board = LevelMoment::Of(PlainLevel());
    std::vector<Ref<CellView>> cells;
    for (const Vector2Int place : places) cells.emplace_back(board.Grid()->GetCell(place));
    // Use has returned by the time this runs, so the cells are captured by value. The code is
    // captured as a bare pointer and must outlive the call, as a constant does.
    Soon({&board, [&board, code, cells] { board.BoostUse(ItemOf(code), 1, cells); }});
}

// Stops at the selection: it picks no cell, so the booster stays unused.
void Aim(const char* code) {
    PlayfieldView& board = LevelMoment::Of(PlainLevel());
    GameBoostsPanel* panel = InGameHUD::Current()->BottomPanel->BoostsPanel;
    // Compares items by address, so the projection turns each button's Boost into a plain pointer.
    // The result is dereferenced at once, which means that the panel must have a button for this
    // code.
    GameBoostButton* button = *std::ranges::find(panel->BoostButtons(), ItemOf(code),
                                                 [](const auto& each) { return &*each->Boost; });
    button->IsFreeForTutor = true;
    Soon({&board, [=] { panel->BoostSelected(button->Boost, button); }});
}

// Replaces the two goals of PlainLevel with a single one for MONEY, which keeps its default count.
Keep<LevelData> BonusLevel() {
    const auto level = PlainLevel();
    level->Goals = {{static_cast<int>(ChipType::MONEY)}};
    return level;
}

// --- The bars around the board ---

const Moment play("Level/Hud", [] { LevelMoment::Of(PlainLevel()); });
const Moment lastMoves("Level/Hud/LastMoves", [] {
    const auto level = PlainLevel();
    // Together with the red and yellow goals of PlainLevel this makes four, two of them with
    // counts of three digits.
    for (const ChipType kind : {ChipType::BLUE, ChipType::PINK})
        level->Goals.push_back({static_cast<int>(kind), 120});
    // Collects 24 red chips, the whole red goal of PlainLevel, so one goal shows as reached while
    // three are open. If that goal changes, this number must follow.
    LevelMoment::Of(level, {.moves = 2}).CountCollected(ChipType::RED, 24);
});
const Moment noMoves("Level/Hud/NoMoves", [] { LevelMoment::Of(PlainLevel(), {.moves = 0}); });
const Moment clockLevel("Level/Hud/Time", [] {
    const auto level = PlainLevel();
    level->TimeLevel = true;
    LevelMoment::Of(level, {.moves = 5});
});
const Moment settings("Level/Hud/Settings", [] {
    LevelMoment::Of(PlainLevel());
    InGameHUD::Current()->Owner()->FirstBelow<IngameContextPanel>()->Show();
});
// Shows the loading screen alone, without starting a level behind it.
const Moment curtain("Level/Loading", [] {
    PlayerMoment::AtLevel(PlayerLevel);
    Game::HUD->Content->LoadingScreen->ShowAll();
});

// --- Lessons ---

const Moment lessonMove("Windows/LevelTutorScreen", [] { LevelMoment::Packaged(1); });
// Lessons go through Packaged because it keeps the number of the level. Of would set the number to
// 0, and the lesson would be gone.
const Moment lessonPanel("Windows/LevelTutorScreen/Panel", [] { LevelMoment::Packaged(2); });
const Moment lessonBoost("Windows/LevelTutorScreen/Booster", [] { LevelMoment::Packaged(7); });
const Moment lessonShaker("Windows/LevelTutorScreen/Shaker", [] { LevelMoment::Packaged(19); });
const Moment lessonCloth("Windows/LevelTutorScreen/Cloth", [] { LevelMoment::Packaged(9); });

// --- Boosters ---

const Moment aim("Windows/BoostUseScreen", [] { Aim(Item::BOOST_ROW_REMOVE); });
const Moment aimShaker("Windows/BoostUseScreen/Shaker", [] { Aim(Item::BOOST_SHAKER); });
// The number of cells depends on the booster: one for the spoon, the knife and the fork, two for
// the mitts and none for the shaker.
const Moment spoon("Level/Boost/Spoon", [] { Use(Item::BOOST_CHIP_REMOVE, {{3, 3}}); });
const Moment knife("Level/Boost/Knife", [] { Use(Item::BOOST_ROW_REMOVE, {{3, 4}}); });
const Moment forkBoost("Level/Boost/Fork", [] { Use(Item::BOOST_COLUMN_REMOVE, {{4, 4}}); });
const Moment mitts("Level/Boost/Mitts", [] { Use(Item::BOOST_GLOVE, {{1, 2}, {7, 6}}); });
const Moment shaker("Level/Boost/Shaker", [] { Use(Item::BOOST_SHAKER, {}); });
const Moment hamster("Level/HamsterComesHome", [] {
    PlayerMoment::AtLevel(PlayerLevel);
    // The sign 'h' is defined below as a hamster cell. The goal asks for two hamsters and the rows
    // hold one, so the goal stays open after the first.
    const BoardText text{.rows = {"BGRYP", "RYhBG", "PB*RY"},
                         .incoming = {"YPBGR", "BGRYP", "GRYPB"},
                         .goals = {{static_cast<int>(ChipType::HAMSTER), 2}},
                         .signs = {{'h', BoardText::Cell(ChipType::HAMSTER)}}};
    PlayfieldView& board = LevelMoment::Of(text.MakeLevel(), {.isTest = true});
    // Taps in the third column, which holds R, h and * in the order of the rows.
    DelayedCall::Tied(&board, LevelMoment::StartSeconds,
                      [&board] { board.PlayerTap(board.Grid()->GetCell({2, 0})); });
});
const Moment streak("Level/StartBombs", [] {
    // Must stay ahead of the start options, whose ItemOf calls need the loaded game.
    const auto level = PlainLevel();
    LevelMoment::Of(level, {.isTest = true,
                            .boosts = {ItemOf(Item::BOMB_LIGHTBALL)},
                            .mouseBonus = {ItemOf(Item::BOMB_LINEBOMB), ItemOf(Item::BOMB_TNT),
                                           ItemOf(Item::BOMB_PROPELLER)}});
});

const Moment buy("Windows/BuyBoostWindow", [] {
    PlayerMoment::AtLevel(PlayerLevel);
    BuyBoostWindow::Of(ItemOf(Item::BOMB_TNT));
});
const Moment unlock("Windows/UnlockBoostWindow", [] {
    PlayerMoment::AtLevel(PlayerLevel);
    UnlockBoostWindow::Of(ItemOf(Item::BOOST_GLOVE));
});
const Moment parts("Gallery/LevelPanels", [] {
    PlayerMoment::AtLevel(12);
    // Puts a part straight on the top layer of the HUD, so the panels can be shown without a
    // level.
    const auto put = [](const char* path, Vector2 place) {
        Object* part = Template(path).Make(Game::HUD->HudTopLayer());
        part->SetAnchoredPosition(place);
        return part;
    };
    auto* boosts = put("Kit/BoostsPanel", {0, 380})->Get<BoostsPanel>();
    // Init comes before the buttons are used, and the panel must then have at least one.
    boosts->Init();
    boosts->BoosterButtons().front()->SetSelected(true);

    auto* text = put("Kit/HoldTextHint", {-190, 0})->Get<HoldTextHint>();
    // No other object is there to attach the hint to, so it gets its own. The next two parts do
    // the same.
    text->Show(text->Owner());
    text->SetText(ItemOf(Item::BOMB_TNT)->Description());
    auto* items = put("Kit/MoreItemsHint", {160, -80})->Get<MoreItemsHint>();
    items->Show(items->Owner());
    items->SetItems({{1, 250}, {10, 1}, {11, 2}, {20, 3}, {21, 1}});
    auto* factor = put("Kit/RewardFactorHint", {-280, -300})->Get<RewardFactorHintView>();
    factor->Init(std::vector(5, Picture::Load("icons/wheel_token")), factor->Owner(), 3);
});

// --- The end of a level ---

const Moment finale("Level/Finale", [] {
    // Gives 30 moves in place of the level's own 18, so plenty are left when the goals are
    // reached.
    LevelMoment::Of(PlainLevel(), {.moves = 30});
    Soon([] { ReachGoals(); });
});
const Moment bonusStart("Level/Bonus/Countdown", [] { LevelMoment::Of(BonusLevel()); });
const Moment bonusEnd("Level/Bonus/Finale", [] {
    // Waits 3.2 seconds, longer than the 0.6 of Soon, and then reports a move although none are
    // left.
    LevelMoment::Of(BonusLevel(), {.moves = 0}).Wait(3.2f).Then([] { Game::PlayField->OnMove(false); });
});
} // namespace
