/*
 * Tests reading and writing records as JSON, their shortened form for logs, and the conversion of
 * loose values to a requested type. Small records and an enum declared here stand for real ones.
 */
#include "foundation/BoolConverter.h"
#include "foundation/UtilsRecords.h"

#include <gtest/gtest.h>

namespace {
struct Shared {
    int points = 0;
    RECORD(Shared);
};
RECORD_FIELDS(Shared, FIELD(points));

struct Answer {
    bool ResetMoves = false;
    std::optional<Shared> Global;
    RECORD(Answer);
};
// KEY sets the name used in JSON. HiddenInLogs affects ToJTokenForLogs, which writes null for the
// field, while WriteJson still writes it in full.
RECORD_FIELDS(Answer, KEY("reset_moves", ResetMoves).As(BoolConverter), KEY("global", Global).HiddenInLogs());

enum class Kind3 { Zero, One, Nine = 9 };
} // namespace
ENUM_NAMES(Kind3, ENUM_NAME(Zero), ENUM_NAME(One), ENUM_NAME(Nine));

TEST(JournalRecords, FlagsTravelAsNumbers) {
    // A flag is true when its value is the number 1, also as text or as 1.0. A JSON true is not,
    // and neither is 2.
    struct {
        const char* value;
        bool flag;
    } const cases[] = {{"1", true},  {"\"1\"", true}, {"1.0", true},      {"true", false},
                       {"2", false}, {"0", false},    {"\"true\"", false}};
    for (const auto& [value, flag] : cases) {
        const auto answer = ReadJson<Answer>("{\"reset_moves\":" + std::string(value) + "}");
        EXPECT_EQ(answer.ResetMoves, flag) << value;
    }
    EXPECT_EQ(WriteJson(Answer{true, {}}), R"({"reset_moves":1,"global":null})");
}

TEST(JournalRecords, TheJournalLeavesOutWhatIsShared) {
    const Answer answer{false, Shared{7}};
    EXPECT_EQ(UtilsRecords::ToJTokenForLogs(answer).text, R"({"reset_moves":0,"global":null})");
    EXPECT_EQ(WriteJson(answer), R"({"reset_moves":0,"global":{"points":7}})");
    EXPECT_FALSE(ReadJson<Answer>(R"({"global":null})").Global);
    // Null means no value, but a list where a record belongs is an error.
    EXPECT_THROW(ReadJson<Answer>(R"({"global":[]})"), JsonError);
}

TEST(JournalRecords, UntypedValuesBecomeWhatIsAskedFor) {
    EXPECT_EQ(UtilsRecords::Parse<int>("12"), 12);
    EXPECT_EQ(UtilsRecords::Parse<int>("letters"), 0);
    // Halves round to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    EXPECT_EQ(UtilsRecords::Parse<int>(2.5), 2);
    EXPECT_EQ(UtilsRecords::Parse<int>(3.5), 4);
    // Too large for int, so it becomes 0 instead of wrapping round.
    EXPECT_EQ(UtilsRecords::Parse<int>(3000000000), 0);
    EXPECT_EQ(UtilsRecords::Parse<std::int64_t>(3000000000), 3000000000);
    EXPECT_FLOAT_EQ(UtilsRecords::Parse<float>("0.7"), 0.7f);
    EXPECT_EQ(UtilsRecords::Parse<Kind3>(9), Kind3::Nine);
    // No Kind3 has the value 5, so the result falls back to Zero.
    EXPECT_EQ(UtilsRecords::Parse<Kind3>(5), Kind3::Zero);
    EXPECT_EQ(UtilsRecords::Parse<int>(nullptr), 0);
}
