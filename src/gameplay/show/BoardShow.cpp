#include "gameplay/show/BoardShow.h"

#include "config/SoundManager.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "engine/draw/SubtreeStyle.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/Hints.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/ChipBaseLook.h"
#include "gameplay/show/HintFrame.h"
#include "gameplay/show/SectionFloor.h"
#include "gameplay/show/TableClothView.h"

COMPONENT_FIELDS(BoardShow, FIELD(_chips), FIELD(_backdropTemplate));

namespace {
constexpr float ComeInSeconds = 0.5f;
/// When the board has slid in, its chips bounce in a wave: the seconds from one chip to the next.
constexpr float WaveSeconds = 0.025f;
constexpr float HoldSeconds = 0.08f, LetGoSeconds = 0.2f;
constexpr float NodSeconds = 0.2f;
constexpr float NodWay = 0.2f; ///< a hinted chip moves this share of the way to its new cell
constexpr int Nods = 8;        ///< number of movements of a hinted chip; every second one leads back
constexpr float ShadeAlpha = 0.3f, ShadeSeconds = 2;
constexpr float HeldSize = 1.12f;
} // namespace

void BoardShow::OnCreated() {
    auto* factory = Owner()->GetOrAdd<ChipsFactory>();
    for (const auto& [kind, chip] : _chips) factory->SetTemplate(kind, chip.Get());
    for (const auto& [number, name] : EnumNames<ChipType>::List())
        if (const auto kind = static_cast<ChipType>(number); ChipsFactory::Knows(kind) && !_chips.Has(kind))
            LogError("Level/Playfield has no look for " + std::string(name));
}

void BoardShow::OnDestroyed() {
    if (_backdrop) _backdrop->Destroy();
}

/// Darkens the background, or makes it light again. The background isn't a child of the board, because it
/// must not move with the board.
void BoardShow::ShowShade(bool isShown) {
    if (!_backdrop) _backdrop = _backdropTemplate.Make();
    _shadeFade.Kill();
    _shadeFade =
        FadeTween(_backdrop->FindBelow("Shade")->Get<Image>(), isShown ? ShadeAlpha : 0, ShadeSeconds);
}

void BoardShow::ShowSections() {
    if (auto* touches = Get<TouchController>()) touches->OnHold.Add(this, &BoardShow::ShowHeld);
    if (CombinationHelperController* hints = Get<PlayfieldView>()->Hints())
        hints->OnHint.Add(this, [this, hints] { ShowHint(hints->Hint()); });
    for (const auto& section : Get<PlayfieldView>()->SectionsContainer()->Grids()) {
        Object::New("Floor", section->Owner())->Add<SectionFloor>()->Init(*section);
        AddMasks(*section);
        if (section->GridIndex() > 0)
            Template("Level/TableCloth").Make<TableClothView>(section->Owner())->Init(section);
    }
}

void BoardShow::ShowHeld(CellView* cell) {
    if (_selection) _selection->Destroy();
    if (_held) ScaleTween(_held, 1, LetGoSeconds).Ease(Easing::OutBack);
    _held = nullptr;
    auto* figure = cell && cell->Chip() ? cell->Chip()->Get<ChipBaseLook>() : nullptr;
    if (!figure) return;
    _held = figure->Content();
    ScaleTween(_held, HeldSize, HoldSeconds);
    _selection = Template("Effects/Selection").Make(cell->Owner());
}

void BoardShow::ShowHint(const CombinationCandidate* hint) {
    _nod.Kill();
    if (_nodding) _nodding->SetLocalPosition({});
    if (_hintFrame) _hintFrame->Destroy();
    if (!hint) return;
    _hintFrame = Object::New("Hint", Get<PlayfieldView>()->Grid()->Owner());
    _hintFrame->Add<HintFrame>()->Show(hint->GetAllPositionsInResultCombination());

    const ChipBaseView* chip = hint->GetNeedToMoveChip();
    auto* figure = chip ? chip->Get<ChipBaseLook>() : nullptr;
    if (!figure) return;
    _nodding = figure->Content();
    const CellView* place = hint->Cell1->Chip() == chip ? hint->Cell2 : hint->Cell1;
    const Vector2 way(place->Position() - chip->Position());
    _nod = LocalMoveTween(_nodding, way * NodWay, NodSeconds).Ease(Easing::InSine).BackAndForth(Nods);
}

/// Adds a mask to each cell where new chips appear. The mask hides the part of a new chip that is still
/// outside the cell.
void BoardShow::AddMasks(const GridView& section) {
    for (const CellView* cell : section.AllGenerating()) cell->Owner()->Add<SpriteMask>()->size = {1, 1};
}

Promise<> BoardShow::ComeIn() {
    Object* sections = Get<PlayfieldView>()->SectionsContainer()->Owner();
    sections->SetLocalPosition({GamePlayConst::MAX_WIDTH + 1, 0});
    if (Game::Sound) {
        Game::Sound->PlayPlayingFieldAppear();
        Game::Sound->PrepareForLevel(Get<PlayfieldView>()->Level()->GetAllUniqChipTypes());
    }
    co_await LocalMoveTween(sections, {}, ComeInSeconds).Ease(Easing::OutBack).Ending();
    for (const auto& cell : Get<PlayfieldView>()->Grid()->Cells())
        if (ChipBaseView* chip = cell->Chip())
            DelayedCall::Tied(chip, WaveSeconds * static_cast<float>(cell->X() + cell->Y()),
                              [chip] { chip->Look().Land(); });
}

Promise<> BoardShow::LeaveSection(GridView& section) {
    auto* cloth = section.Owner()->FirstBelow<TableClothView>();
    return cloth ? cloth->Collect(LevelScreens::ClothTarget()) : Promise<>::Resolved();
}
