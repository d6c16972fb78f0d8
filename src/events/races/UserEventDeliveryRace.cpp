/*
 * Chooses the window that a click on a race's icon opens, and supplies the mouse race's own
 * values. The points of a mouse race's win come from DropCount, which Update takes from the
 * server's records.
 */
#include "events/races/UserEventDeliveryRace.h"

#include "core/Game.h"
#include "net/records/ServerRaces.h"
#include "profile/UserData.h"
#include "profile/UserWinBonusData.h"

void UserEventDeliveryRace::OnIconClick(const LogParams& addLogParams) {
    !IsAvailable() || IsInited() ? ShowMainWindow(addLogParams) : ShowInfoWindow();
}

std::string UserEventMouseRace::InfoDesc() const {
    return Game::Localize("race_" + Type() + "_info_desc");
}

void UserEventMouseRace::Update(const ServerEventData& record) {
    // Set before the base's update raises Updated, so that listeners find the new number. A record
    // without DropCount keeps the old one.
    DropCount = static_cast<const ServerMouseRaceData&>(record).DropCount.value_or(DropCount);
    UserRaceBase::Update(record);
}

bool UserEventMouseRace::NeedShowDrop() const {
    return UserRaceBase::NeedShowDrop() && Game::User->MouseBonus->Progress() > 1;
}
