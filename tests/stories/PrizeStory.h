/*
 * Plays timed contests to the point where their prize can be taken, then checks that the coins the
 * game's own objects promise are the coins the saved game gains. A table describes each contest as
 * a set of callbacks: join it, outscore the others, read the prize, and the buttons that take it.
 * The fixture drives them all by the same steps. Entering a contest stores its run, from which the
 * next run is later found, so one of the entering methods has to come first.
 */
#pragma once

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/races/GlobalRaces.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserSettings.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "standin/events/EventCalendar.h"
#include "stories/CompetitionStory.h"

using Coins = int;

// Items other than Money1 are left out, so 500 coins and 2 bombs give 500, and an empty prize
// gives 0.
inline Coins CoinsIn(const std::vector<ItemCount>& prize) {
    Coins coins = 0;
    for (const ItemCount& item : prize)
        if (item.ItemId == Game::Static->Items->Money1()->Id) coins += item.Count;
    return coins;
}

// A missing prize counts as 0 coins; one that is there goes through the overload above as a vector
// of one.
inline Coins CoinsIn(const std::optional<ItemCount>& prize) {
    return prize ? CoinsIn(std::vector{*prize}) : 0;
}

/// One that pays at its end, and how its prize is won and taken.
struct LateContest {
    const char* Type;
    int Level;
    void (*Join)();
    void (*Score)(ServerGlobalData&); ///< more than anybody else has
    Coins (*Shown)();
    std::vector<const char*> Taps; ///< that take the prize

    friend void PrintTo(const LateContest& contest, std::ostream* to) { *to << contest.Type; }
};

inline ServerCommunityEvents& OfTeam(ServerGlobalData& global) {
    return *global.Community->Events;
}

inline const LateContest contests[] = {
    {"king",
     29,
     [] { Competitor::Join("king"); },
     [](ServerGlobalData& global) { global.Cups->RoyalCup->AddScores(900); },
     [] { return CoinsIn(Game::Global->Cups->All.Get("king")->CurrentReward()); },
     {"RoyalCupIcon/Button", "RoyalCupWindow/BtnContinue"}},
    {"tip",
     29,
     [] { Competitor::Join("tip"); },
     [](ServerGlobalData& global) { global.Races->Tip->AddScores(900); },
     [] {
         const UserRaceBase* race = GlobalRaces::OfType("tip");
         // Gives 0 until the race lets its reward be taken, so a prize that isn't ready is not
         // counted as shown.
         return race->CanTakeReward() ? CoinsIn(race->Room.RewardFor(race->Room.Place())) : 0;
     },
     {"RaceTipIcon/Button"}},
    {"weekly",
     29,
     [] { GlobalContests::Weekly()->StartEvent(); },
     [](ServerGlobalData& global) { global.Contests->Weekly->AddScores(900); },
     [] {
         const EventRoom& room = GlobalContests::Weekly()->Room;
         return CoinsIn(room.RewardFor(room.Place()));
     },
     {"RatingsButton", "ClaimButton"}},
    {"chest",
     29,
     [] { UserEvents::CommunityEventTeamChest()->StartEvent(); },
     [](ServerGlobalData& global) { OfTeam(global).TeamChestData->ProgressAdd(900); },
     [] {
         const auto* chest = UserEvents::CommunityEventTeamChest();
         Coins coins = CoinsIn(chest->GetRewardForParticipant(CurrentUid()));
         // Chests in any other state add nothing; the participant's own reward is counted besides
         // them.
         for (const auto& [number, status] : chest->GetUserChestsStatus())
             if (status == ServerCommunityEventTeamChestChestStatus::Available)
                 coins += CoinsIn(chest->RewardsOf(number));
         return coins;
     },
     {"TeamChestIcon/Button"}},
    {"battle",
     29,
     [] { UserEvents::CommunityEventTeamBattle()->StartEvent(); },
     [](ServerGlobalData& global) {
         OfTeam(global).TeamBattleData->ProgressAdd(900, Game::User->Community->Id());
     },
     [] {
         const auto* battle = UserEvents::CommunityEventTeamBattle();
         return CoinsIn(battle->TeamReward()) + CoinsIn(battle->GetRewardForParticipant(CurrentUid()));
     },
     {"TeamBattleHUDIcon/Button"}},
};

class PrizeStory : public CompetitionStory {
protected:
    void Enter(const LateContest& contest) {
        hand.SkipTo(contest.Level);
        run = EventCalendar::Upcoming(contest.Type, hand.Now());
        // Lands 60 past the start of the run. For a run that began longer ago the difference is
        // negative, as 1000 + 60 - 1500 = -440, and max makes it 0, since the clock isn't to go
        // back.
        hand.Pass(std::max<std::int64_t>(0, run.TimeStart + 60 - hand.Now()));
        hand.Start();
        hand.ReachMenu();
        Game::User->Settings->WasCommunityJoinReward = true;
        Game::Global->Communities->GetCommunityForOffer();
        hand.Wait(2);
        hand.ReachMenu();
        contest.Join();
        hand.Wait(1);
    }
    /// And wins a level.
    void Join(const LateContest& contest) {
        Enter(contest);
        hand.PlayLevel();
        hand.Wait(6);
    }
    /// Gives what it is to bring.
    Coins WinOffline(const LateContest& contest) {
        Enter(contest);
        hand.Wait(6);
        // The line is cut before the score is raised, so the change is made to the data the game
        // holds while it is offline.
        hand.SetOnline(false);
        contest.Score(Game::ServiceProvider->Data()->GetGlobal());
        hand.PlayLevel();
        return contest.Shown();
    }
    void PassUntilNextRun(const LateContest& contest) {
        // The search begins 60 after the end of the stored run, so that this run isn't found
        // again. If it ends at 5000, the next starts at 9000 and it is 4000 now, 5060 pass.
        hand.Pass(EventCalendar::Upcoming(contest.Type, run.TimeEnd + 60).TimeStart + 60 - hand.Now());
    }
    void ExpectToGetWhatIsShown(const LateContest& contest) {
        // Both are read before the first tap, because the taps take the prize and change the
        // balance.
        const Coins shown = contest.Shown(), before = Saved("Money1");
        for (const char* button : contest.Taps) hand.Tap(button);
        hand.ReachMenu();
        EXPECT_EQ(Saved("Money1") - before, shown);
    }

    ServerScheduleItem run;
};
