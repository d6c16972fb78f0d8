/*
 * Holds LevelValidator to its exact messages, first on tiny levels built in memory and then on the
 * packaged ones. LevelOf lays out chips, goals and falling colours through BoardText, and Chip
 * fills a single cell; tables pair each such level with the errors it must give. The second
 * argument of Check asks for the win rates as well, so levels built without curves pass false
 * there. A further overload takes levels with their file names and reports its progress.
 */
#include "devtools/levels/LevelValidator.h"

#include "config/ConfigTest.h"
#include "config/levels/LevelsData.h"
#include "core/ChipType.h"
#include "devtools/levels/ChipTypeMetaInformation.h"
#include "engine/data/Files.h"
#include "gameplay/board/BoardText.h"

using enum ChipType;
using testing::ElementsAre;
using Errors = LevelValidator::Errors;

namespace {
/// Chips in a row, with a cell between them, under a free row.
Keep<LevelData> LevelOf(const std::vector<CellData>& chips,
                        const std::vector<std::pair<ChipType, int>>& goals,
                        const std::vector<ChipType>& falling = {BLUE, RED, YELLOW}) {
    // Nine cells a row and a chip on every second one, at x = 0, 2, 4, 6 and 8, leave room for
    // five chips.
    BoardText text{.rows = {".........", "........."}};
    for (int x = 0; const CellData& chip : chips) text.cells.push_back({{2 * x++, 0}, chip});
    for (const auto& [kind, count] : goals) text.goals.push_back({static_cast<int>(kind), count});
    const Keep<LevelData> level = text.MakeLevel();
    LevelChipGroup& group = level->Groups.emplace_back();
    group.Chips = falling;
    // An empty list makes a group that cannot fall, which is how the case of a level with no
    // falling group is built.
    group.SetCanFall(!falling.empty());
    return level;
}

CellData Chip(ChipType kind, int state = 0, int param = 0, CellData with = {}) {
    return BoardText::Cell(kind, state, param, std::move(with));
}
} // namespace

using LevelValidatorTest = ConfigTest;

TEST_F(LevelValidatorTest, KnowsEveryKind) {
    // Walks the names of the enum, so a kind added there without meta information fails here under
    // its own name.
    for (const auto& [number, name] : EnumNames<ChipType>::List())
        EXPECT_TRUE(ChipTypeMetaInformation::GetMeta(static_cast<ChipType>(number))) << name;
}

TEST_F(LevelValidatorTest, TellsWhatIsWrong) {
    // Given to Chip as the last argument, it shares the cell with the oven and lies under it.
    const CellData honey = Chip(HONEY_BOTTOM);
    // The whole list must match, so a case also proves that no other error is raised; an empty
    // list means the level passes. Neighbouring cases often differ in one thing only: one EGG on
    // the board with a goal of 2 is a wrong count, but passes as soon as EGG is among the falling
    // chips. Likewise one red and one blue cookie together meet a goal of 2 for COOKIE_COLORED.
    const std::pair<Keep<LevelData>, Errors> cases[] = {
        {LevelOf({}, {}, {}), {"[1] Нет группы, которая выпадает"}},
        {LevelOf({{19}}, {}), {"Нет меты для 19"}},
        {LevelOf({{0, 0, 1}}, {}), {"[1.0] Клетка-генератор в середине поля "}},
        {LevelOf({Chip(EGG), Chip(EGG)}, {}), {"[1.0] В целях должна быть Яйцо т.к. она есть на поле"}},
        {LevelOf({Chip(EGG)}, {{MONEY, 0}}), {}},
        {LevelOf({Chip(EGG)}, {{EGG, 2}}), {"[1.0] Неправильное кол-во в целях: Яйцо"}},
        {LevelOf({Chip(EGG)}, {{EGG, 2}}, {RED, EGG}), {}},
        {LevelOf({Chip(COOKIE_RED)}, {}),
         {"[1.0] В целях должна быть Печенье цветное для фишки Печенье красное"}},
        {LevelOf({Chip(COOKIE_RED), Chip(COOKIE_BLUE)}, {{COOKIE_COLORED, 2}}), {}},
        {LevelOf({Chip(SODA)}, {{SODA, 7}}),
         {"[1] Для соды не хватает всех цветов", "[1.0] Неправильное кол-во в целях: Автомат соды"}},
        {LevelOf({Chip(CAT_BOX), Chip(CAT)}, {{CAT_BOX, 1}, {CAT, 4}}), {}},
        {LevelOf({Chip(CAT_BOX)}, {{CAT_BOX, 1}}), {"[1.0] Есть ящик с котами, в целях должны быть коты"}},
        {LevelOf({Chip(OVEN, 5, 0, honey), Chip(OVEN, 5, 0, honey)}, {{OVEN, 2}, {HONEY_BOTTOM, 2}}),
         {"[1.0] Мёд находится под недопустимой фишкой"}},
        {LevelOf({Chip(OVEN), Chip(ICE)}, {{OVEN, 1}, {ICE, 1}}),
         {"[1.0] в уровне несколько фишек которые уничтожаются только бустами"}},
        {LevelOf({Chip(RICE), Chip(RICE_BEAR)}, {{RICE, 17}}),
         {"[1.0] Кол-во риса в целях должно ыбть равно 1"}},
        {LevelOf({Chip(RICE), Chip(RICE_GENERATOR)}, {{RICE, 0}}),
         {"[1.0] Кол-во риса в целях должно быть НЕ равно 0. Т.к. есть Рисоварка"}},
        {LevelOf({Chip(RICE), Chip(HIDDEN_OBJECT)}, {{HIDDEN_OBJECT, 5}}), {}},
        {LevelOf({Chip(AVOCADO), Chip(GREEN)}, {{AVOCADO, 1}}),
         {"[1.0] Уровень с авокадо и есть зеленая фишка"}},
        {LevelOf({Chip(TOASTER)}, {{TOASTER, 0}}), {"[1.0] Тостер в целях = 0"}},
        {LevelOf({Chip(BLINDS_GREEN), Chip(BLINDS_RED)}, {}), {"[1.0] Нет зеленой фишки для штор"}},
        {LevelOf({Chip(BLINDS_PINK), Chip(PINK_GENERATOR)}, {{PINK, 9}}), {}},
        {LevelOf({Chip(PINK_GENERATOR)}, {{PINK, 0}}, {PINK}),
         {"[1.0] Розовая выпадает, там где есть генератор",
          "[1.0] Для генератора розовых нет розовых в целях"}},
        {LevelOf({Chip(SHELF_WITH_JAM, 0x03020001)}, {{SHELF_WITH_JAM, 4}}),
         {"[1.0] Ящик с вареньем содержит цвет Зеленая, которого нет на поле"}},
        {LevelOf({Chip(CAKE_COLORED, 9, 5)}, {{CAKE_COLORED, 1}}),
         {"[1.0] Торт содержит цвет Розовая, которого нет на поле"}},
        {LevelOf({Chip(MIXER, 5, 2 | 1 << 7), Chip(MIXER_BATTERY)}, {{MIXER, 1}}),
         {"[1.0] Не совпадает количество батареек для миксеров и необходимых. Необходимо: 2, на поле: 1."}},
    };
    for (const auto& [level, errors] : cases) EXPECT_EQ(LevelValidator::Check(*level, false), errors);
}

TEST_F(LevelValidatorTest, DoubtsWinRates) {
    // Each pair is the number of games played and the share won. Two curves are too few, as the
    // three easings each need one. Of 120, 80 and 60 games only the 80 is named, the first that is
    // too low, and the fall from 0.55 to 0.5 beside it is not mentioned. With 90 games each the
    // counts pass, and the fall from 0.65 to 0.5 is told instead.
    const std::pair<std::vector<std::pair<int, float>>, Errors> cases[] = {
        {{}, {"[1] Винрейты не просчитаны!!!!"}},
        {{{90, 0.9f}, {90, 0.1f}}, {"[1] Винрейты не просчитаны для х3 упрощений"}},
        {{{120, 0.55f}, {80, 0.5f}, {60, 0.7f}}, {"[1] Кол-во игр при расчете винрейтов 80"}},
        {{{90, 0.2f}, {90, 0.65f}, {90, 0.5f}}, {"[1] Винрейты при упрощении ниже"}},
    };
    for (const auto& [curves, errors] : cases) {
        // Built anew for each case because the curves are added to it; the default falling colours
        // keep the error about a missing group out of the result.
        const auto level = LevelOf({}, {});
        for (const auto& [games, won] : curves)
            level->WinRates.Curves.push_back({.PlayCount = games, .WinRatesByMoves = {0, won, won}});
        EXPECT_EQ(LevelValidator::Check(*level, true), errors);
    }
}

TEST_F(LevelValidatorTest, FilesNameTheirLevels) {
    std::vector<float> progress;
    // The number in the message comes from the file name: 1234.json gives 1234, while level_a.json
    // has no number and stays at 1.
    const std::vector<LevelByFile> files{{LevelOf({}, {}, {}), "/levels/1234.json"},
                                         {LevelOf({}, {}, {}), "/levels/level_a.json"}};
    EXPECT_THAT(LevelValidator::Check(files, false, [&](float share) { progress.push_back(share); }).Get(),
                ElementsAre("[1234] Нет группы, которая выпадает", "[1] Нет группы, которая выпадает"));
    // Progress is told after each file as the share done: 1 of 2, then 2 of 2.
    EXPECT_THAT(progress, ElementsAre(0.5f, 1.f));
}

TEST_F(LevelValidatorTest, FindsNoFaultInThePackagedLevels) {
    LoadPackaged();
    // Ids count up from 1 and the first one without a level ends the loop, so the levels are
    // reached only as far as their ids run without a gap.
    for (int id = 1; const auto level = Game::Static->Levels->Get(id); ++id) {
        const bool hasCurves = !level->TimeLevel; // nobody chooses the seconds of a level
        EXPECT_EQ(LevelValidator::Check(*level, hasCurves), Errors{});
    }
}
