/*
 * Plays the chest's animations in the order Jump, Open, Disappear, and keeps the rattling sound in
 * step with them through _isRattling, which Open and OnDisabled both clear.
 */
#include "ui/windows/reward/ChestView.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/draw/ParticleSystem.h"
#include "foundation/AbstractAnimationController.h"

COMPONENT_FIELDS(ChestView, FIELD(_figure), FIELD(_burst));

void ChestView::SetLook(int look) {
    _figure->ClearSkin();
    // The remainder wraps large numbers and the maximum catches negative ones: 7 gives skin 2, and
    // -3 gives skin 0.
    _figure->AddSkin(std::to_string(std::max(look, 0) % Looks));
    _figure->UpdateSkin();
}

void ChestView::Jump() {
    _figure->PlaySequence({"st_0-1", "st_1"}, true);
    _isRattling = true;
    if (Game::Sound) Game::Sound->PlaySoundChestIdleStart();
}

void ChestView::StopRattling() {
    // Clearing the flag here means at most one stop for each start, however often this is called.
    if (std::exchange(_isRattling, false) && Game::Sound) Game::Sound->PlaySoundChestIdleStop();
}

Promise<> ChestView::Open() {
    StopRattling();
    if (Game::Sound) Game::Sound->PlaySoundOpenChest();
    co_await _figure->Play("st_1-2");
    if (!Exists() || !_figure) co_return;
    _burst->SetActive(true);
    _figure->PlaySequence({"st_2-3", "st_3"}, true);
}

void ChestView::Disappear() {
    if (!_figure->Owner()->Active()) return;
    // Stops the emission of new sparks. Sparks that exist already fly on.
    for (ParticleSystem* sparks : _burst->AllBelow<ParticleSystem>()) sparks->Stop();
    _figure->Play("st_4").Then(this, [this] { _figure->Owner()->SetActive(false); });
}
