/*
 * Brings as many reminder sources as possible into play at once, then compares the reminders the
 * game would set with a list worked out from the same objects' remaining times. The clock is first
 * moved to where a cup and a race overlap, then a team, a request for lives, three offers and an
 * empty stock of lives are added. Lastly the game loses and regains focus, which must fill and
 * clear the device's schedule.
 */
#include "stories/StoryTest.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/races/GlobalRaces.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserEvents.h"
#include "offers/UserOffers.h"
#include "platform/notifications/MobileNotification.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserSettings.h"
#include "social/chat/UserChat.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "standin/events/EventCalendar.h"

namespace {
class ReminderStory : public StoryTest {
protected:
    /// Before the night is taken into account.
    static std::multimap<std::string, std::int64_t> SecondsUntilEach() {
        // A multimap, because names repeat: "return" occurs four times and "offer_team" can occur
        // twice.
        std::multimap<std::string, std::int64_t> due;
        // Kinds whose time is 0 aren't due and are left out. The size of the literal is 13 with
        // its closing zero, so the cut also takes the separator: "notification_one_life" becomes
        // "one_life".
        for (const MobileNotification& kind : MobileNotification::All())
            if (const std::int64_t time = kind.Time())
                due.emplace(kind.Name.substr(std::size("notification")), time - GameTime::Now());
        return due;
    }
};
} // namespace

TEST_F(ReminderStory, EachThingThatRunsHasItsReminders) {
    constexpr std::int64_t Day = Hand::Days(1);
    hand.SkipTo(30);
    Competitor::WaitForRun(hand, "king");
    std::int64_t race = hand.Now() + 7 * Day; // the cup outlasts the days between two races
    for (const char* type : {"delivery", "midnight", "tip", "picnic", "mouse"})
        race = std::min(race, EventCalendar::Upcoming(type, hand.Now()).TimeStart);
    // Never negative: if that race began more than a minute ago, the clock stays where it is.
    hand.Pass(std::max<std::int64_t>(0, race + 60 - hand.Now()));
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.Wait(6); // until the server has heard of the level
    Game::User->Settings->WasCommunityJoinReward = true;
    Game::Global->Communities->InitCommunity(*GlobalCommunity::GetRandom(false));
    hand.ReachMenu();
    Game::User->Community->Chat->SendItemRequest(Game::Settings->COMMUNITY_REQUEST_ITEM_LIVE()->ItemId, 5);
    for (const char* offer : {"collect", "to", "ladder"}) hand.Offer(offer);
    hand.ReachMenu();
    UserLivesInfo& lives = *Game::User->Lives;
    lives.Remove(lives.TotalCount());

    // The time of full lives is a moment and needs the present subtracted; the other two are
    // already durations.
    std::multimap<std::string, std::int64_t> expected{
        {"one_life", lives.TimeLeftForEnergy()},
        {"full_life", lives.TimeWhenFullEnergy() - GameTime::Now()},
        {"ask_life", Game::User->Community->TimeUntilNextRequestLives()}};
    for (const int days : {1, 2, 3, 7}) expected.emplace("return", days * Day);
    // With 30 hours left the reminder is due in 6; with a day or less there is none.
    const auto dayBefore = [&](const std::string& name, const IOfferData* what) {
        if (what->TimeLeft() > Day) expected.emplace(name + "_before_end", what->TimeLeft() - Day);
    };
    const auto bothEnds = [&](const std::string& name, const UserEvent* what) {
        dayBefore(name, what);
        expected.emplace(name + "_end", what->TimeLeft());
    };
    bothEnds("kings_cup", Game::Global->Cups->HasAnyActiveCup());
    bothEnds("team_battle", UserEvents::CommunityEventTeamBattle());
    bothEnds("race_" + GlobalRaces::CurrentRace()->Type(), GlobalRaces::CurrentRace());
    bothEnds("contest_weekly", GlobalContests::Weekly());
    dayBefore("propeller", Game::User->Offers->GetByType("collect"));
    dayBefore("offer_team", Game::User->Offers->GetByType("to"));
    dayBefore("offer_team", Game::User->Offers->GetByType("ladder"));
    EXPECT_EQ(SecondsUntilEach(), expected);
    // Three for lives, four returns and four ends make 11 in any case, so at least one day-before
    // reminder must be among them.
    EXPECT_GE(expected.size(), 12u);
    EXPECT_FALSE(Game::Global->Cups->HasActiveCup()) << "who sees the icon needn't take part";

    const auto& device = dynamic_cast<SimulatedNotifications&>(*OutsideServices::All().notifications);
    Game::ApplicationUnFocus.Raise();
    EXPECT_EQ(device.scheduled.size(), expected.size());
    // The two team offers share a reminder name but have ids of their own, so neither replaces the
    // other on the device.
    for (const auto& [id, type] : {std::pair(14000, "collect"), {15000, "to"}, {16000, "ladder"}})
        EXPECT_EQ(device.scheduled.at(id).title, Game::User->Offers->GetByType(type)->Title());
    Game::ApplicationFocus.Raise();
    EXPECT_TRUE(device.scheduled.empty());
}
