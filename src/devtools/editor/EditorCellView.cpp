/*
 * Paints a cell of the level and keeps the level's data and the view's data in step.
 * `ApplyCellData` decides whether a brush removes a layer, makes a hole, brings a cell back or
 * puts chips. `Put` first empties the layer in the cells that the new chip covers, then stores the
 * chip in this cell alone. Changes to numbers go through `Write`, which ends in `Store`, as does
 * making a hole. The section is redrawn once at the end, because a brush can also change other
 * cells.
 */
#include "devtools/editor/EditorCellView.h"

#include "config/levels/LevelGridSmart.h"
#include "devtools/editor/EditorPlayfieldView.h"
#include "engine/data/Template.h"
#include "engine/draw/WorldText.h"
#include "foundation/Format.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"

COMPONENT_FIELDS(EditorCellView);

const CellDataPtr EditorCellView::NULL_CELL = std::make_shared<CellData>(),
                  EditorCellView::REMOVE_CHIP = std::make_shared<CellData>(),
                  EditorCellView::REMOVE_TOP_CHIP = std::make_shared<CellData>(),
                  EditorCellView::REMOVE_BOTTOM_CHIP = std::make_shared<CellData>(),
                  EditorCellView::REMOVE_HIDDEN_OBJECT = std::make_shared<CellData>();

/// The positions of a layer's numbers in a cell's data, and the brush that removes the chip in this layer.
struct EditorCellView::Layer {
    ChipLayer layer;
    CellData::Place kind, state;
    const CellDataPtr& remover;
};

std::span<const EditorCellView::Layer> EditorCellView::Layers() {
    static const Layer layers[] = {
        {ChipLayer::COMMON, CellData::CHIP_ID, CellData::CHIP_STATE, REMOVE_CHIP},
        {ChipLayer::HIDDEN_BOTTOM, CellData::HIDDEN_CHIP_ID, CellData::HIDDEN_CHIP_STATE,
         REMOVE_HIDDEN_OBJECT},
        {ChipLayer::BOTTOM, CellData::BOTTOM_CHIP_ID, CellData::BOTTOM_CHIP_STATE, REMOVE_BOTTOM_CHIP},
        {ChipLayer::TOP, CellData::TOP_CHIP_ID, CellData::TOP_CHIP_STATE, REMOVE_TOP_CHIP}};
    return layers;
}

/// Adds the chip that belongs below a chip of the brush, such as the shelf below a plate. If this cell or a
/// neighbour has one already, the added chip gets the same state.
CellData EditorCellView::WithPairs(CellData brush) const {
    constexpr std::pair<ChipType, ChipType> pairs[] = {{ChipType::PLATE, ChipType::PLATE_SHELF},
                                                       {ChipType::SUSHI, ChipType::SUSHI_CONVEYOR},
                                                       {ChipType::HONEY_TOP, ChipType::HONEY_BOTTOM}};
    const auto cellAt = [this](int x, int y) { return Grid()->GridData().GetCell(X() + x, Y() + y); };
    // A chip below that the brush brings along is replaced. The cell's own data are searched
    // first, then left, right, and the rows before and after, and the first match wins: between a
    // shelf with state 2 on the left and one with state 3 on the right, a plate gets a shelf with
    // state 2. A hole has no data, so its data from before are used. Without a match, the brush's
    // own state stays.
    for (const auto& [chip, under] : pairs) {
        if (!brush.HasChipType(chip)) continue;
        brush.SetParam(CellData::BOTTOM_CHIP_ID, static_cast<int>(under));
        for (const CellDataPtr& known :
             {IsEmpty() ? _beforeHole : Data(), cellAt(-1, 0), cellAt(1, 0), cellAt(0, -1), cellAt(0, 1)}) {
            if (!known || known->BottomItemId() != static_cast<int>(under)) continue;
            brush.SetParam(CellData::BOTTOM_CHIP_STATE, known->BottomItemState());
            break;
        }
    }
    return brush;
}

bool EditorCellView::ApplyCellData(const CellDataPtr& data) {
    bool hasRoom = true;
    // Must come before the comparison of contents below. The removing brushes are equal to a plain
    // `CellData()`, so on a hole they would otherwise bring the cell back.
    if (const auto removed =
            std::ranges::find_if(Layers(), [&](const Layer& layer) { return layer.remover == data; });
        removed != Layers().end()) {
        Clear(*removed);
    } else if (!data || data == NULL_CELL) {
        MakeHole();
    } else if (*data == CellData() && IsEmpty()) {
        // Writing no changes still turns the hole into a cell, and `Write` restores whether it
        // made new chips. On a cell that exists, the plain brush goes to the last branch and sets
        // the fill type.
        Write({});
    } else {
        const CellData brush = WithPairs(*data);
        const bool hasChips =
            std::ranges::any_of(Layers(), [&](const Layer& layer) { return brush.GetParam(layer.kind); });
        // Only a brush without chips sets the fill type. Painting a chip leaves it as it is.
        if (!hasChips) Write({{CellData::FILL, brush.FillType()}});
        // A chip without room doesn't stop the others: the remaining layers are still painted, and
        // the result tells that something was left out.
        for (const Layer& layer : Layers())
            if (brush.GetParam(layer.kind) && !Put(layer, brush)) hasRoom = false;
    }
    // The cast requires that editor cells belong to an `EditorGridView`.
    static_cast<EditorGridView&>(*Grid()).RedrawSection();
    return hasRoom;
}

void EditorCellView::MakeHole() {
    // A second call would replace the remembered data with null, and the cell would forget its
    // fill type.
    if (IsEmpty()) return;
    _beforeHole = Data();
    // Clearing comes before the data are dropped, because a chip that covers this cell may be
    // stored in a neighbour. The remembered data keep their chips, since `Write` changes a copy.
    for (const Layer& layer : Layers()) Clear(layer);
    Store(nullptr);
}

/// Creates the chip for a moment, to ask it which cells it covers.
std::vector<CellView*> EditorCellView::CellsBelow(const Layer& layer, const CellData& brush) {
    const auto kind = static_cast<ChipType>(brush.GetParam(layer.kind));
    // For a kind that the factory can't create, there is no size to ask for, so it is taken to
    // cover this cell alone.
    if (!ChipsFactory::Knows(kind)) return {this};
    ChipBaseView* sample = Playfield()->Factory()->Create(
        Grid(), kind, brush.GetParam(layer.state), layer.layer == ChipLayer::COMMON ? brush.Param() : 0);
    const int room = sample->Width() * sample->Height();
    std::vector<CellView*> covered;
    sample->SetPosition(Position());
    sample->ForAllCellsInside([&](CellView& cell) { covered.push_back(&cell); });
    sample->SetDestroyed();
    // A chip must fit completely. If a chip of 2 by 2 finds only two cells at the board's edge, 2
    // is less than 4, and the empty list makes `Put` refuse it.
    if (std::ssize(covered) < room) covered.clear();
    return covered;
}

bool EditorCellView::Put(const Layer& layer, const CellData& brush) {
    const std::vector<CellView*> covered = CellsBelow(layer, brush);
    for (CellView* cell : covered) {
        static_cast<EditorCellView*>(cell)->Clear(layer);
        // Turns a covered hole into a cell. `Clear` skips holes, so it can't do this.
        static_cast<EditorCellView*>(cell)->Write({});
    }
    if (covered.empty()) return false;
    // Must follow the clearing, which would otherwise wipe out the new numbers.
    Write({{layer.kind, brush.GetParam(layer.kind)}, {layer.state, brush.GetParam(layer.state)}});
    if (layer.layer == ChipLayer::COMMON) Write({{CellData::PARAM, brush.Param()}});
    return true;
}

/// Removes the chip in this layer from the level's data. A chip that covers several cells is in the data of
/// only one of them.
void EditorCellView::Clear(const Layer& layer) {
    const ChipBaseView* chip = GetChip(layer.layer);
    // If no chip is shown in this layer, the numbers of this cell itself are cleared.
    auto* own = chip ? static_cast<EditorCellView*>(chip->Cell()) : this;
    // Writing to a hole would turn it into a cell.
    if (own->IsEmpty()) return;
    own->Write({{layer.kind, 0}, {layer.state, 0}});
    if (layer.layer == ChipLayer::COMMON) own->Write({{CellData::PARAM, 0}});
}

void EditorCellView::Write(std::initializer_list<std::pair<CellData::Place, int>> changes) {
    // When a hole becomes a cell again, the cell makes new chips if it did so before.
    auto data = std::make_shared<CellData>(Data() ? *Data() : CellData());
    // Only the fill type returns from before the hole, not the chips. The changes are applied
    // afterwards, so a fill type among them wins.
    if (!Data() && _beforeHole) data->SetParam(CellData::FILL, _beforeHole->FillType());
    for (const auto& [place, value] : changes) data->SetParam(place, value);
    Store(std::move(data));
}

void EditorCellView::Store(CellDataPtr data) {
    // The pointer is still needed in the next line, so only the last use may move it.
    Grid()->GridData().SetCell(X(), Y(), data);
    SetData(std::move(data));
}

void EditorCellView::Redraw() {
    // The marks are made at the first redraw and then reused. The position is written just once,
    // since it belongs to the cell for good.
    if (!_marks) {
        _marks = Template("Tools/EditorCell").Make(Owner());
        _marks->Find("Text")->Get<WorldText>()->text = Format("{}:{}", X(), Y());
    }
    _marks->Find("Hole")->SetActive(IsEmpty());
    _marks->Find("Background")->SetActive(!IsEmpty() && Y() >= Grid()->GridData().Height);
    _marks->Find("Fill")->SetActive(IsFill());
    // The test for a hole comes first, because a hole has no data to read.
    _marks->Find("NoChip")->SetActive(!IsEmpty() && Data()->HasChipType(ChipType::NO_CHIP));
    _marks->Find("Match")->SetActive(EditorCombinationFinder::CheckSomeCombination(this));
}
