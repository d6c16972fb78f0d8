/*
 * Places a cell of sand on the field and breaks it open on request. The crumbs and the pickaxe are
 * spawned in the HUD's top layer, not under the cell, so they can outlast it.
 */
#include "ui/windows/events/dig/CaribbeanBlockView.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Image.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/hud/HUDController.h"
#include "ui/windows/events/dig/FieldItemView.h"

COMPONENT_FIELDS(CaribbeanBlockView, FIELD(_destroyParticleTemplate), FIELD(_destroyAnim), FIELD(_looks));

static constexpr float BreakTime = 0.3f, CrumbsTime = 1.2f;

void CaribbeanBlockView::Init(Vector2Int position, Callback<void(CaribbeanBlockView*)> onClick) {
    Position = position;
    // The half cell moves the anchor point to the cell's middle: cell (2, 0) lies at (2.5, 0.5)
    // times CELL_SIZE.
    Owner()->SetAnchoredPosition((Vector2(position) + Vector2{0.5f, 0.5f}) * FieldItemView::CELL_SIZE);
    // With 3 pictures, row 0 runs 0, 1, 2 and row 1 runs 2, 0, 1.
    Get<Image>()->SetPicture(_looks[(position.x + 2 * position.y) % _looks.size()]);
    Get<BasicButton>()->SetOnClick(this, [this, onClick] { onClick(this); });
}

Promise<> CaribbeanBlockView::Open(bool needPickaxe) {
    // A second tap before the cell is gone must not open it again.
    Get<BasicButton>()->RemoveOnClick();
    DelayedCall::Tied(this, BreakTime, [this] {
        Game::Sound->PlaySoundCaribbeanIceCrush();
        Spawn(_destroyParticleTemplate)->Destroy(CrumbsTime);
        Owner()->Destroy();
    });
    if (!needPickaxe) co_return;

    const Ref<Object> pickaxe = Spawn(_destroyAnim);
    co_await pickaxe->Get<AbstractAnimationController>()->Play("idle");
    // The cell may have been destroyed during the wait, so only the local reference is used here.
    if (pickaxe) pickaxe->Destroy();
}

Object* CaribbeanBlockView::Spawn(const Template& effect) const {
    Object* copy = effect.Make(Game::HUD->HudTopLayer());
    copy->SetPosition(Owner()->Position());
    return copy;
}
