#pragma once

#include "core/Game.h"
#include "engine/time/Clock.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "social/chat/UserChat.h"
#include "social/teams/UserCommunity.h"
#include "standin/teams/TeamChanges.h"
#include "stories/StoryTest.h"
#include "ui/windows/teams/team/CommunityInfoWindow.h"

/// A player at level 30 among the stand-in's teams.
class TeamStory : public StoryTest {
protected:
    TeamStory() {
        hand.StartAt(30);
        hand.ReachMenu();
        hand.Wait(6); // until the server has heard of the level
    }

    void SkipTheWelcome() {
        Game::User->Settings->WasCommunityJoinReward = true;
        hand.Tap("TeamsButton");
    }
    /// The first open team, in its chat. Nobody there has done anything yet.
    void Join() {
        StandInTeams(hand.Server()).Require(1).Plans = {{hand.Now() + 60, PlannedDeed::What::Whim}};
        SkipTheWelcome();
        hand.Tap("Team1/BtnJoin");
        hand.WaitFor<CommunityInfoWindow>();
        hand.Back();
        hand.Wait(1);
    }
    TeamChanges Life() {
        return {hand.Server(), StandInTeams(hand.Server()).RequireOf(CurrentUid()), Clock::Utc()};
    }
    std::string Mate(std::size_t place) { return Life().Team.Members.At(place).first; }
    static UserChat& Chat() { return *Game::User->Community->Chat.Get(); }
    static void WaitForText(const std::string& words, double seconds = 30) {
        Hand::WaitUntil(words, [&] { return Hand::SeesText(words); }, seconds);
    }
};
