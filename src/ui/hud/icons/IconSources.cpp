/*
 * Collects the data behind the HUD's icons afresh from Game::User and Game::Global at each call.
 * All() builds the full list, Offers() filters it by type, and the other queries each answer for
 * one kind of popup, with null or an empty Race when there is nothing to show. New icons are
 * announced through IconAdded.
 */
#include "ui/hud/icons/IconSources.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/GlobalHunger.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventMidnightRace.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "offers/UserNewEvents.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferInviteFriends.h"
#include "profile/UserData.h"
#include "ui/hud/icons/OffersController.h"

IconSources::IconSources() {
    // OfferIconBase::OnAdd raises this event when an icon enters a panel, and here it is passed on
    // to the listeners of IconAdded.
    OffersController::OfferAddEvent.Add(this, [this](IOfferData* data) { IconAdded.Raise(data); });
}

std::vector<Keep<IOfferData>> IconSources::All() {
    std::vector<Keep<IOfferData>> all;
    // Before the user's data is loaded, the list is simply empty.
    if (!Game::User || !Game::User->Offers) return all;
    all.assign(Game::User->Offers->All.begin(), Game::User->Offers->All.end());
    // Without the global data, the player's own offers are still returned, but no events or
    // notices.
    if (!Game::Global) return all;
    // Each kind of event may be absent on its own, and then adds nothing to the list.
    if (Game::User->Events)
        for (const auto& [type, event] : Game::User->Events->All) all.push_back(event.Get());
    for (const auto& [id, notice] : Game::User->NewEvents->All) all.push_back(notice);
    if (Game::Global->Cups)
        for (const auto& [type, cup] : Game::Global->Cups->All) all.emplace_back(cup);
    if (Game::Global->Races)
        for (const auto& [type, race] : Game::Global->Races->All) all.emplace_back(race);
    if (Game::Global->BattlePasses)
        for (const auto& [type, pass] : Game::Global->BattlePasses->All) all.push_back(pass.Get());
    if (Game::Global->Hunger)
        for (const auto& [type, hunger] : Game::Global->Hunger->All) all.push_back(hunger);
    if (Game::Global->Temples)
        for (const auto& [type, dig] : Game::Global->Temples->All) all.push_back(dig);
    return all;
}

std::vector<PopupData*> IconSources::Offers(std::string_view type) const {
    std::vector<PopupData*> found;
    // The result holds plain pointers in the order of All(): the user's offers first, then events,
    // notices, cups, races, passes, hunger and digs. They don't own the data.
    for (IOfferData* data : All())
        if (data->Type() == type) found.push_back(data);
    return found;
}

PopupData* IconSources::InviteFriends() const {
    // Unlike All(), this needs a user with loaded offers.
    auto* offer = Game::User->Offers->GetByType<UserOfferInviteFriends3>(true);
    // The offer counts until its progress reaches 1. From then on the answer is null, as if there
    // were no offer.
    return offer && offer->Progress < 1 ? offer : nullptr;
}

PopupData* IconSources::Cup() const {
    const GlobalCups* cups = Game::Global ? Game::Global->Cups.Get() : nullptr;
    if (!cups) return nullptr;
    // Despite their names, both calls return a pointer rather than a yes or no. The second is
    // asked only when there is no active cup.
    return cups->HasAnyActiveCup() ? cups->HasAnyActiveCup() : cups->IsNeedForceEndCurrentCup();
}

PopupSources::Race IconSources::CurrentRace() const {
    UserRaceBase* race = GlobalRaces::CurrentRace();
    if (!race) return {};
    const auto* inStages = dynamic_cast<const UserEventMidnightRace*>(race);
    // The last flag, a lost race, can be true only for a UserEventMidnightRace. For any other
    // class the cast gives null and the flag is false.
    return {race, race->IsAvailable(), race->IsInited(), race->IsCompleted(), inStages && inStages->IsLose()};
}

PopupData* IconSources::TeamBattle() const {
    return UserEvents::CommunityEventTeamBattle();
}

PopupData* IconSources::TeamChest() const {
    return UserEvents::CommunityEventTeamChest();
}

PopupData* IconSources::SoftUpdate() const {
    const auto notices = Offers("soft_update");
    // If there are several notices, the first in the order of All() is used.
    return notices.empty() ? nullptr : notices.front();
}
