/*
 * Checks when local reminders are due, when they are left with the device and taken back, and what
 * is reported about one that was received. The clock is held at noon of a fixed day, so expected
 * times can be written as hours of that day. The first tests call the scheduling functions
 * directly; the later ones raise the game's focus, quit and load events and look into the
 * simulated notification centre.
 */
#include "config/Settings.h"
#include "config/StaticData.h"
#include "core/GameLocalization.h"
#include "engine/device/SimulatedServices.h"
#include "engine/time/Clock.h"
#include "platform/PlatformTest.h"
#include "platform/notifications/MobileNotification.h"
#include "platform/notifications/MobileNotifications.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"

namespace {
constexpr std::int64_t Hour = 3600, Day = 24 * Hour;

class NotificationsTest : public PlatformTest {
protected:
    NotificationsTest() { Clock::HoldUtc(At(12)); }
    // The clock is shared by the whole process, so the hold must not outlast the test.
    ~NotificationsTest() override { Clock::HoldUtc(-1); }

    /// So many hours, minutes and seconds after a midnight of this device, far from any change of its clocks.
    static std::int64_t At(int hours, int minutes = 0, int seconds = 0) {
        constexpr std::int64_t January = 20100 * Day;
        // Moves midnight UTC to the device's own midnight: with an offset of 60 minutes it comes
        // 3600 seconds earlier. Hours may go beyond 24, so At(24 + 8) is eight the next morning.
        return January - Clock::ZoneOffsetMinutes(January) * 60 + hours * Hour + minutes * 60 + seconds;
    }
    static SimulatedNotifications& Centre() {
        return dynamic_cast<SimulatedNotifications&>(*OutsideServices::All().notifications);
    }
};
} // namespace

TEST_F(NotificationsTest, RemindersComeNeitherTooSoonNorInTheNight) {
    const struct {
        int start, end;
        bool separate;
        // The time asked for and the time expected. The end hour is already outside: 21:59 stays,
        // 22:00 moves to eight. At 12:01, a minute from now, a reminder is put off to 12:10. A
        // span from 20 to 2 runs over midnight, so 01:30 stays and 15:05 waits until 20:00.
        std::int64_t due, comes;
    } cases[] = {
        {8, 22, false, At(21, 59), At(21, 59)},     {8, 22, false, At(22), At(24 + 8)},
        {8, 22, false, At(24 + 3, 15), At(24 + 8)}, {8, 22, true, At(23, 42, 30), At(24 + 8, 35, 30)},
        {8, 22, false, At(12, 1), At(12, 10)},      {20, 2, false, At(24 + 1, 30), At(24 + 1, 30)},
        {20, 2, false, At(15, 5), At(20)},          {14, 14, false, At(14, 20), At(14)},
    };
    const auto settings = Make<Settings>();
    for (const auto& one : cases) {
        settings->NotifyStart = one.start;
        settings->NotifyEnd = one.end;
        settings->NotifyStartSeparate = one.separate;
        const auto moved =
            MobileNotifications::CreateConcreteSchedules({{1000, one.due, nullptr}}, *settings);
        EXPECT_EQ(moved.at(0).Timestamp, one.comes) << &one - cases;
    }
}

TEST_F(NotificationsTest, TheMorningIsTheSameHourWhenTheClocksChangeInTheNight) {
    const char* zone = std::getenv("TZ");
    // Copied before setenv, which may make the pointer from getenv invalid.
    const std::optional<std::string> former = zone ? std::optional<std::string>(zone) : std::nullopt;
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    constexpr std::int64_t Change = 1'792'890'000; // 25 October 2026, 03:00 summer time
    Clock::HoldUtc(Change - 6 * Hour);
    GameTime::MarkNotActual();
    // The reminder is due at midnight summer time. Eight hours added to that would give 07:00
    // winter time, because the night is an hour longer; the expected hour is eight on the clock.
    const auto moved =
        MobileNotifications::CreateConcreteSchedules({{1000, Change - 3 * Hour, nullptr}}, *Make<Settings>());
    EXPECT_EQ(moved.at(0).Timestamp, Change + 6 * Hour); // 08:00 in winter time
    // The zone belongs to the whole process. The check above is an EXPECT, so this line is reached
    // even when it fails.
    former ? setenv("TZ", former->c_str(), 1) : unsetenv("TZ");
    tzset();
}

TEST_F(NotificationsTest, RemindersComeInTimeOnADeviceWhoseClockIsWrong) {
    // The server says ten while the device says twelve. What is due at eleven by the server must
    // be set for thirteen on the device, whose clock sets off the reminder.
    GameTime::UpdateFromServer(At(10));
    GameTime::MarkNotActual();
    const auto moved =
        MobileNotifications::CreateConcreteSchedules({{1000, At(11), nullptr}}, *Make<Settings>());
    EXPECT_EQ(moved.at(0).Timestamp, At(13));
}

TEST_F(NotificationsTest, RepeatsHaveNumbersOfTheirOwn) {
    const MobileNotification daily{.Id = 5, .Time = [] { return At(13); }, .RepeatCount = 2};
    std::vector<std::pair<int, std::int64_t>> due;
    for (const auto& each : daily.GetSchedules()) due.emplace_back(each.NotificationId, each.Timestamp);
    // Numbers start at Id * 1000 and go up by one. RepeatCount counts the further days, so 2 gives
    // three reminders.
    EXPECT_EQ(due, (decltype(due){{5000, At(13)}, {5001, At(24 + 13)}, {5002, At(48 + 13)}}));
}

TEST_F(NotificationsTest, TheyAreLeftAtEachParting) {
    Game::Mobile->Init();
    // Losing focus during loading leaves nothing behind, but quitting does, even before the game
    // has loaded.
    Game::ApplicationUnFocus.Raise();
    EXPECT_TRUE(Centre().scheduled.empty()) << "the game is still loading";
    Game::ApplicationQuit.Raise();
    EXPECT_EQ(Centre().scheduled.size(), 4u);
    EXPECT_EQ(Centre().scheduled[7000].time, At(12) + 7 * Day);

    Game::IsLoaded = true;
    // Finishing the load takes back what was left, as a return to the game does further down.
    EXPECT_TRUE(Centre().scheduled.empty());
    Game::ApplicationUnFocus.Raise();
    EXPECT_EQ(Centre().scheduled.size(), 4u);
    Game::ApplicationFocus.Raise();
    EXPECT_TRUE(Centre().scheduled.empty());

    Game::User->Settings = Make<UserSettings>();
    Game::User->Settings->IsNotificationsOn = false;
    Game::ApplicationUnFocus.Raise();
    EXPECT_TRUE(Centre().scheduled.empty());
}

TEST_F(NotificationsTest, TheOneThatOpenedTheGameIsReportedOnceWhateverItCarries) {
    Centre().openedBy = {.id = 2000, .channel = "General", .data = R"({"type":"notification_full_life"})"};
    Game::Mobile->Init();
    // Loading ends twice here, yet the reminder that opened the game may be reported just once.
    for (const bool isLoaded : {true, false, true}) Game::IsLoaded = isLoaded;
    // Data that can't be read as JSON must not stop the report; it goes out without the extra
    // fields.
    Centre().Received.Raise({.id = 1000, .data = "no JSON"});

    ASSERT_EQ(Sent("notif").size(), 2u);
    EXPECT_EQ(Sent("notif")[0].Print(),
              R"({"notif_type":2000,"channel_id":"General","opened":true,"type":"notification_full_life"})");
    EXPECT_EQ(Sent("notif")[1].Print(), R"({"notif_type":1000,"channel_id":"","opened":false})");
}

TEST_F(NotificationsTest, EachLoadsPlayerGetsThePushToken) {
    Simulation::Answer("push token", {Ending::Failure, "Offline"});
    for (const char* token : {"", "simulated-push-token"}) {
        // Each load has a new player, so the token must be written to the current one. The first
        // request fails and leaves it empty; the second must ask again.
        Game::User = Make<UserData>();
        Game::Mobile->Init();
        Engine::RunFrames(5);
        EXPECT_EQ(Game::User->RegisterData->CloudMessagingToken(), token);
    }
}

TEST_F(NotificationsTest, EveryKindHasItsTexts) {
    for (const char* locale : {"en", "ru"}) {
        GameLocalization::Locale = locale;
        Game::Localization = Make<GameLocalization>();
        Game::Static = Make<StaticData>();
        Game::Static->UpdateGroupByStaticRules();
        // Static data is loaded over several frames, so they are run by hand until it is there.
        for (const auto loading = Game::Static->GetStaticData(); loading.IsPending();) Engine::Frame();
        for (const MobileNotification& kind : MobileNotification::All())
            EXPECT_THAT(kind.Title() + kind.Text(), testing::Not(testing::HasSubstr("@"))) << kind.Name;
    }
}
