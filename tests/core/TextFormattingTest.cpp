/*
 * Pins down the exact text made from durations, prices, counts and large numbers. Most tests walk
 * a table of inputs and expected strings, so a further edge case is one more row. The fixture
 * installs a small set of texts for units, day forms and the thousands sign; the plural test takes
 * them away again to see the bare keys.
 */
#include "core/TextFormatting.h"
#include "GameTest.h"
#include "core/GameLocalization.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "foundation/CurrencyCodeMapper.h"

#include <limits>

class TextFormattingTest : public GameTest {
protected:
    TextFormattingTest() {
        const auto texts = Make<GameLocalization>();
        // The @1 marks where the number goes, so 1 put into "@1d" gives "1d". The thousands sign
        // is a no-break space, which keeps a long number on one line.
        texts->Load({{"d", "@1d"},
                     {"h", "@1h"},
                     {"m", "@1m"},
                     {"s", "@1s"},
                     {"day_one", "day"},
                     {"day_four", "days (few)"},
                     {"day_many", "days"},
                     {"thousands_sign", "\u00a0"}});
        Game::Localization = texts;
    }
};

TEST_F(TextFormattingTest, TimesInWords) {
    // This is 90061 seconds, in which each unit occurs once, so the text shows directly which
    // units were kept.
    constexpr int oneOfEach = 86400 + 3600 + 60 + 1;
    struct {
        // Negative times count as zero. The 16777217 days of the last row are 2^24 + 1, the first
        // whole number a float cannot hold, so the row fails if the days ever pass through a
        // float.
        std::int64_t time;
        bool seconds;
        // The most units shown, counted from the largest; -1 sets no limit.
        int groups;
        // The first flag keeps a zero after the minutes, as in "1m 0s". The second brings seconds
        // in for short times even when they are switched off: 59 gives "59s", but 3600 gives "1h".
        bool zeroSeconds, secondsBelowAnHour;
        const char* text;
    } const cases[] = {
        {oneOfEach, true, 2, false, false, "1d 1h"},
        {oneOfEach, true, -1, false, false, "1d 1h 1m 1s"},
        {0, false, 2, false, false, "0m"},
        {0, true, 2, false, false, "0s"},
        {60, true, 2, false, false, "1m"},
        {60, true, 2, true, false, "1m 0s"},
        {3600, false, 2, false, true, "1h"},
        {59, false, 2, false, true, "59s"},
        {-5, true, 2, false, false, "0s"},
        {16777217LL * 86400 + 3599, true, -1, false, false, "16777217d 59m 59s"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(TextFormatting::GetCharNumericTime(c.time, c.seconds, c.groups, c.zeroSeconds,
                                                     c.secondsBelowAnHour),
                  c.text)
            << c.time;
}

TEST_F(TextFormattingTest, TimesOnAClock) {
    struct {
        std::int64_t time;
        // Hours appear by themselves once there are any, as 3725 = 3600 + 2 * 60 + 5 shows; the
        // flag forces them for shorter times. Without seconds a started minute counts in full, so
        // 30 gives "01" while 0 stays "00".
        bool hours, seconds;
        // The largest 32-bit number is shown as endless instead of being worked out.
        const char* text;
    } const cases[] = {
        {3725, false, true, "01:02:05"}, {125, false, true, "02:05"},
        {30, false, false, "01"},        {0, false, false, "00"},
        {0, true, true, "00:00:00"},     {360000, false, true, "100:00:00"},
        {-5, false, true, "00:00"},      {std::numeric_limits<std::int32_t>::max(), true, true, "∞"},
    };
    for (const auto& [time, hours, seconds, text] : cases)
        EXPECT_EQ(TextFormatting::GetNumericTime(time, hours, seconds), text) << time;
    // The clock form reaches up to 99:59:59. One second more makes 100 hours, and words take over:
    // 4 days and 4 hours.
    EXPECT_EQ(TextFormatting::GetSmartCharNumericTime(359999, true, true, 2, false, false), "99:59:59");
    EXPECT_EQ(TextFormatting::GetSmartCharNumericTime(360000, true, true, 2, false, false), "4d 4h");
    // The last argument lowers that border to 60 seconds, so 90 is already written in words.
    EXPECT_EQ(TextFormatting::GetSmartCharNumericTime(90, true, true, 2, true, false, 60), "1m 30s");
}

TEST_F(TextFormattingTest, Prices) {
    struct {
        // From a thousand on the cents are dropped and halves go to the even neighbour: 1234.5
        // gives 1234, but 1235.5 gives 1236. Below that, 199.99 keeps its cents while 199.98
        // becomes 200.
        float amount;
        // Upper and lower case are both accepted. An unknown code is written out after the amount.
        const char* currency;
        bool fraction;
        const char* text;
    } const cases[] = {
        {4.99f, "USD", true, "$4.99"},     {12.5f, "USD", true, "$12.5"},
        {1.255f, "USD", true, "$1.25"},    {1234.5f, "USD", true, "$1234"},
        {1235.5f, "usd", true, "$1236"},   {1234.99f, "usd", true, "$1235"},
        {199.99f, "EUR", true, "€199.99"}, {199.98f, "EUR", true, "€200"},
        {5, "XYZ", true, "5 XYZ"},         {0, "EUR", true, "€"},
        {4.99f, "PLN", false, "4zł"},      {1e7f, "JPY", true, "¥10000000"},
    };
    for (const auto& [amount, currency, fraction, text] : cases)
        EXPECT_EQ(TextFormatting::GetCurrencyText(amount, currency, 1, fraction, true), text) << amount;
    // The amount is multiplied first, 2 * 2.5 = 5, and the last argument leaves the currency sign
    // out.
    EXPECT_EQ(TextFormatting::GetCurrencyText(2, "USD", 2.5f, false, false), "5");
    // The last entity has no closing semicolon, so it stays as it is.
    EXPECT_EQ(TextFormatting::AsciiToUnicode("a&#36;b&#8364;&#36"), "a$b€&#36");
}

TEST_F(TextFormattingTest, StorePricesBecomeDrawable) {
    struct {
        // Some signs are replaced by a code or a shorter sign, others pass unchanged. The dirham
        // text carries the right-to-left mark U+200F, which has to disappear together with the
        // letters.
        const char *store, *shown;
    } const cases[] = {{"₪ 5", "ILS 5"},     {"5 грн.", "5 ₴"},         {"5 грн", "5 ₴"},
                       {"5,99 €", "5,99 €"}, {"د.إ.\u200f 5", "AED 5"}, {"5 ₽", "5 ₽"}};
    for (const auto& [store, shown] : cases) EXPECT_EQ(CurrencyCodeMapper::CheckCurrencies(store), shown);
    EXPECT_THROW(CurrencyCodeMapper::GetSymbol("€"), std::out_of_range);
}

TEST_F(TextFormattingTest, CountsChooseTheFormOfTheWord) {
    struct {
        // The last digit chooses the form, as 21 and 121 go with 1 and 22 goes with 2, but numbers
        // ending in 11 or 12 take the form for many, so 112 differs from 22.
        int count;
        const char* key;
    } const cases[] = {{1, "k_one"},   {2, "k_four"}, {5, "k_many"},  {0, "k_many"},   {11, "k_many"},
                       {12, "k_many"}, {21, "k_one"}, {22, "k_four"}, {112, "k_many"}, {121, "k_one"}};
    // With no localization the key itself comes back, which makes the chosen form visible.
    Game::Localization = nullptr;
    for (const auto& [count, key] : cases)
        EXPECT_EQ(TextFormatting::CountText("k", count, false), key) << count;
    EXPECT_EQ(TextFormatting::CountText("k", 21, true), "21 k_one");
}

TEST_F(TextFormattingTest, DaysHaveTheirOwnForms) {
    constexpr int day = 86400;
    // One second short of two days counts as one full day.
    EXPECT_EQ(Util::DaysAgo(2 * day - 1), "day");
    EXPECT_EQ(Util::DaysAgo(4 * day), "days (few)");
    EXPECT_EQ(Util::DaysAgo(5 * day), "days");
    EXPECT_EQ(Util::FormatLikeMoney(-1500), "-1,500");
    EXPECT_EQ(Util::FormatLikeMoney(999), "999");
    EXPECT_EQ(Utils::LocalizeNumber(999), "999");
    EXPECT_EQ(Utils::LocalizeNumber(-1234567), "-1\u00a0234\u00a0567");
}
