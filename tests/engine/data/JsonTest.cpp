/*
 * Checks reading, lookup and printing of JSON, mostly by tables of texts with their expected
 * results. Printing what was read should give back the same text, which serves as the check both
 * for good input and for damaged input that still parses.
 */
#include "engine/data/Json.h"

#include <gtest/gtest.h>

#include <cmath>

TEST(Json, KeepsWhatItRead) {
    // Already spelled the way Print writes, so the output must match to the letter. Keys keep
    // their order instead of being sorted, and both ends of the 64-bit range stay exact.
    const char* texts[] = {
        R"({"b":1,"a":[true,false,null],"":{"x":{}},"0":[]})",
        R"([0,-1,9223372036854775807,-9223372036854775808,0.1,1e+30,-0.0])",
        R"("\"\\\b\f\n\r\t\u0001/ж😀")",
    };
    for (const char* text : texts) EXPECT_EQ(Json::Parse(text).Print(), text);
}

TEST(Json, ReadsTheNearestReal) {
    // Compared with strtod for equality, without tolerance, so an error in the last bit fails.
    for (const char* text : {"0.07", "-2.675", "1.5e3", "0.00000000000003", "9999999999999.99",
                             "9007199254740.993", "0.30000000000000004", "123456789012345678901.5"})
        EXPECT_EQ(Json::Parse(text).Real(), std::strtod(text, nullptr)) << text;
}

TEST(Json, ReadsEveryWayToWriteAText) {
    // Each stray surrogate half or broken byte sequence becomes one U+FFFD, and reading goes on
    // right behind it: after \xC3 the "(" is kept. A bare tab stays, while other control
    // characters are replaced.
    struct {
        const char* json;
        std::string text;
    } cases[] = {
        {R"("\u0416\/\ud83d\ude00")", "Ж/😀"},
        {R"("\ud83d!")", "\uFFFD!"}, // half a character
        {R"("\ude00\ud83d\u0041")", "\uFFFD\uFFFDA"},
        {"\"a\xFF\xC3(\"", "a\uFFFD\uFFFD("},     // bytes that are no UTF-8
        {"\"a\x01\tb\x1F\"", "a\uFFFD\tb\uFFFD"}, // bare control letters
        {"\xEF\xBB\xBF \"mark\"", "mark"},
        {R"("a\u0000b")", std::string("a\0b", 3)},
    };
    for (const auto& [json, text] : cases) EXPECT_EQ(Json::Parse(json).Text(), text) << json;
}

TEST(Json, LooksUpWithoutFailing) {
    const Json json = Json::Parse(R"({"n":"12","r":1.5,"list":[7],"yes":true})");
    EXPECT_EQ(json["n"].Integer(), 12);
    EXPECT_EQ(json["r"].Integer(), 1);
    EXPECT_EQ(json["r"].Text(), "1.5");
    EXPECT_EQ(json["list"][0].Real(), 7);
    EXPECT_TRUE(json["yes"].Flag());
    // Looking into something absent gives null again, so a chain of lookups needs no checks
    // between.
    EXPECT_TRUE(json["no"]["such"][3].IsNull());
    EXPECT_EQ(json["no"].Integer(-1), -1);
    EXPECT_EQ(json["list"].Text("other"), "other");
}

TEST(Json, IndentsForReading) {
    Json json;
    json.Set("a", 1);
    json.Set("b", Json::List{Json(), "x"});
    json.Set("c", Json::Map());
    EXPECT_EQ(json.Print(JsonStyle::Indented), R"({
  "a": 1,
  "b": [
    null,
    "x"
  ],
  "c": {}
})");
}

TEST(Json, WritesNumbersShortAndExact) {
    JsonWriter writer;
    writer.BeginList();
    // Must be written as a float: widened to double first, it would print as 0.10000000149011612.
    writer.Real(0.1f);
    writer.Real(0.1);
    writer.Real(16777216.f);
    writer.Real(1.f / 3);
    // JSON has no number for infinity, so it is written as a text.
    writer.Real(INFINITY);
    writer.Unsigned(~0ull);
    writer.EndList();
    EXPECT_EQ(writer.Result(), R"([0.1,0.1,16777216.0,0.33333334,"inf",18446744073709551615])");
}

TEST(Json, TellsWhereATextIsBroken) {
    // Errors read line:column, then the path to the value in brackets. Columns count characters,
    // not bytes: in the case with "ж" the closing brace is byte 9 but column 8. An unclosed text
    // is reported at its opening quote.
    struct {
        std::string text;
        const char* error;
    } cases[] = {
        {"", "1:1: the text ends where a value was expected"},
        {"{", "1:2: the text ends where a key was expected"},
        {"{\"a\":[1,2\n,]}", "2:2 (a.2): a value was expected"},
        {"{\"ж\":1,}", "1:8: a key was expected"},
        {"{\"a\" 1}", "1:6 (a): \":\" was expected"},
        {"{a:1}", "1:2: a key was expected"},
        {"{\"a\":{\"b\":tru}}", "1:11 (a.b): a value was expected"},
        {"[1 2]", "1:4 (0): \",\" or \"]\" was expected"},
        {"[1}", "1:3 (0): \",\" or \"]\" was expected"},
        {"1 1", "1:3: there is more text after the value"},
        {"[01]", "1:2 (0): a number cannot begin with 0"},
        {"[1.]", "1:4 (0): a digit was expected"},
        {"[-]", "1:2 (0): a number was expected"},
        {"1e", "1:3: the text ends where a digit was expected"},
        {"1e999", "1:1: the number is too big"},
        {"\"abc", "1:1: the text is not closed"},
        {"\"ab\nc\"", "1:1: the text is not closed"},
        {"\"\\x\"", "1:2: unknown escape in a text"},
        {"\"\\u12", "1:2: unknown escape in a text"},
        {"\"\\", "1:2: unknown escape in a text"},
        {"\"\\u-123\"", "1:2: unknown escape in a text"},
        {std::string(100000, '['), "nested too deeply"},
    };
    for (const auto& [text, expected] : cases) {
        std::string error;
        EXPECT_TRUE(Json::Parse(text, error).IsNull());
        // Searched for rather than compared, so a case may give just part of the message, as the
        // one with 100,000 brackets does. That one must end in an error before recursion uses up
        // the stack.
        EXPECT_NE(error.find(expected), error.npos) << text.substr(0, 40) << "\n"
                                                    << error << "\n"
                                                    << expected;
    }
}

/// Cuts and changes a good text in every place: whatever comes of it, reading ends with a value or an error.
TEST(Json, SurvivesEveryDamage) {
    const std::string good =
        "{\"a\":[1,-2.5e3,\"\\u00e9\\ud83d\\ude00ж\"],\"b\":{\"c\":null,\"d\":[true,[]]}}";
    int broken = 0;
    const auto read = [&](const std::string& text) {
        // A copy without anything behind it, for the address sanitizer.
        const std::vector<char> exact(text.begin(), text.end());
        std::string error;
        const Json json = Json::Parse({exact.data(), exact.size()}, error);
        if (!error.empty()) return void(++broken);
        // Damage may leave valid JSON, such as another digit. Then printing and reading again must
        // change nothing.
        EXPECT_EQ(Json::Parse(json.Print()).Print(), json.Print()) << text;
    };
    for (std::size_t i = 0; i < good.size(); ++i) {
        read(good.substr(0, i));
        read(good.substr(i + 1));
        // The length is given because the list begins with a zero character. Each of the 20 is put
        // in place of a byte and also inserted before it.
        for (const char c : std::string_view("\0\"\\{}[],:-.0eEutn\n\xFF\xE2", 20)) {
            std::string text = good;
            text[i] = c;
            read(text);
            read(good.substr(0, i) + c + good.substr(i));
        }
    }
    // The 68 bytes of the text give 68 * 42 = 2856 reads. This guards against a reader that
    // accepts nearly everything, which the check above alone would not notice.
    EXPECT_GT(broken, 1000);
}
