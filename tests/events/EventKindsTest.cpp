/*
 * Goes through the event types that the record classes declare and checks that the rest of the
 * program is ready for them: templates, pictures, texts, reminders, sorting, and the calendar and
 * rooms of StandInServer. The types come from the fields of the records, so a new field is tested
 * without a change here. The calendar tests ask for times counted from Start and need no running
 * event.
 */
#include "PlayerTest.h"
#include "core/GameLocalization.h"
#include "engine/data/Template.h"
#include "engine/draw/Picture.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventMidnightRace.h"
#include "net/records/ServerCommunity.h"
#include "net/records/ServerLeagues.h"
#include "net/records/ServerTemples.h"
#include "platform/notifications/MobileNotifications.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"
#include "ui/framework/windows/WindowsQueueController.h"

namespace {
/// Tells who adds a kind of event what is still missing.
class EventKindsTest : public PlayerTest {
protected:
    /// The keys of a family's records, which are the types of its events.
    template <class Family>
    static std::vector<std::string> Types() {
        // A family's timetable is a field of the same record, so it has to be taken out or it
        // would be tested as an event.
        std::vector<std::string> types;
        for (const Field& field : Family::Fields().All())
            if (field.key != std::string_view("schedule")) types.push_back(field.key);
        return types;
    }
};
} // namespace

TEST_F(EventKindsTest, EveryRaceIsKnownToAllWhoNameThem) {
    const auto queue = ::Make<WindowsQueueController>();
    queue->Init();
    for (const std::string& type : Types<ServerRaces>()) {
        SCOPED_TRACE(type);
        // A null event means that the type is not registered. ASSERT then ends the whole test,
        // because the checks after it use the object, and the later types are not looked at until
        // this one is mended.
        const Keep<UserRaceBase> race = GlobalRaces().CreateEvent(type);
        ASSERT_TRUE(race) << "GlobalRaces";
        EXPECT_EQ(race->Type(), type);
        // Only races of the midnight kind are asked for the graphic of a loss; for others its
        // absence is no mistake.
        std::vector<std::string> templates{race->IconTemplateName(), race->SkeletonGraphicTemplateName()};
        if (dynamic_cast<const UserEventMidnightRace*>(race.Get()))
            templates.push_back(race->SkeletonLoseGraphicTemplateName());
        for (const std::string& path : templates)
            EXPECT_TRUE(Template::Exists(path)) << "no template " << path;
        EXPECT_TRUE(Picture::Load("hud/icons/" + type)) << "no picture hud/icons/" << type;
        EXPECT_TRUE(std::ranges::count(queue->Names(), type)) << "WindowsQueueController";
        // A race needs two reminders, so "picnic" must have both
        // notification_race_picnic_before_end and notification_race_picnic_end.
        for (const char* when : {"_before_end", "_end"})
            EXPECT_TRUE(std::ranges::count(MobileNotification::All(), "notification_race_" + type + when,
                                           &MobileNotification::Name))
                << "MobileNotification";
        // A text that begins with '@' counts as missing. The first five come from the race itself,
        // the others are built from the type and looked up by key.
        for (const std::string& text :
             {race->Title(), race->Desc(), race->StartDesc(), race->LoseDesc(), race->DescFail(),
              Game::Localize("event_" + type + "_start_text"),
              Game::Localize("race_" + type + "_complete_desc"),
              Game::Localize("race_" + type + "_fail_desc"), Game::Localize("warning_" + type + "_lost"),
              Game::Localize("warning_" + type + "_mice_lost")})
            EXPECT_FALSE(text.starts_with('@')) << "no text " << text;
    }
}

TEST_F(EventKindsTest, TheStandInHasEveryRaceInTurn) {
    const auto server = ::Make<StandInServer>();
    StandInAccount& account = server->Accounts.Create();
    std::set<std::int64_t> beginnings;
    // Takes the type's next run after Start and joins at the second it begins. The insertion fails
    // when another race has the same beginning, which means that two of them share a turn.
    const auto join = [&](const std::string& type) {
        const ServerScheduleItem run = EventCalendar::Upcoming(type, Start);
        EXPECT_TRUE(beginnings.insert(run.TimeStart).second) << type << " has the turn of another";
        StandInCall call{*server, account, run.TimeStart};
        BaseApiResponse answer;
        EventRooms::Join(call, type, run.Id, answer);
    };
    // Join is expected to throw for a race that has no actions, and the message says where to add
    // them.
    for (const std::string& type : Types<ServerRaces>())
        EXPECT_NO_THROW(join(type)) << type << " in standin/events/RaceActions.cpp";
}

TEST_F(EventKindsTest, TheCalendarHasOneRaceAtATimeAndAsManyDaysWithout) {
    const std::vector<std::string> types = Types<ServerRaces>();
    // A race gets two days and two days without any, so a round takes four days for each type.
    // With three races that would be 12 days, 6 of them without a race.
    const auto round = 4 * static_cast<int>(types.size());
    std::map<std::string, int> days;
    for (int day = 0; day < round; ++day) {
        std::string running;
        for (const std::string& type : types) {
            if (!EventCalendar::Running(type, Start + day * CalendarRow::Day)) continue;
            // A name already noted for this day means an overlap; both types are then in the
            // message and in the log. Two days for each type without overlap leave half of the
            // round free.
            EXPECT_EQ(running, "") << "runs at the same time as " << type;
            running = type;
            ++days[type];
        }
    }
    for (const std::string& type : types) EXPECT_EQ(days[type], 2) << "days of " << round << " for " << type;
}

TEST_F(EventKindsTest, TheirRemindersComeOneByOne) {
    std::vector<std::string> types = Types<ServerRaces>();
    // These four are not in the race records, but their reminders reach the same player and must
    // keep their distance too.
    types.insert(types.end(), {"king", "weekly", "chest", "battle"});
    std::map<std::int64_t, std::string> ends;
    // The map sorts by time and keeps one entry for one end, so asking for the same run in several
    // weeks adds no copies. Two types that end together also become one entry, with the name of
    // the later.
    for (const std::string& type : types)
        for (int week = 0; week < 20; ++week)
            ends[EventCalendar::Upcoming(type, Start + week * CalendarRow::Week).TimeEnd] = type;
    MobileNotifications::Schedules due;
    for (const auto& [end, type] : ends) due.push_back({0, end, nullptr});
    // The times are taken as they come back, since the scheduling may move them, and neighbours
    // must be at least an hour apart.
    due = MobileNotifications::CreateConcreteSchedules(std::move(due), *Game::Settings);
    // Starts at 1 because it compares with the one before. The name in the message is found by
    // position, which holds as long as the schedules keep their number and order.
    for (std::size_t i = 1; i < due.size(); ++i)
        EXPECT_GE(due[i].Timestamp - due[i - 1].Timestamp, CalendarRow::Hour)
            << std::next(ends.begin(), static_cast<std::ptrdiff_t>(i))->second;
}

TEST_F(EventKindsTest, EveryIconHasItsPlace) {
    // All five families are looked up in one sorting table by type alone.
    for (const auto& types : {Types<ServerRaces>(), Types<ServerCups>(), Types<ServerContests>(),
                              Types<ServerCommunityEvents>(), Types<ServerTemples>()})
        for (const std::string& type : types)
            EXPECT_TRUE(Game::Static->SortingData->GetByType(type)) << type << " in sorting.json";
}
