/*
 * Checks the general helpers: timed waits, promises that settle once, look-ups and picks in lists
 * and maps, version numbers, addresses and language codes. Waits run on game time and need a host
 * object, so their tests step the engine and the time scale. The others are plain calls compared
 * with expected values, often from a table.
 */
#include "GameTest.h"
#include "engine/core/LogRecorder.h"
#include "engine/scene/Object.h"
#include "engine/time/Clock.h"

#include <gmock/gmock.h>

using UtilsTest = GameTest;
using testing::ElementsAre;

TEST_F(UtilsTest, WaitsCountGameTimeOnTheirHost) {
    // Only a wait of exactly zero is over at once; a negative one still takes a frame, just like a
    // tiny positive one.
    EXPECT_TRUE(Utils::Wait(0).IsResolved());
    const auto soon = Utils::Wait(0.001f), second = Utils::Wait(1), negative = Utils::Wait(-1);
    EXPECT_TRUE(soon.IsPending() && negative.IsPending());
    Engine::Frame();
    EXPECT_TRUE(soon.IsResolved() && negative.IsResolved());
    // Stopped game time stops the waits too, so the three seconds that follow do not count towards
    // the one second wait.
    Clock::SetTimeScale(0);
    Engine::RunSeconds(3);
    EXPECT_TRUE(second.IsPending());
    Clock::SetTimeScale(1);
    Engine::RunSeconds(1.1);
    EXPECT_TRUE(second.IsResolved());
}

TEST_F(UtilsTest, WithoutAHostAWaitNeverEnds) {
    const auto log = Make<LogRecorder>();
    // Takes away the object that waits run on. The wait is still handed out, but it stays pending
    // and the reason is logged.
    Utils::SetMainContainer(nullptr);
    const auto wait = Utils::Wait(0.1f);
    Engine::RunSeconds(1);
    EXPECT_TRUE(wait.IsPending());
    EXPECT_TRUE(log->Has("_mb is null or inactive"));
}

TEST_F(UtilsTest, SettlingTwiceKeepsTheFirstEnding) {
    const auto rejected = Promise<>::Rejected();
    Utils::ResolveOnce(rejected);
    EXPECT_TRUE(rejected.IsRejected());
    const auto resolved = Promise<int>::Resolved(1);
    // The promise already holds 1, so neither the new value nor the rejection changes it.
    Utils::ResolveOnce(resolved, 2);
    Utils::RejectOnce(resolved);
    EXPECT_EQ(resolved.Get(), 1);
}

TEST_F(UtilsTest, ListsGiveNothingWhereNothingIs) {
    std::vector<int> list, one{7};
    EXPECT_EQ(Utils::Shift(list), 0);
    EXPECT_EQ(Utils::RandomElement(list), 0);
    EXPECT_EQ(Utils::TakeRandomElement(one), 7);
    // The call above took out the only element, so this shows that it was removed and not merely
    // read.
    EXPECT_TRUE(Utils::IsNullOrEmpty(one));
    EXPECT_EQ(Utils::MinBy(list, [](int i) { return i; }), 0);
    EXPECT_EQ(Utils::RandomElementByWeight(list, [](int i) { return i; }), 0);
    // Unlike the helpers above, a range beyond the end throws instead of giving a default.
    EXPECT_THROW(Utils::GetRange(list, 0, 1), std::out_of_range);
}

TEST_F(UtilsTest, ListsAreComparedByWhatIsInThem) {
    using List = std::vector<int>;
    // The sizes and the values that occur are compared, but not how often each occurs: two ones
    // and one two match one one and two twos.
    EXPECT_TRUE(Utils::IsIdenticalContent(List{1, 1, 2}, List{1, 2, 2}));
    EXPECT_FALSE(Utils::IsIdenticalContent(List{1, 2}, List{1, 2, 2}));
    const std::vector<std::string> texts{"ccc", "a", "b"};
    // Both "a" and "b" have the smallest size; the first one wins.
    EXPECT_EQ(Utils::MinBy(texts, &std::string::size), "a");
}

TEST_F(UtilsTest, ThresholdsGiveTheHighestThatWasReached) {
    // The entries are deliberately out of order: the greatest key not above the value must win, so
    // 15 finds 10, wherever it stands. Below the lowest key there is no entry and the pointer is
    // null.
    const OrderedMap<int, char> map{{20, 'c'}, {0, 'a'}, {10, 'b'}};
    struct {
        int value;
        char found;
    } const cases[] = {{-1, 0}, {0, 'a'}, {15, 'b'}, {20, 'c'}, {999, 'c'}};
    for (const auto& [value, found] : cases) {
        const auto* entry = Utils::TryGetDictionaryValueMoreOrEqual(map, value);
        EXPECT_EQ(entry ? entry->second : 0, found) << value;
    }
}

TEST_F(UtilsTest, PicksFollowTheirWeights) {
    // The weights add up to 4, so of 4000 picks about 1000 should fall on weight 1 and 3000 on
    // weight 3. An entry of weight 0 has no chance.
    const std::vector<int> weights{0, 1, 0, 3};
    int picked[4] = {};
    for (int i = 0; i < 4000; ++i) {
        int index = -1;
        const int weight = Utils::RandomElementByWeight(weights, [&](int w) { return w; });
        for (int j = 0; j < 4; ++j)
            if (weights[j] == weight) index = j;
        ++picked[index];
    }
    // The spread of such a count is about 27, the root of 4000 * 0.25 * 0.75, so a margin of 150
    // hardly ever fails by chance.
    EXPECT_NEAR(picked[1], 1000, 150);
    EXPECT_NEAR(picked[3], 3000, 150);
}

TEST_F(UtilsTest, ShufflingKeepsEverything) {
    std::vector<int> list{1, 2, 3, 4, 5};
    EXPECT_THAT(Utils::Shuffle(list), testing::UnorderedElementsAre(1, 2, 3, 4, 5));
}

TEST_F(UtilsTest, VersionsBecomeNumbers) {
    struct {
        const char* version;
        // Each part takes three decimal digits, so 1.2.3 gives 1002003. The lenient way fills
        // missing parts with zeros, 1.2 giving 1002000, while the strict way joins only what is
        // there, giving 1002, and refuses empty or non-numeric parts.
        int lenient, strict; ///< -1: refused
    } const cases[] = {{"1.2.3", 1002003, 1002003},
                       {"1.2", 1002000, 1002},
                       {"5", 5000000, 5},
                       {"1..2", 1000000, -1},
                       {"x", 0, -1},
                       {"", 0, -1},
                       {"1.10.0", 1010000, 1010000},
                       {"1.9.9", 1009009, 1009009}};
    for (const auto& [version, lenient, strict] : cases) {
        EXPECT_EQ(Utils::ConvertVersion(version), lenient) << version;
        int result = -1;
        // A refusal leaves the -1 in place; an exception of another type is not caught and fails
        // the test.
        try {
            result = Utils::GetIntVersion(version);
        } catch (const std::invalid_argument&) {
        }
        EXPECT_EQ(result, strict) << version;
    }
}

TEST_F(UtilsTest, AddressesEscapeTheirValues) {
    EXPECT_EQ(Utils::GetURL("http://a/b", {}), "http://a/b?");
    // Characters are escaped by their UTF-8 bytes, so é takes two escapes, while the marks in
    // "-._~" stay as they are.
    EXPECT_EQ(Utils::GetURL("http://a/b", {{"n", "1 (é)!"}, {"m&", "-._~"}}),
              "http://a/b?n=1%20%28%C3%A9%29%21&m&=-._~");
    EXPECT_EQ(Utils::Hash(""), "d41d8cd98f00b204e9800998ecf8427e");
}

TEST_F(UtilsTest, LanguagesHaveTheirOldCodes) {
    EXPECT_EQ(Utils::To2LetterISOCode(6), "ZH");
    EXPECT_EQ(Utils::To2LetterISOCode(17), "IW");
    EXPECT_EQ(Utils::To2LetterISOCode(39), "VI");
    EXPECT_EQ(Utils::To2LetterISOCode(40), "EN");
    EXPECT_EQ(Utils::To2LetterISOCode(43), "HI");
    EXPECT_EQ(Utils::Localize("ok"), "ok");
}
