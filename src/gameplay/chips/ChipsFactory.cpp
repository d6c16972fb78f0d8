/*
 * Makes chips from level data and keeps lists of the live ones. Chip classes enter themselves in a
 * table by kind; `Create` looks up the class there, builds the object inside the grid's container
 * and starts the chip. `OnCreateChip` and `OnDestroyChip` keep one list per section and kind,
 * raise an event with the new count, and feed the counting queries. The class table and the lists
 * share the index that `IndexOf` computes.
 */
#include "gameplay/chips/ChipsFactory.h"

#include "config/levels/LevelChipGroup.h"
#include "config/levels/LevelData.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/LevelFault.h"
#include "gameplay/level/PlayfieldView.h"

COMPONENT_FIELDS(ChipsFactory);

// --- Known kinds ---

std::size_t ChipsFactory::IndexOf(ChipType type) {
    constexpr int firstMarker = static_cast<int>(ChipType::SCROLL_BORDER);
    const int number = static_cast<int>(type);
    // Ordinary kinds keep their number as index. The markers, from SCROLL_BORDER to NO_CHIP, are
    // moved down to follow them without a gap: the first gets `MarkersAt`, the next `MarkersAt` +
    // 1. Any other number falls to index 0 and shares whatever is entered there.
    if (number >= 0 && number < MarkersAt) return static_cast<std::size_t>(number);
    const bool isMarker = number >= firstMarker && number <= static_cast<int>(ChipType::NO_CHIP);
    return isMarker ? static_cast<std::size_t>(MarkersAt + number - firstMarker) : 0;
}

std::array<const ClassInfo*, ChipsFactory::KindCount>& ChipsFactory::Classes() {
    // Local to the function because `Know` is called by static initialisers in other source files,
    // whose order isn't fixed. This way the table exists at the first call, whichever file comes
    // first.
    static std::array<const ClassInfo*, KindCount> classes{};
    return classes;
}

bool ChipsFactory::Know(std::initializer_list<ChipType> types, const ClassInfo& chipClass) {
    // A later entry for the same index replaces the earlier one.
    for (const ChipType type : types) Classes()[IndexOf(type)] = &chipClass;
    return true;
}

bool ChipsFactory::Knows(ChipType type) {
    return Classes()[IndexOf(type)];
}

void ChipsFactory::Init(PlayfieldView* playfield) {
    _playfield = playfield;
    const LevelData& level = *playfield->Level();
    for (const ChipType color : ChipTypeUtils::ColorChips)
        if (level.HasFallingChip(color)) _canFallColorChips.push_back(color);
    for (const LevelChipGroup& group : level.Groups)
        for (const ChipType type : group.Chips)
            if (!ChipTypeUtils::CanComeIn(type))
                LogLevelFault(playfield->Place() + ", group " + std::to_string(group.Id) +
                              ": chips of kind " + std::to_string(static_cast<int>(type)) +
                              " can't come in and are left out");
}

// --- Making chips ---

ChipBaseView* ChipsFactory::Create(GridView* grid, ChipType type, int state, int param) {
    const ClassInfo* chipClass = Classes()[IndexOf(type)];
    // Callers get null for a kind that no class has entered.
    if (!chipClass) return nullptr;
    Object* container = grid->ChipsContainer()->Owner();
    const Object* original = GamePlayConst::IsHeadless() ? nullptr : _templates[IndexOf(type)].Get();
    Object* object = original ? Object::Copy(original, container) : Object::New("Chip", container);
    // A copied template may already carry the component. It is added only where it is absent, as
    // on a bare new object.
    auto* chip = static_cast<ChipBaseView*>(object->Get(*chipClass));
    if (!chip) chip = static_cast<ChipBaseView*>(object->Add(*chipClass));
    // Has to come before `Init`, since the `Init` of some chips already plays clips or paints
    // through their look.
    if (original) chip->FindLook();
    chip->Init(_playfield, grid, type, state, param);
    return chip;
}

ChipBaseView* ChipsFactory::CreateChip(GridView* grid, const CellData& cell) {
    return Create(grid, static_cast<ChipType>(cell.ItemId()), cell.ItemState(), cell.Param());
}
ChipBaseView* ChipsFactory::CreateBottomChip(GridView* grid, const CellData& cell) {
    return Create(grid, static_cast<ChipType>(cell.BottomItemId()), cell.BottomItemState());
}
ChipBaseView* ChipsFactory::CreateTopChip(GridView* grid, const CellData& cell) {
    return Create(grid, static_cast<ChipType>(cell.TopItemId()), cell.TopItemState());
}
ChipBaseView* ChipsFactory::CreateBottomHiddenChip(GridView* grid, const CellData& cell) {
    return Create(grid, static_cast<ChipType>(cell.BottomHiddenItemId()), cell.BottomHiddenItemState());
}

std::string ChipsFactory::Place() const {
    if (!_cell) return _playfield->Place();
    return _playfield->Place() + ", section " + std::to_string(_cell->Grid()->GridIndex()) + ", cell (" +
           std::to_string(_cell->X()) + ", " + std::to_string(_cell->Y()) + ")";
}

// --- Live chips ---

void ChipsFactory::OnCreateChip(ChipBaseView* chip) {
    const auto section = static_cast<std::size_t>(chip->Grid()->GridIndex());
    // Sections get their lists when their first chip appears. Growing the vector can move its
    // contents, so the reference to a list is taken only afterwards.
    if (section >= _allChips.size()) _allChips.resize(section + 1);
    ChipList& list = _allChips[section][IndexOf(chip->Type())];
    list.push_back(chip);
    OnChipCountChange.Raise(chip->Grid()->GridIndex(), chip->Type(), static_cast<int>(list.size()));
}

void ChipsFactory::OnDestroyChip(ChipBaseView* chip) {
    if (!chip->Grid()) return;
    const int section = chip->Grid()->GridIndex();
    int count = 0;
    if (section < static_cast<int>(_allChips.size())) {
        // The list is found by the chip's present section and kind. Both must be the same as in
        // `OnCreateChip`, or the pointer stays behind in its old list.
        ChipList& list = _allChips[static_cast<std::size_t>(section)][IndexOf(chip->Type())];
        std::erase(list, chip);
        count = static_cast<int>(list.size());
    }
    // Raised even if the section has no lists yet; the count is then 0.
    OnChipCountChange.Raise(section, chip->Type(), count);
}

const ChipsFactory::ChipList& ChipsFactory::GetAllChipsByType(int gridIndex, ChipType type) const {
    // The function returns a reference, so the empty list has to outlive the call.
    static const ChipList none;
    if (gridIndex < 0 || gridIndex >= static_cast<int>(_allChips.size())) return none;
    return _allChips[static_cast<std::size_t>(gridIndex)][IndexOf(type)];
}

int ChipsFactory::GetChipsCount(ChipType type) const {
    int count = 0;
    for (const auto& section : _allChips) count += static_cast<int>(section[IndexOf(type)].size());
    return count;
}

int ChipsFactory::GetChipsCount(int gridIndex, ChipType type) const {
    return static_cast<int>(GetAllChipsByType(gridIndex, type).size());
}

ChipType ChipsFactory::GetMinimumColorChipType(int gridIndex, ChipType chip) const {
    ChipType rarest = chip;
    for (const ChipType color : _canFallColorChips)
        if (GetChipsCount(gridIndex, color) < GetChipsCount(gridIndex, rarest)) rarest = color;
    return rarest;
}
