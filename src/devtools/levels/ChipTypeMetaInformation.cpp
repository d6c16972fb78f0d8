/*
 * Builds the table of chip properties that the checks of level design look up, and holds the rules
 * for single kinds. `ALL` fills the table from ChipKind on first use, and `WithRules` then sets
 * exceptions, links between kinds and the `Checker` functions. A checker gets a section and adds
 * its complaints there. `GetMeta` finds an entry by binary search, so the table must stay sorted
 * by type. `GetNeedCountInGoal` works out the number for a goal, where the section fixes one.
 */
#include "devtools/levels/ChipTypeMetaInformation.h"

#include "core/ChipKinds.h"
#include "core/ChipType.h"
#include "devtools/levels/CheckedSection.h"
#include "engine/data/EnumText.h"
#include "gameplay/chips/PackedState.h"

#include <algorithm>

namespace {
using enum ChipType;
using Meta = ChipTypeMetaInformation;
using Section = const CheckedSection&;

constexpr int CatsInBox = 3;

/// True if new chips of this kind fall in, or if the section has one of the kind's `Generators`.
bool IsSupplied(Section section, ChipType color) {
    // A kind without an entry has no known generators, so only falling chips can supply it.
    const Meta* meta = Meta::GetMeta(color);
    return section.Falls(color) || (meta && section.Level.HasChip(meta->Generators, section.Index));
}

// Called for RICE. The goal's number is compared here for the bear, because `GetNeedCountInGoal`
// gives nothing for rice as soon as the section has one of its generators.
void CheckRice(Section section, ChipType, int, int) {
    const bool hasBear = section.Has(RICE_BEAR), hasCooker = section.Has(RICE_GENERATOR);
    if (hasBear && hasCooker)
        return section.Complain("Нельзя одновременно исползовать Рисового мишку и Рисоварку");
    // With hidden objects in the section, rice needs no goal, so the rules below don't apply.
    if (section.Has(HIDDEN_OBJECT)) return;
    const auto goal = section.Goal(RICE);
    if (!goal) return section.Complain("Рис должен быть в целях");
    if (hasBear && goal != section.Count(RICE))
        section.Complain("Кол-во риса в целях должно ыбть равно {}", section.Count(RICE));
    if (hasCooker && goal == 0)
        section.Complain("Кол-во риса в целях должно быть НЕ равно 0. Т.к. есть Рисоварка");
}

void CheckSoda(Section section, ChipType, int, int) {
    // The falling colors belong to the whole level, so this complaint names the level without a
    // section.
    if (!section.Falls(GREEN) || !section.Falls(YELLOW) || !section.Falls(RED) || !section.Falls(BLUE))
        section.Errors.push_back(Format("[{}] Для соды не хватает всех цветов", section.Level.Id));
}

void CheckAvocado(Section section, ChipType, int, int) {
    if (section.Has(GREEN) || section.Falls(GREEN))
        section.Complain("Уровень с авокадо и есть зеленая фишка");
}

void CheckToaster(Section section, ChipType, int, int) {
    // An empty optional isn't equal to 0, so a toaster without a goal passes here. Only a goal
    // that asks for 0 is reported.
    if (section.Goal(TOASTER) == 0) section.Complain("Тостер в целях = 0");
}

void CheckBlinds(Section section, ChipType blinds, int, int) {
    constexpr const char* missing[] = {"синей фишки", "зеленой фишки", "красной фишки", "желтой фишки",
                                       "розовой фишки или генератора розовых"};
    // Blinds, colors and the words in `missing` are matched by their distance from the first one.
    // BLINDS_RED is 2 after BLINDS_BLUE and so leads to RED and to missing[2]. All three must keep
    // the order blue, green, red, yellow, pink.
    const int place = static_cast<int>(blinds) - static_cast<int>(BLINDS_BLUE);
    const auto color = static_cast<ChipType>(static_cast<int>(BLUE) + place);
    // Chips that already lie in the section are enough for blinds, whereas jars and cakes need a
    // color that keeps coming.
    if (!section.Has(color) && !IsSupplied(section, color))
        section.Complain("Нет {} для штор", missing[place]);
}

void CheckJars(Section section, ChipType, int state, int) {
    // The state holds four jars, one color in each byte. UNDEFINED marks a jar without a color and
    // is skipped.
    for (int jar = 0; jar < 4; ++jar)
        if (const auto color = static_cast<ChipType>(PackedState::Byte(state, jar));
            color != UNDEFINED && !IsSupplied(section, color))
            section.Complain("Ящик с вареньем содержит цвет {}, которого нет на поле",
                             Meta::GetChipName(color));
}

void CheckPinkGenerator(Section section, ChipType, int, int) {
    if (section.Falls(PINK)) section.Complain("Розовая выпадает, там где есть генератор");
    // A missing goal and a goal of 0 are the same fault here, unlike for the toaster.
    if (section.Goal(PINK).value_or(0) == 0) section.Complain("Для генератора розовых нет розовых в целях");
}

void CheckCatBox(Section section, ChipType, int, int) {
    if (!section.Goal(CAT)) section.Complain("Есть ящик с котами, в целях должны быть коты");
}

void CheckBatteries(Section section, ChipType, int, int) {
    // Each mixer keeps the batteries it needs in a part of its param. The number on the board must
    // match exactly, so too many batteries are reported as well as too few.
    const int needed = section.Level.ChipsParamsCount(
        MIXER, section.Index, [](int param) { return PackedState::Bits(param, 0, 7); });
    if (const int present = section.Count(MIXER_BATTERY); present != needed)
        section.Complain(
            "Не совпадает количество батареек для миксеров и необходимых. Необходимо: {}, на поле: {}.",
            needed, present);
}

void CheckCake(Section section, ChipType, int, int param) {
    // The param is the color itself, not packed as for the jars.
    if (const auto color = static_cast<ChipType>(param); color != UNDEFINED && !IsSupplied(section, color))
        section.Complain("Торт содержит цвет {}, которого нет на поле", Meta::GetChipName(color));
}

/// Adds the rules that hold only for certain kinds of chips.
std::vector<Meta> WithRules(std::vector<Meta> all) {
    // Each kind named below must be in the table, as the result of the search isn't checked.
    // `GetMeta` can't be used here: it calls `ALL`, whose static table is still being built.
    const auto of = [&](ChipType type) -> Meta& { return *std::ranges::find(all, type, &Meta::Type); };
    const auto needsGoalOf = [&](ChipType goal, std::initializer_list<ChipType> types) {
        for (const ChipType type : types) of(type).NeedChipTypeInGoals = goal;
    };
    // These lines override what ChipKind says about goals, so they must run after the table is
    // filled.
    for (const ChipType type : {BLUE, GREEN, RED, YELLOW, PINK, MONEY, RICE_BEAR})
        of(type).NeedBeInGoals = false;
    // For these kinds `GetNeedCountInGoal` gives nothing, since counting the chips on the board
    // can't tell how much they add to a goal.
    for (const ChipType type : {TOASTER, PINK_GENERATOR, RICE_GENERATOR}) of(type).IsRemovable = false;
    needsGoalOf(RICE, {RICE_BEAR, RICE_GENERATOR});
    needsGoalOf(PINK, {PINK_GENERATOR});
    needsGoalOf(ICE_CREAM, {ICE_CREAM_BUCKET});
    needsGoalOf(PASTRY, {PASTRY_GENERATOR});
    needsGoalOf(MIXER, {MIXER_BATTERY});

    of(PINK).Generators = {PINK_GENERATOR};
    of(RICE).Generators = {RICE_GENERATOR, RICE_BEAR};
    of(PASTRY).Generators = {PASTRY_GENERATOR};
    of(ICE_CREAM).Generators = {ICE_CREAM_BUCKET};
    of(RICE_BEAR).GeneratingChips = {RICE};

    // The goal is set for COOKIE_COLORED, but the chips on the board are the five cookies of one
    // color. The loop below therefore sends each of them to that goal.
    of(COOKIE_COLORED).ChipTypesThatCollectThis = {COOKIE_RED, COOKIE_BLUE, COOKIE_GREEN, COOKIE_PINK,
                                                   COOKIE_YELLOW};
    for (const ChipType cookie : of(COOKIE_COLORED).ChipTypesThatCollectThis) {
        of(cookie).NeedBeInGoals = true;
        of(cookie).NeedChipTypeInGoals = COOKIE_COLORED;
    }
    of(HIDDEN_OBJECT).NeedToCheckInGoals = false;
    // Two boxes add 6 cats to the cats that stand openly in the section.
    of(CAT).NeedCountInGoalFunc = [](Section section) { return CatsInBox * section.Count(CAT_BOX); };

    for (const ChipType blinds : {BLINDS_BLUE, BLINDS_GREEN, BLINDS_RED, BLINDS_YELLOW, BLINDS_PINK})
        of(blinds).Checker = CheckBlinds;
    of(RICE).Checker = CheckRice;
    of(SODA).Checker = CheckSoda;
    of(AVOCADO).Checker = CheckAvocado;
    of(TOASTER).Checker = CheckToaster;
    of(SHELF_WITH_JAM).Checker = CheckJars;
    of(PINK_GENERATOR).Checker = CheckPinkGenerator;
    of(CAT_BOX).Checker = CheckCatBox;
    of(MIXER_BATTERY).Checker = CheckBatteries;
    of(CAKE_COLORED).Checker = CheckCake;
    return all;
}
} // namespace

const std::vector<Meta>& Meta::ALL() {
    static const std::vector<Meta> all = [] {
        std::vector<Meta> all;
        // Entries are added in the order of ChipKind::All, which must be ascending by type for
        // `GetMeta`. Sizes and goal units below 1 are raised to 1, so that no kind counts for
        // nothing.
        for (const ChipKind& kind : ChipKind::All())
            all.push_back({.Type = kind.type,
                           .Name = kind.makersName,
                           .Width = std::max(kind.width, 1),
                           .Height = std::max(kind.height, 1),
                           .DestroyCount = std::max(kind.goalUnits, 1),
                           .NeedBeInGoals = kind.IsGoal()});
        return WithRules(std::move(all));
    }();
    return all;
}

const Meta* Meta::GetMeta(ChipType type) {
    const auto found = std::ranges::lower_bound(ALL(), type, {}, &Meta::Type);
    // The lower bound may be the next higher kind, so the type is compared again.
    return found != ALL().end() && found->Type == type ? &*found : nullptr;
}

std::string Meta::GetChipName(ChipType type) {
    const Meta* meta = GetMeta(type);
    // An empty name falls back to the enum's text, as does a number without an entry, which a
    // level's packed states may contain.
    return meta && *meta->Name ? meta->Name : EnumText(type);
}

std::optional<int> Meta::GetNeedCountInGoal(const CheckedSection& section) const {
    if (!NeedToCheckInGoals) return {};
    // The collectors replace the kind itself: for COOKIE_COLORED only the five cookies are
    // counted, not COOKIE_COLORED chips. The span refers to members of this object and copies
    // nothing.
    const auto collectors =
        ChipTypesThatCollectThis.empty() ? std::span(&Type, 1) : std::span(ChipTypesThatCollectThis);
    int count = NeedCountInGoalFunc ? NeedCountInGoalFunc(section) : 0;
    for (const ChipType type : collectors) {
        const Meta* collector = GetMeta(type);
        // One collector that can't be removed, or that is supplied during play, makes the whole
        // number uncertain, so there is no partial sum.
        if (!collector || !collector->IsRemovable || IsSupplied(section, type)) return {};
        // Uses the goal kind's DestroyCount, not the collector's. Three chips that count 10 each
        // add 30.
        count += section.Count(type) * DestroyCount;
    }
    return count;
}
