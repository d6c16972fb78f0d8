// Which reminders the phone shows while the game is closed, and when.

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/races/GlobalRaces.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "foundation/GameTime.h"
#include "offers/UserOffers.h"
#include "platform/notifications/MobileNotification.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"
#include "social/teams/UserCommunity.h"

namespace {
using Seconds = std::int64_t;
/// Returns the seconds until, for example, an offer ends; 0 if the player doesn't have the offer.
using TimeLeft = std::function<Seconds()>;

constexpr Seconds Day = GameTime::ONE_DAY_SECONDS;

Seconds In(Seconds seconds) {
    return seconds > 0 ? GameTime::Now() + seconds : 0;
}
std::function<Seconds()> AtEnd(TimeLeft left) {
    return [left] { return In(left()); };
}
std::function<Seconds()> DayBeforeEnd(TimeLeft left) {
    return [left] { return In(left() - Day); };
}

const UserLivesInfo* MissingLives() {
    const UserLivesInfo* lives = Game::User ? Game::User->Lives.Get() : nullptr;
    return lives && !lives->IsEndless() && !lives->IsMax() ? lives : nullptr;
}
Seconds FirstLife() {
    const UserLivesInfo* lives = MissingLives();
    return lives && lives->IsEmpty() ? In(lives->TimeLeftForEnergy()) : 0;
}
Seconds FullLives() {
    const UserLivesInfo* lives = MissingLives();
    return lives ? lives->TimeWhenFullEnergy() : 0;
}

/// Returns the seconds until the player may ask the team for lives again; 0 if the player has no team.
Seconds UntilLivesRequest() {
    return UserCommunity::OwnTeam() ? Game::User->Community->TimeUntilNextRequestLives() : 0;
}
const UserEvent* Cup() {
    return Game::Global && Game::Global->Cups ? Game::Global->Cups->HasAnyActiveCup() : nullptr;
}
const UserEvent* TeamChest() {
    return UserEvents::CommunityEventTeamChest();
}
const UserEvent* TeamBattle() {
    return UserEvents::CommunityEventTeamBattle();
}
/// Returns the seconds until the race ends. The race's own TimeLeft() isn't used, because after a loss it may
/// count the pause until the next start.
Seconds RaceLeft(const std::string& type) {
    const UserRaceBase* race = GlobalRaces::CurrentRace();
    return race && race->Type() == type && race->NeedShowIcon() ? GameTime::Until(race->RunEnd()) : 0;
}
const UserOffer* Offer(const char* type) {
    const UserOffer* offer = Game::User && Game::User->Offers ? Game::User->Offers->GetByType(type) : nullptr;
    return offer && offer->NeedShowIcon() ? offer : nullptr;
}
Seconds WeeklyContestLeft() {
    const UserContestBase* contest = GlobalContests::Weekly();
    return contest && contest->IsActive() ? contest->TimeLeft() : 0;
}

TimeLeft OfIcon(const UserEvent* (*find)()) {
    return [find] {
        const UserEvent* event = find();
        return event && event->NeedShowIcon() ? event->TimeLeft() : 0;
    };
}
MobileNotification EndOf(int id, const std::string& name, TimeLeft left) {
    return {id, "notification_" + name + "_end", AtEnd(std::move(left))};
}
MobileNotification DayBeforeEndOf(int id, const std::string& name, TimeLeft left) {
    return {id, "notification_" + name + "_before_end", DayBeforeEnd(std::move(left))};
}

MobileNotification DayBeforeEndOfOffer(int id, const std::string& name, const char* type) {
    MobileNotification kind = DayBeforeEndOf(id, name, [type] {
        const UserOffer* offer = Offer(type);
        return offer ? offer->TimeLeft() : 0;
    });
    kind.Subject = [type] {
        const UserOffer* offer = Offer(type);
        return offer ? offer->Title() : "";
    };
    return kind;
}

std::vector<MobileNotification> Registry() {
    const auto away = [](int id, int days) {
        return MobileNotification{id, "notification_return", [days] { return In(days * Day); }, days};
    };
    std::vector<MobileNotification> kinds = {
        {1, "notification_one_life", FirstLife},
        {2, "notification_full_life", FullLives},
        {3, "notification_ask_life", AtEnd(UntilLivesRequest)},
        away(4, 1),
        away(5, 2),
        away(6, 3),
        away(7, 7),
        DayBeforeEndOf(8, "kings_cup", OfIcon(Cup)),
        EndOf(9, "kings_cup", OfIcon(Cup)),
        DayBeforeEndOf(10, "team_chest", OfIcon(TeamChest)),
        EndOf(11, "team_chest", OfIcon(TeamChest)),
        DayBeforeEndOf(12, "team_battle", OfIcon(TeamBattle)),
        EndOf(13, "team_battle", OfIcon(TeamBattle)),
        DayBeforeEndOfOffer(14, "propeller", "collect"),
        DayBeforeEndOfOffer(15, "offer_team", "to"),
        DayBeforeEndOfOffer(16, "offer_team", "ladder"),
    };
    // Reminders of races have the same ids as those of the team chest, so the device shows only one of two
    // with the same id. The ids also go into the server's statistics.
    for (const std::string type : {"delivery", "midnight", "tip", "picnic", "mouse"}) {
        const auto left = [type] { return RaceLeft(type); };
        kinds.push_back(DayBeforeEndOf(10, "race_" + type, left));
        kinds.push_back(EndOf(11, "race_" + type, left));
    }
    kinds.push_back({40, "notification_contest_weekly_before_end", DayBeforeEnd(WeeklyContestLeft)});
    kinds.push_back({41, "notification_contest_weekly_end", AtEnd(WeeklyContestLeft)});
    return kinds;
}
} // namespace

const std::vector<MobileNotification>& MobileNotification::All() {
    static const std::vector<MobileNotification> kinds = Registry();
    return kinds;
}

MobileNotification MobileNotification::Test(int id) {
    return {.Id = id,
            .Name = "notification_test",
            .Time = [] { return Game::User ? In(10) : 0; },
            .BigIcon = "test_big"};
}
