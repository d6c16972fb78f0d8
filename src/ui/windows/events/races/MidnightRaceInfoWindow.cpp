/*
 * Fills a window of rules for a race in stages, with texts chosen by the race's type and a button
 * for each stage. ShowStage gives a button its picture, a mark if the stage is passed and, where
 * there is a prize, a hint on tap.
 */
#include "ui/windows/events/races/MidnightRaceInfoWindow.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/races/UserEventMidnightRace.h"
#include "foundation/Format.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextItemCountsHint.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(MidnightRaceInfoWindow, FIELD(_title), FIELD(_subtitle), FIELD(_desc), FIELD(_button),
                 FIELD(_stages));

MidnightRaceInfoWindow* MidnightRaceInfoWindow::Of(const UserEventMidnightRace* race) {
    return Game::Windows->ScreenChange<MidnightRaceInfoWindow>(
        OtherWindows::Stay, [&](MidnightRaceInfoWindow* window) { window->Init(*race); });
}

void MidnightRaceInfoWindow::Init(const UserEventMidnightRace& race) {
    _title->Set(race.Title());
    _subtitle->Set(Game::Localize("info_" + race.Type() + "_subtitle"));
    _desc->Set(Game::Localize("info_" + race.Type() + "_desc"));
    SetUpButton(_button, "continue", this, [this] { Close(); });
    // Stages are numbered from 1 in the order of _stages, so that order has to match the race.
    for (int stage = 1; ButtonTextIcon * button : _stages) ShowStage(button, stage++, race);
}

void MidnightRaceInfoWindow::ShowStage(ButtonTextIcon* button, int stage, const UserEventMidnightRace& race) {
    button->SetText(Utils::Localize("stage_n", std::to_string(stage)));
    // If race.Stage is 3, stages 1 and 2 get the mark and stage 3 does not.
    button->Owner()->Find("CheckMark")->SetActive(stage < race.Stage);
    IconPlacer::LoadFromAssets(button->Icon(), Format("img/races/{}/fridge{}", race.Type(), stage));
    // A stage without a prize gets no click handler here.
    if (!race.AllStagesReward.Has(stage)) return;
    // The prize is copied into the handler, which therefore needs no reference to `race` when the
    // tap comes later.
    button->SetOnClick(this, [button, stage, prize = race.AllStagesReward.Get(stage)] {
        if (auto* hint = HintFactory::Create<TextItemCountsHint>())
            hint->Show(button->Owner(), prize, Game::Localize("reward_stage_hint", {std::to_string(stage)}));
    });
}
