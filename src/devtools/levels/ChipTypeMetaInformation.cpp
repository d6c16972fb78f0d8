#include "devtools/levels/ChipTypeMetaInformation.h"

#include "devtools/levels/CheckedSection.h"
#include "engine/data/EnumText.h"
#include "gameplay/chips/PackedState.h"

#include <algorithm>

namespace {
using enum ChipType;
using Meta = ChipTypeMetaInformation;
using Section = const CheckedSection&;

constexpr int CatsInBox = 3;

/// New chips of this colour keep coming.
bool IsSupplied(Section section, ChipType color) {
    const Meta* meta = Meta::GetMeta(color);
    return section.Falls(color) || (meta && section.Level.HasChip(meta->Generators, section.Index));
}

void CheckRice(Section section, ChipType, int, int) {
    const bool hasBear = section.Has(RICE_BEAR), hasCooker = section.Has(RICE_GENERATOR);
    if (hasBear && hasCooker)
        return section.Complain("Нельзя одновременно исползовать Рисового мишку и Рисоварку");
    if (section.Has(HIDDEN_OBJECT)) return;
    const auto goal = section.Goal(RICE);
    if (!goal) return section.Complain("Рис должен быть в целях");
    if (hasBear && goal != section.Count(RICE))
        section.Complain("Кол-во риса в целях должно ыбть равно {}", section.Count(RICE));
    if (hasCooker && goal == 0)
        section.Complain("Кол-во риса в целях должно быть НЕ равно 0. Т.к. есть Рисоварка");
}

void CheckSoda(Section section, ChipType, int, int) {
    if (!section.Falls(GREEN) || !section.Falls(YELLOW) || !section.Falls(RED) || !section.Falls(BLUE))
        section.Errors.push_back(Format("[{}] Для соды не хватает всех цветов", section.Level.Id));
}

void CheckAvocado(Section section, ChipType, int, int) {
    if (section.Has(GREEN) || section.Falls(GREEN))
        section.Complain("Уровень с авокадо и есть зеленая фишка");
}

void CheckToaster(Section section, ChipType, int, int) {
    if (section.Goal(TOASTER) == 0) section.Complain("Тостер в целях = 0");
}

void CheckBlinds(Section section, ChipType blinds, int, int) {
    constexpr const char* missing[] = {"синей фишки", "зеленой фишки", "красной фишки", "желтой фишки",
                                       "розовой фишки или генератора розовых"};
    const int place = static_cast<int>(blinds) - static_cast<int>(BLINDS_BLUE);
    const auto color = static_cast<ChipType>(static_cast<int>(BLUE) + place);
    if (!section.Has(color) && !IsSupplied(section, color))
        section.Complain("Нет {} для штор", missing[place]);
}

void CheckJars(Section section, ChipType, int state, int) {
    for (int jar = 0; jar < 4; ++jar)
        if (const auto color = static_cast<ChipType>(PackedState::Byte(state, jar));
            color != UNDEFINED && !IsSupplied(section, color))
            section.Complain("Ящик с вареньем содержит цвет {}, которого нет на поле",
                             Meta::GetChipName(color));
}

void CheckPinkGenerator(Section section, ChipType, int, int) {
    if (section.Falls(PINK)) section.Complain("Розовая выпадает, там где есть генератор");
    if (section.Goal(PINK).value_or(0) == 0) section.Complain("Для генератора розовых нет розовых в целях");
}

void CheckCatBox(Section section, ChipType, int, int) {
    if (!section.Goal(CAT)) section.Complain("Есть ящик с котами, в целях должны быть коты");
}

void CheckBatteries(Section section, ChipType, int, int) {
    const int needed = section.Level.ChipsParamsCount(
        MIXER, section.Index, [](int param) { return PackedState::Bits(param, 0, 7); });
    if (const int present = section.Count(MIXER_BATTERY); present != needed)
        section.Complain(
            "Не совпадает количество батареек для миксеров и необходимых. Необходимо: {}, на поле: {}.",
            needed, present);
}

void CheckCake(Section section, ChipType, int, int param) {
    if (const auto color = static_cast<ChipType>(param); color != UNDEFINED && !IsSupplied(section, color))
        section.Complain("Торт содержит цвет {}, которого нет на поле", Meta::GetChipName(color));
}

Meta Free(ChipType type, const char* name = nullptr) {
    return {.Type = type, .Name = name, .NeedBeInGoals = false};
}

Meta Big(ChipType type, const char* name, int destroyCount = 1, decltype(Meta::Checker) checker = nullptr) {
    return {.Type = type,
            .Name = name,
            .Width = 2,
            .Height = 2,
            .DestroyCount = destroyCount,
            .Checker = checker};
}

Meta Serving(ChipType goal, ChipType type, const char* name) {
    return {.Type = type, .Name = name, .NeedChipTypeInGoals = goal};
}

Meta Blinds(ChipType type, const char* name) {
    return {.Type = type, .Name = name, .NeedBeInGoals = false, .Checker = CheckBlinds};
}
} // namespace

const std::vector<Meta>& Meta::ALL() {
    static const std::vector<Meta> all{
        Free(UNDEFINED),
        Free(BLUE, "Синяя"),
        Free(GREEN, "Зеленая"),
        Free(RED, "Красная"),
        Free(YELLOW, "Желтая"),
        {.Type = PINK, .Name = "Розовая", .NeedBeInGoals = false, .Generators = {PINK_GENERATOR}},
        Free(HORIZONTAL_BOMB, "Бомба горизонтальная"),
        Free(VERTICAL_BOMB, "Бомба вертикальная"),
        Free(PROPELLER, "Бомба Пропеллер"),
        Free(TNT, "Бомба TNT"),
        Free(LIGHTBALL, "Бомба цветная"),
        Free(PROPELLER_WITH_TNT, "Пропеллер + ТНТ"),
        Free(PROPELLER_WITH_HORIZONTAL_BOMB, "Пропеллер + Горизонтальная"),
        Free(PROPELLER_WITH_VERTICAL_BOMB, "Пропеллер + Вертикальная"),
        Free(DOUBLE_LIGHT, "Двойная цветная бомба"),
        {COOKIE, "Печенье"},
        {.Type = RICE, .Name = "Рис", .Generators = {RICE_GENERATOR, RICE_BEAR}, .Checker = CheckRice},
        {.Type = TOASTER, .Name = "Тостер", .IsRemovable = false, .Checker = CheckToaster},
        {EGG, "Яйцо"},
        {MILK, "Молоко"},
        {ICE, "Лёд"},
        Big(DISHWASHER, "Посудомойка", 10),
        {BREADSLICER, "Хлеборезка"},
        Big(SHELF_WITH_JAM, "Шкаф с джемом", 4, CheckJars),
        {.Type = CAT,
         .Name = "Кот",
         .NeedCountInGoalFunc = [](Section section) { return CatsInBox * section.Count(CAT_BOX); }},
        Big(OVEN, "Печка"),
        {MUFFIN_MONSTER, "Маффин с глазами"},
        {.Type = AVOCADO, .Name = "Авокадо", .Checker = CheckAvocado},
        {.Type = RICE_BEAR,
         .Name = "Рисовый мишка",
         .Width = 2,
         .Height = 2,
         .NeedBeInGoals = false,
         .NeedChipTypeInGoals = RICE,
         .GeneratingChips = {RICE}},
        {.Type = PASTRY, .Name = "Тесто", .Generators = {PASTRY_GENERATOR}},
        {.Type = PINK_GENERATOR,
         .Name = "Генератор розовых",
         .IsRemovable = false,
         .NeedBeInGoals = false,
         .NeedChipTypeInGoals = PINK,
         .Checker = CheckPinkGenerator},
        Free(MONEY, "Монета"),
        {.Type = HIDDEN_OBJECT, .Name = "Спрятанный объект", .NeedToCheckInGoals = false},
        {.Type = CASHBOX, .Name = "Касса", .Width = 2, .Height = 2, .NeedBeInGoals = false},
        {.Type = COOKIE_COLORED,
         .Name = "Печенье цветное",
         .ChipTypesThatCollectThis = {COOKIE_RED, COOKIE_BLUE, COOKIE_GREEN, COOKIE_PINK, COOKIE_YELLOW}},
        Serving(COOKIE_COLORED, COOKIE_BLUE, "Печенье синее"),
        Serving(COOKIE_COLORED, COOKIE_GREEN, "Печенье зеленое"),
        Serving(COOKIE_COLORED, COOKIE_RED, "Печенье красное"),
        Serving(COOKIE_COLORED, COOKIE_YELLOW, "Печенье желтое"),
        Serving(COOKIE_COLORED, COOKIE_PINK, "Печенье розовое"),
        Blinds(BLINDS_BLUE, "Шторки синие"),
        Blinds(BLINDS_GREEN, "Шторки зеленые"),
        Blinds(BLINDS_RED, "Шторки красные"),
        Blinds(BLINDS_YELLOW, "Шторки желтые"),
        Blinds(BLINDS_PINK, "Шторки розовые"),
        {HAMSTER, "Хомяк"},
        Serving(ICE_CREAM, ICE_CREAM_BUCKET, "Ведро мороженого"),
        {.Type = ICE_CREAM, .Name = "Мороженое", .Generators = {ICE_CREAM_BUCKET}},
        Big(SODA, "Автомат соды", 8, CheckSoda),
        {.Type = MACARON, .Name = "Макарун", .Width = 3, .Height = 3, .DestroyCount = 9},
        Free(PLATE_SHELF, "Полка для тарелки"),
        {PLATE, "Тарелка на полке"},
        {.Type = RICE_GENERATOR,
         .Name = "Генератор риса",
         .IsRemovable = false,
         .NeedBeInGoals = false,
         .NeedChipTypeInGoals = RICE},
        Big(FRIDGE, "Холодильник", 6),
        {BURGER, "Бургер"},
        {CANDY_SLICER, "Леденцерезка"},
        Big(CAT_BOX, "Ящик с котами", 1, CheckCatBox),
        Serving(PASTRY, PASTRY_GENERATOR, "Генератор соуса"),
        {WAFFLE, "Вафля"},
        Big(CHOCOLATE_BEAR, "Шоколадный мишка"),
        {NUT, "Орех"},
        {HONEY_BOTTOM, "Мёд низ"},
        Free(HONEY_TOP, "Мёд верх"),
        Free(SUSHI_CONVEYOR, "Конвеер для суши"),
        {SUSHI, "Суши на конвеере"},
        {.Type = MIXER_BATTERY,
         .Name = "Батарейка для миксера",
         .NeedBeInGoals = false,
         .NeedChipTypeInGoals = MIXER,
         .Checker = CheckBatteries},
        {.Type = MIXER, .Name = "Миксер", .Width = 2, .Height = 3},
        Big(CAKE_COLORED, "Торт", 1, CheckCake),
        Free(PASTA_WALL, "Скатерть (прокрутка)"),
        Free(SCROLL_BORDER),
        Free(BOMB_FRAGMENT),
        Free(NO_CHIP),
    };
    return all;
}

const Meta* Meta::GetMeta(ChipType type) {
    const auto found = std::ranges::lower_bound(ALL(), type, {}, &Meta::Type);
    return found != ALL().end() && found->Type == type ? &*found : nullptr;
}

std::string Meta::GetChipName(ChipType type) {
    const Meta* meta = GetMeta(type);
    return meta && meta->Name ? meta->Name : EnumText(type);
}

std::optional<int> Meta::GetNeedCountInGoal(const CheckedSection& section) const {
    if (!NeedToCheckInGoals) return {};
    const auto collectors =
        ChipTypesThatCollectThis.empty() ? std::span(&Type, 1) : std::span(ChipTypesThatCollectThis);
    int count = NeedCountInGoalFunc ? NeedCountInGoalFunc(section) : 0;
    for (const ChipType type : collectors) {
        const Meta* collector = GetMeta(type);
        if (!collector || !collector->IsRemovable || IsSupplied(section, type)) return {};
        count += section.Count(type) * DestroyCount;
    }
    return count;
}
