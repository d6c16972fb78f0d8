/*
 * Tests a clock that keeps its answer for about a second and follows the server's time once it has
 * been told one. Clock::HoldUtc fixes the device's time, and GameTime::MarkNotActual makes the
 * next Now look afresh.
 */
#include "foundation/GameTime.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/time/Clock.h"
#include "foundation/FoundationTest.h"

class GameTimeTest : public FoundationTest {
protected:
    // Lets go of the held time, so that later tests do not inherit it.
    ~GameTimeTest() override { Clock::HoldUtc(-1); }
    TemporaryFolder _folder;
};

TEST_F(GameTimeTest, AllWhoAskWithinATickAgree) {
    Clock::HoldUtc(1000);
    EXPECT_EQ(GameTime::Now(), 1000);
    Clock::HoldUtc(1001);
    EXPECT_EQ(GameTime::Now(), 1000);
    Engine::RunSeconds(1.1);
    EXPECT_EQ(GameTime::Now(), 1001);
    Clock::HoldUtc(5000);
    GameTime::MarkNotActual();
    EXPECT_EQ(GameTime::Now(), 5000);
}

TEST_F(GameTimeTest, TheServersClockCounts) {
    Clock::HoldUtc(1000);
    EXPECT_EQ(GameTime::ServerTime(), 0);
    EXPECT_EQ(GameTime::Now(), 1000);
    // Zero is no time: it neither sets the server's clock here nor erases the 1500 further down.
    GameTime::UpdateFromServer(0);
    GameTime::UpdateFromServer(1500);
    EXPECT_EQ(GameTime::Now(), 1000);
    GameTime::MarkNotActual();
    EXPECT_EQ(GameTime::Now(), 1500);
    EXPECT_EQ(GameTime::ServerTime(), 1500);
    GameTime::UpdateFromServer(0);
    EXPECT_EQ(GameTime::ServerTime(), 1500);

    // 2147483649, just above the largest signed 32-bit number, so a narrower type on the way would
    // spoil it.
    const std::int64_t after2038 = 0x80000001;
    GameTime::UpdateFromServer(after2038);
    GameTime::MarkNotActual();
    EXPECT_EQ(GameTime::Now(), after2038);
    EXPECT_EQ(GameTime::ServerTime(), after2038);
}

TEST_F(GameTimeTest, ATimeThatIsNoneIsNotTaken) {
    constexpr auto most = std::numeric_limits<std::int64_t>::max(), least = -most - 1;
    Clock::HoldUtc(1000);
    for (const std::int64_t told : {most, least, -1L}) {
        GameTime::UpdateFromServer(told);
        GameTime::MarkNotActual();
        EXPECT_EQ(GameTime::Now(), 1000) << told;
    }
    // The server is now 500 behind the device. With the device at 0 that would make -500, but Now
    // stops at 0.
    GameTime::UpdateFromServer(500);
    Clock::HoldUtc(0); // the device's clock is set back after that
    GameTime::MarkNotActual();
    EXPECT_EQ(GameTime::Now(), 0);
    EXPECT_EQ(GameTime::Until(most), most);
    EXPECT_EQ(GameTime::Until(least), 0);
}
