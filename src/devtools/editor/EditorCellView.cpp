#include "devtools/editor/EditorCellView.h"

#include "devtools/editor/EditorPlayfieldView.h"
#include "engine/data/Template.h"
#include "engine/draw/WorldText.h"
#include "foundation/Format.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelGridSmart.h"

COMPONENT_FIELDS(EditorCellView);

const CellDataPtr EditorCellView::NULL_CELL = std::make_shared<CellData>(),
                  EditorCellView::REMOVE_CHIP = std::make_shared<CellData>(),
                  EditorCellView::REMOVE_TOP_CHIP = std::make_shared<CellData>(),
                  EditorCellView::REMOVE_BOTTOM_CHIP = std::make_shared<CellData>(),
                  EditorCellView::REMOVE_HIDDEN_OBJECT = std::make_shared<CellData>();

/// Where a cell's numbers tell of one of its layers.
struct EditorCellView::Layer {
    ChipLayer layer;
    CellData::Place kind, state;
    const CellDataPtr& remover;
};

namespace {
/// What can't lie without something under it brings that along.
CellData WithPairs(CellData brush) {
    constexpr std::pair<ChipType, ChipType> pairs[] = {{ChipType::PLATE, ChipType::PLATE_SHELF},
                                                       {ChipType::SUSHI, ChipType::SUSHI_CONVEYOR},
                                                       {ChipType::HONEY_TOP, ChipType::HONEY_BOTTOM}};
    for (const auto& [chip, under] : pairs)
        if (brush.HasChipType(chip)) brush.SetParam(CellData::BOTTOM_CHIP_ID, static_cast<int>(under));
    return brush;
}
} // namespace

void EditorCellView::ApplyCellData(const CellDataPtr& data) {
    static const Layer layers[] = {
        {ChipLayer::COMMON, CellData::CHIP_ID, CellData::CHIP_STATE, REMOVE_CHIP},
        {ChipLayer::HIDDEN_BOTTOM, CellData::HIDDEN_CHIP_ID, CellData::HIDDEN_CHIP_STATE,
         REMOVE_HIDDEN_OBJECT},
        {ChipLayer::BOTTOM, CellData::BOTTOM_CHIP_ID, CellData::BOTTOM_CHIP_STATE, REMOVE_BOTTOM_CHIP},
        {ChipLayer::TOP, CellData::TOP_CHIP_ID, CellData::TOP_CHIP_STATE, REMOVE_TOP_CHIP}};

    if (const auto removed =
            std::ranges::find_if(layers, [&](const Layer& layer) { return layer.remover == data; });
        removed != std::end(layers)) {
        Clear(*removed);
    } else if (!data || data == NULL_CELL) {
        for (const Layer& layer : layers) Clear(layer);
        Store(nullptr);
    } else {
        const CellData brush = WithPairs(*data);
        const bool hasChips =
            std::ranges::any_of(layers, [&](const Layer& layer) { return brush.GetParam(layer.kind); });
        if (IsEmpty() || !hasChips) Write({{CellData::FILL, brush.FillType()}});
        for (const Layer& layer : layers)
            if (brush.GetParam(layer.kind)) Put(layer, brush);
    }
    static_cast<EditorGridView&>(*Grid()).RedrawSection();
}

void EditorCellView::Put(const Layer& layer, const CellData& brush) {
    const int kind = brush.GetParam(layer.kind), state = brush.GetParam(layer.state);
    const int param = layer.layer == ChipLayer::COMMON ? brush.Param() : 0;

    // Only a chip knows how far it reaches.
    std::vector<CellView*> covered{this};
    if (ChipsFactory::Knows(static_cast<ChipType>(kind))) {
        ChipBaseView* sample =
            Playfield()->Factory()->Create(Grid(), static_cast<ChipType>(kind), state, param);
        const int room = sample->Width() * sample->Height();
        covered.clear();
        sample->SetPosition(Position());
        sample->ForAllCellsInside([&](CellView& cell) { covered.push_back(&cell); });
        sample->SetDestroyed();
        if (std::ssize(covered) < room) return;
    }
    for (CellView* cell : covered) {
        static_cast<EditorCellView*>(cell)->Clear(layer);
        static_cast<EditorCellView*>(cell)->Write({});
    }
    Write({{layer.kind, kind}, {layer.state, state}});
    if (layer.layer == ChipLayer::COMMON) Write({{CellData::PARAM, param}});
}

/// A big chip is written in its own cell only.
void EditorCellView::Clear(const Layer& layer) {
    const ChipBaseView* chip = GetChip(layer.layer);
    auto* own = chip ? static_cast<EditorCellView*>(chip->Cell()) : this;
    if (own->IsEmpty()) return;
    own->Write({{layer.kind, 0}, {layer.state, 0}});
    if (layer.layer == ChipLayer::COMMON) own->Write({{CellData::PARAM, 0}});
}

void EditorCellView::Write(std::initializer_list<std::pair<CellData::Place, int>> changes) {
    auto data = std::make_shared<CellData>(Data() ? *Data() : CellData());
    for (const auto& [place, value] : changes) data->SetParam(place, value);
    Store(std::move(data));
}

void EditorCellView::Store(CellDataPtr data) {
    Grid()->GridData().SetCell(X(), Y(), data);
    SetData(std::move(data));
}

void EditorCellView::Redraw() {
    if (!_marks) {
        _marks = Template("Tools/EditorCell").Make(Owner());
        _marks->Find("Text")->Get<WorldText>()->text = Format("{}:{}", X(), Y());
    }
    _marks->Find("Hole")->SetActive(IsEmpty());
    _marks->Find("Background")->SetActive(!IsEmpty() && Y() >= Grid()->GridData().Height);
    _marks->Find("Fill")->SetActive(IsFill());
    _marks->Find("NoChip")->SetActive(!IsEmpty() && Data()->HasChipType(ChipType::NO_CHIP));
    _marks->Find("Match")->SetActive(EditorCombinationFinder::CheckSomeCombination(this));
}
