/*
 * Hides the panel at the start and, if an active and unfinished mouse race has a bonus, shows it
 * after a delay with the progress of that bonus.
 */
#include "ui/windows/events/races/MouseRacePanel.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventDeliveryRace.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/UserData.h"
#include "profile/UserWinBonusData.h"
#include "ui/framework/controls/texts/TextHolder.h"

COMPONENT_FIELDS(MouseRacePanel, FIELD(_animator), FIELD(_count), FIELD(_appearDelay));

void MouseRacePanel::OnStart() {
    Owner()->SetActive(false);
    const auto* race = GlobalRaces::CurrentRace<UserEventMouseRace>();
    if (race && race->IsActive() && race->IsInited() && !race->IsCompleted() && Game::User->MouseBonus)
        DelayedCall::Wait(_appearDelay, this).Then(this, [this] { Show(); });
}

// The bonus is read after the delay, so the panel shows its progress at that moment.
void MouseRacePanel::Show() {
    const UserWinBonusData& bonus = *Game::User->MouseBonus.Get();
    Owner()->SetActive(true);
    _animator->AddSkin(bonus.IsEmpty() ? SKIN_ACTIVE : SKIN_INACTIVE);
    _animator->UpdateSkin();
    _animator->PlaySequence({"open", "idle"}, true);
    _count->SetText(std::to_string(bonus.Progress()));
    // An empty bonus shows the icon and an inactive text; one with progress hides the icon.
    _count->SetTextActive(!bonus.IsEmpty());
    _count->Icon()->Owner()->SetActive(bonus.IsEmpty());
}
