/*
 * Checks that events, user numbers and device identifiers reach the right outside service, and
 * that sharing opens one sheet at a time. The services are simulated: Simulation::Answer lays down
 * in advance how the next request to one of them ends, and the fixture's references show what it
 * received. Services that start late or not at all are part of the tests.
 */
#include "engine/core/LogRecorder.h"
#include "engine/device/SimulatedServices.h"
#include "platform/MobileShare.h"
#include "platform/PlatformTest.h"
#include "platform/analytics/AttributionPartner.h"
#include "platform/analytics/MobileAnalytics.h"
#include "profile/UserRegisterData.h"

namespace {
class AnalyticsTest : public PlatformTest {
protected:
    // Puts events into one line in the order they were sent, such as "level n=5;", so that one
    // comparison covers names, values and order.
    static std::string Heard(const std::vector<SentEvent>& events) {
        std::string text;
        for (const SentEvent& event : events) {
            text += event.name;
            for (const auto& [key, value] : event.values) text += " " + key + "=" + value;
            text += ";";
        }
        return text;
    }

    SimulatedAttribution& attribution =
        dynamic_cast<SimulatedAttribution&>(*OutsideServices::All().attribution);
    SimulatedAnalytics& cloud = dynamic_cast<SimulatedAnalytics&>(*OutsideServices::All().analytics);
    SimulatedAnalytics& social = dynamic_cast<SimulatedAnalytics&>(*OutsideServices::All().socialAnalytics);
};
} // namespace

TEST_F(AnalyticsTest, EachPartnerGetsWhatTheServerAddressesToIt) {
    // The check takes a second, so the events below arrive before the cloud service has started
    // and have to be kept for it.
    Simulation::Answer("analytics check", {.delay = 1});
    Game::Mobile->AnalyticsInit();
    const auto log = Make<LogRecorder>();
    Game::Mobile->Analytics->SetUserId("42");
    Game::Mobile->Analytics->HandleServerEvents(Json::Parse(R"({
        "nobody": [{"ev_name": "lost"}],
        "af_event": [{"ev_name": "level", "ev_data": {"n": 5}}, 7, {"ev_name": "after the broken one"}],
        "fb_event": [{"ev_name": "first", "ev_data": null}, {"ev_name": "second"}],
        "facebook_event": [{"ev_name": "paid", "ev_data": {"sum": "0.99"}}]})"));
    // The bare 7 in the list ends it: the event before it is sent, the one after it isn't.
    EXPECT_EQ(Heard(attribution.sent), "level n=5;");
    EXPECT_EQ(Heard(social.sent), "paid sum=0.99;");
    EXPECT_EQ(log->Count(LogKind::Warning), 2);

    EXPECT_EQ(Heard(cloud.sent), "") << "they wait until it has started";
    Engine::RunSeconds(1.5);
    EXPECT_EQ(Heard(cloud.sent), "first;second;");
    // Both services must have got "42", the cloud one although it started later.
    EXPECT_EQ(cloud.user + attribution.user, "4242");
}

TEST_F(AnalyticsTest, AServiceThatIsNotAvailableIsLeftAlone) {
    Simulation::Answer("analytics check", {Ending::Failure, "UnavailableDisabled"});
    // The second round stands for a reload, which must not start attribution again.
    for (int load = 0; load < 2; ++load) {
        Game::Mobile->AnalyticsInit();
        Game::Mobile->Init();
        Engine::RunFrames(5);
    }
    EXPECT_FALSE(cloud.collects);
    EXPECT_EQ(Game::User->RegisterData->CloudMessagingToken(), "");
    EXPECT_EQ(Sent("af").size(), 1u) << "attribution starts once, and without the other";
    EXPECT_EQ(AttributionPartner::ConversionData.Print(),
              R"({"data":{"status":"organic"},"uid":"simulated-device"})");
}

TEST_F(AnalyticsTest, ThePersonIsAskedAboutTrackingOnce) {
    attribution.tracking = TrackingStatus::NotDetermined;
    Simulation::Answer("tracking prompt", {.delay = 1});
    // Would leave a second prompt hanging. Both calls are made while the first prompt is open, so
    // they must share its answer; otherwise one of them would get no result.
    Simulation::Answer("tracking prompt", {Ending::Never});
    const auto first = MobileAnalytics::GetAdvertisingId(), second = MobileAnalytics::GetAdvertisingId();
    Engine::RunSeconds(2);
    EXPECT_EQ(first.Get(), attribution.advertisingId);
    EXPECT_EQ(second.Get(), attribution.advertisingId);

    attribution.tracking = TrackingStatus::NotDetermined;
    // The status is undecided again, but the person has been asked already, so the result is empty
    // at once and no frame is run for it.
    EXPECT_EQ(MobileAnalytics::GetAdvertisingId().Get(), "");
}

TEST_F(AnalyticsTest, OneSheetForSharingIsOpenAtATime) {
    const auto first = Game::Mobile->Share->ShareText("Join me", "link");
    // The first sheet is still open, so this call gets its refusal immediately instead of waiting
    // in line.
    EXPECT_EQ(Game::Mobile->Share->ShareText("Join me", "link").Get(), ShareResult::NotShared);
    Engine::RunFrames(2);
    EXPECT_EQ(first.Get(), ShareResult::Shared);
    Simulation::Answer("share", {Ending::Never});
    EXPECT_TRUE(Game::Mobile->Share->ShareText("Join me", "link").IsPending());
    // A sheet that never answers must block others no longer than LongestWait; one second more and
    // the next is let through.
    Engine::RunSeconds(MobileShare::LongestWait + 1);
    const auto next = Game::Mobile->Share->ShareText("Join me", "link");
    Engine::RunFrames(2);
    EXPECT_EQ(next.Get(), ShareResult::Shared) << "although nobody has told what became of the last one";
}
