/*
 * Checks what scheduled events have in common, with a small event of its own instead of a real
 * race. A timetable goes to the family through UpdateSchedules and decides which run each event
 * follows; records then go through Tell into the event's room. Pass moves the clock that both are
 * measured against. The tests give the timetable before the record, and fetch the event anew where
 * the family may have replaced it.
 */
#include "PlayerTest.h"

#include "events/EventRoom.h"
#include "events/GlobalEventScheduled.h"
#include "events/GlobalSchedule.h"
#include "net/records/BaseApiResponse.h"

using testing::ElementsAre;

namespace {
// An event that keeps nothing but a room: records go straight into it, and having joined means
// that the room has been joined.
struct SampleEvent : UserEventScheduled {
    std::string Type() const override { return "tip"; }
    void ShowMainWindow(const LogParams&) override {}
    bool IsInited() const override { return room.IsJoined(); }
    void Update(const ServerEventData& record) override { room.Update(record, {}); }

    EventRoom room;
};

// Both keys create the same class, so the event under "mouse" also calls itself "tip". Only the
// key in the family tells them apart.
struct SampleFamily : GlobalEventScheduled<SampleEvent, ServerRaces> {
    SampleFamily()
        : GlobalEventScheduled({KindOf<SampleEvent, &ServerRaces::Tip>("tip"),
                                KindOf<SampleEvent, &ServerRaces::Mouse>("mouse")}) {}
};

class EventGroundTest : public PlayerTest {
protected:
    // The times are seconds from Start and may be negative. An empty level leaves the item without
    // one, which differs from needing level 1.
    static ServerScheduleItem Planned(int id, const char* type, int from, int to,
                                      std::optional<int> level = 1) {
        return {.Id = id, .TimeStart = Start + from, .TimeEnd = Start + to, .Type = type, .LevelNeed = level};
    }
    void Tell(std::string_view json) {
        const auto races = ReadJson<ServerRaces>(json);
        family->Update(&races);
    }
    // Looks the event up at each call, so it gives the object that serves now and not one that has
    // been dropped.
    Keep<SampleEvent> Tip() const { return family->All.Get("tip"); }

    const Keep<SampleFamily> family = Make<SampleFamily>();
};
} // namespace

TEST_F(EventGroundTest, TheStateFollowsTheClockWithOrWithoutAnIcon) {
    using enum EventState;
    family->UpdateSchedules({Planned(1, "tip", 0, 10)});
    std::vector<EventState> states;
    // The subscriber hears the present state at once, which puts NotStarted at the head of the
    // list.
    Tip()->State.Subscribe(log, [&](EventState state) { states.push_back(state); });
    Tell(R"({"tip":{"id":5}})");
    Pass(9);
    // From here the event has no icon, yet a second later, at the run's end of 10, its state must
    // still change to NotEnded.
    Tip()->OnRemove();
    Pass(1);
    EXPECT_FALSE(Tip()->NeedShowIcon());
    // An end flag turns NotEnded into Ended, the empty record changes nothing, and an end taken
    // back with a later time starts the event again.
    for (const char* json : {R"({"end":true})", "{}", R"({"end":false,"etm":1900000000})"}) {
        const auto record = ReadJson<ServerCommunityEventData>(json);
        Tip()->UserEvent::Update(&record);
    }
    EXPECT_THAT(states, ElementsAre(NotStarted, Started, NotEnded, Ended, Started));
}

TEST_F(EventGroundTest, EachTypeFollowsTheItemThatCanBeJoinedOrItsOwnFirst) {
    // In the first case item 2 ends at this very second and still counts as open. In the second,
    // item 1 needs level 2 from a player at level 1 and item 2 has no level. In the third neither
    // "tip" has begun, so the first listed is followed, though the other begins sooner.
    const std::pair<std::vector<ServerScheduleItem>, int> cases[] = {
        {{Planned(1, "tip", -9, -1), Planned(2, "tip", -9, 0), Planned(3, "tip", 0, 9)}, 2},
        {{Planned(1, "tip", 0, 9, 2), Planned(2, "tip", 0, 9, {}), Planned(3, "tip", 0, 9)}, 3},
        {{Planned(1, "strange", 0, 9), Planned(2, "mouse", 0, 9), Planned(3, "tip", 5, 9),
          Planned(4, "tip", 1, 9)},
         3},
    };
    for (const auto& [timetable, followed] : cases) {
        family->UpdateSchedules(timetable);
        EXPECT_EQ(Tip()->ScheduleId, followed);
    }
    // The unknown type "strange" adds no event to the two of the family.
    EXPECT_EQ(family->All.Count(), 2u);
}

TEST_F(EventGroundTest, AnObjectServesUntilItsRunIsOver) {
    family->UpdateSchedules({Planned(1, "tip", 0, 9)});
    const Keep<SampleEvent> first = Tip();
    first->OnWindowShow();
    EXPECT_FALSE(first->NeedWindowShow());
    // The first object never had a record, so it moves on to run 2, and its window is due once
    // more.
    family->UpdateSchedules({Planned(2, "tip", 0, 20)});
    EXPECT_TRUE(first->NeedWindowShow());
    // Being disposed does not make the family replace an object as long as the run is the same.
    // Run 3 below does.
    first->IsDisposed = true;
    family->UpdateSchedules({Planned(2, "tip", 0, 20)});
    EXPECT_EQ(Tip().Get(), first.Get());

    family->UpdateSchedules({Planned(3, "tip", 0, 30)});
    const Keep<SampleEvent> second = Tip();
    EXPECT_NE(second.Get(), first.Get());
    // An id of -1 drops the joined event: a fresh object takes over, but it still follows run 3.
    Tell(R"({"tip":{"id":-1}})");
    EXPECT_NE(Tip().Get(), second.Get());
    EXPECT_EQ(family->Current()->ScheduleId, 3);

    // The Keep holds the dropped object alive, so a forgotten subscription to the clock would show
    // here as a change to ended.
    second->SetEndFlag(true);
    Pass(1);
    EXPECT_FALSE(second->IsEnded()) << "a dropped event still ticks";
}

TEST_F(EventGroundTest, ARoomRanksByScoreThenByWhoWasFirst) {
    family->UpdateSchedules({Planned(1, "tip", 0, 9)});
    EventRoom& room = Tip()->room;
    const auto ranking = [&] {
        std::string text;
        for (const EventUserData& line : room.RatingData.GetUsers())
            text += std::to_string(line.Place) + line.User->Name() + " ";
        return text;
    };
    User().SetFirstName("Me");
    // "lost" has the most points but no user data and is left out. Three share 3 points: the
    // player goes first as the only one with a "last", then "a" and "c". The level 50 sent for "7"
    // must not overwrite the player's own.
    Tell(
        R"({"tip":{"id":5,"users":{"data":{"a":{"info":{"fn":"A"}},"b":{"info":{"fn":"B"}},"c":{"info":{"fn":"C"}},
        "7":{"level_data":{"level_id":50}}}},"room":{"sc":{"a":3,"lost":9,"c":3,"7":3,"b":4},"last":{"7":100}}}})");
    EXPECT_EQ(ranking(), "1B 2Me 3A 4C ");
    EXPECT_EQ(std::tuple(room.Place(), room.Scores(), User().Level()), std::tuple(2, 3, 1));

    // New scores replace the old ones entirely, so "b" and the player drop out and the place
    // becomes 0. The users are not sent again and are still known.
    Tell(R"({"tip":{"room":{"sc":{"a":1,"c":2}}}})");
    EXPECT_EQ(ranking(), "1C 2A ");
    EXPECT_EQ(room.Place(), 0);

    // The Ref does not keep the rival alive, so it turns empty when the room lets go. The player
    // was listed in the same room and must outlive it, which the coin shows.
    const Ref<UserData> rival = room.RatingData.LeagueUsers.Get("a");
    room.Dispose();
    EXPECT_FALSE(rival);
    Give(Coins, 1);
    EXPECT_EQ(Count(Coins), 501);
}

TEST_F(EventGroundTest, WhatTheServerSharesIsSavedOnce) {
    // Both items have id 4, so a search needs the type as well: the end of "battle" is 8 and that
    // of "chest" 9. An answer without a timetable leaves the stored one alone.
    Receive(
        R"({"global":{"schedule":[{"id":4,"type":"chest","etime":9},{"id":4,"type":"battle","etime":8}]}})");
    EXPECT_EQ(server->Sent(), "local_save_global");
    Receive(R"({"global":{}})");
    EXPECT_EQ(Game::Global->Schedule->TryGetScheduleForTypeSid("battle", 4)->TimeEnd, 8);
}
