/*
 * Fills icon slots with the bombs of the winning streak and picks the layout that fits their
 * number. Pictures are set once on creation, while the pop-up is played again on each activation.
 */
#include "ui/windows/level/bonus/MiceBonusAnimated.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "profile/UserData.h"
#include "profile/UserWinBonusData.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/texts/TextHolder.h"
#include "ui/windows/level/warnings/LevelStakes.h"

COMPONENT_FIELDS(MiceBonusAnimated, FIELD(_items), FIELD(_eventIcon));
COMPONENT_FIELDS(MiceBonusesAnimatedGroup, FIELD(_upToTwo), FIELD(_three), FIELD(_four));

// Gives an empty list while there is no user, so the callers then hide their bomb slots.
static std::vector<Item*> Bombs() {
    return Game::User ? Game::User->MouseBonus->BonusItems() : std::vector<Item*>();
}

void MiceBonusAnimated::OnCreated() {
    const std::vector<Item*> bombs = Bombs();
    // Slots without a bomb are hidden: with four slots and three bombs, the last slot is switched
    // off. Bombs beyond the number of slots are not shown.
    for (std::size_t i = 0; i < _items.size(); ++i) {
        _items[i]->Owner()->SetActive(i < bombs.size());
        if (i < bombs.size()) IconPlacer::LoadItemImage(_items[i], bombs[i]);
    }
    if (!_eventIcon) return;
    const auto race = LevelStakes::MouseRace();
    _eventIcon->Owner()->SetActive(race && race->DropCount > 0);
    if (!race) return;
    IconPlacer::LoadFromAssets(_eventIcon->Icon(), race->DropIconPath);
    _eventIcon->SetText(std::to_string(race->DropCount));
}

void MiceBonusAnimated::OnEnabled() {
    const auto pop = [](Object* icon) {
        // Stops a pop-up left from an earlier activation, so that two tweens do not drive the same
        // scale.
        Tween::KillAll(icon);
        ScaleTween(icon, 1, SCALE_TIME).From(Vector3()).Delay(SCALE_DELAY).Ease(Easing::OutBack);
    };
    for (const Image* item : _items) pop(item->Owner());
    if (_eventIcon) pop(_eventIcon->Owner());
}

// For 0 to 4 bombs exactly one layout is active: 2 bombs use _upToTwo, 3 use _three and 4 use
// _four.
void MiceBonusesAnimatedGroup::OnCreated() {
    const std::size_t count = Bombs().size();
    _upToTwo->Owner()->SetActive(count < 3);
    _three->Owner()->SetActive(count == 3);
    _four->Owner()->SetActive(count == 4);
}
