#include "gameplay/show/BoardShow.h"

#include "core/Game.h"
#include "engine/draw/SubtreeStyle.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/SoundManager.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/SectionsContainerView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/SectionFloor.h"

COMPONENT_FIELDS(BoardShow, FIELD(_chips));

namespace {
constexpr float ComeInSeconds = 0.5f;
} // namespace

void BoardShow::OnCreated() {
    auto* factory = Owner()->GetOrAdd<ChipsFactory>();
    for (const auto& [kind, chip] : _chips) factory->SetTemplate(kind, chip.Get());
}

void BoardShow::ShowSections() {
    for (const auto& section : Get<PlayfieldView>()->SectionsContainer()->Grids()) {
        Object::New("Floor", section->Owner())->Add<SectionFloor>()->Init(*section);
        AddMasks(*section);
    }
}

/// New chips are seen from the upper edge of their cell on.
void BoardShow::AddMasks(const GridView& section) {
    for (const CellView* cell : section.AllGenerating()) cell->Owner()->Add<SpriteMask>()->size = {1, 1};
}

Promise<> BoardShow::ComeIn() {
    Object* sections = Get<PlayfieldView>()->SectionsContainer()->Owner();
    sections->SetLocalPosition({GamePlayConst::MAX_WIDTH + 1, 0});
    if (Game::Sound) Game::Sound->PlayPlayingFieldAppear();
    return LocalMoveTween(sections, {}, ComeInSeconds).Ease(Easing::OutBack).Ending();
}

Promise<> BoardShow::LeaveSection(GridView&) {
    return Promise<>::Resolved();
}
