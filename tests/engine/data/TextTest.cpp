/*
 * Checks the text helpers: digests, packing and escaping, UTF-8 handling, regular expressions, and
 * the printing of numbers and dates. The tests share no state, and most run a table of inputs
 * against exact expected results. Much of the input is chosen at a limit: text that just fills a
 * block, letters of several bytes, broken UTF-8 and numbers that round across a digit.
 */
#include "engine/data/Digest.h"
#include "engine/data/Encoding.h"
#include "engine/data/NumberText.h"
#include "engine/data/Regex.h"
#include "engine/data/Unicode.h"

#include <gtest/gtest.h>

// MD5 works on blocks of 64 bytes and appends at least 9 bytes, a marker and the length. So 55
// letters fit into one block, 56 push the length into a second, and 64 fill a block before
// anything is appended.
TEST(Digest, KnownValues) {
    const std::pair<std::string, const char*> cases[] = {
        {"", "d41d8cd98f00b204e9800998ecf8427e"},
        {"message digest", "f96b697d7cb7938d525a2f31aaf161d0"},
        {"12345678901234567890123456789012345678901234567890123456789012345678901234567890",
         "57edf4a22be3c955ac49da2e2107b67a"},
        {std::string(55, 'a'), "ef1772b6dff9a122358552954ad0df65"}, // the longest text that ends in one block
        {std::string(56, 'a'), "3b0c8ac703f828b04c6c197006d17218"},
        {std::string(64, 'a'), "014842d480b571495a4a0363793f7367"}};
    for (const auto& [text, digest] : cases) EXPECT_EQ(Md5Text(text), digest) << text;
    EXPECT_EQ(Md5TextInCapitals(""), "D41D8CD98F00B204E9800998ECF8427E");
}

TEST(Encoding, PackedDataComesBackAndBrokenDataDoesNot) {
    std::string text;
    // The largest square, 29,999 times itself, is 899,940,001 and still fits an int.
    for (int i = 0; i < 30'000; ++i) text += std::to_string(i * i);
    const std::string packed = GzipPack(text);
    EXPECT_LT(packed.size(), text.size());
    EXPECT_EQ(GzipUnpack(packed), text);
    EXPECT_EQ(GzipUnpack(GzipPack("")), "");
    // The second argument limits the unpacked size, and one byte too few already makes it fail. A
    // missing last byte does the same. Packed emptiness comes back as "", whereas an empty input
    // is no packed data and gives no value.
    EXPECT_FALSE(GzipUnpack(packed, text.size() - 1));
    EXPECT_FALSE(GzipUnpack(std::string_view(packed).substr(0, packed.size() - 1)));
    EXPECT_FALSE(GzipUnpack("nonsense"));
    EXPECT_FALSE(GzipUnpack(""));
}

TEST(Encoding, Base64) {
    // One, two and three bytes cover both kinds of padding and none. The last case gives its
    // length because a zero byte would otherwise end the text, and its result contains both / and
    // +.
    const std::pair<std::string_view, const char*> cases[] = {{"", ""},
                                                              {"f", "Zg=="},
                                                              {"fo", "Zm8="},
                                                              {"foo", "Zm9v"},
                                                              {std::string_view("\0\xFF\xFE", 3), "AP/+"}};
    for (const auto& [bytes, text] : cases) EXPECT_EQ(Base64(bytes), text);
}

TEST(Encoding, AddressesEscapeAllButThePlainLetters) {
    // Escaping works byte by byte, so é becomes the two escapes %C3%A9.
    EXPECT_EQ(EscapeAddress("a-Z_0.~ !*'()/é"), "a-Z_0.~%20%21%2A%27%28%29%2F%C3%A9");
}

TEST(Unicode, CountsAndCutsLikeUtf16) {
    const std::string text = "aé€😀b";
    EXPECT_EQ(Utf16Length(text), 6u);
    // The letters take 1, 2, 3, 4 and 1 bytes. A cut after four units would split the face, so it
    // falls back to byte 6, before it. More units than the text has give its full 11 bytes.
    const std::size_t bytes[] = {0, 1, 3, 6, 6, 10, 11, 11}; // the smiling face needs two units
    for (std::size_t units = 0; units < std::size(bytes); ++units)
        EXPECT_EQ(BytesOfUtf16(text, units), bytes[units]);
    // In broken UTF-8 each byte counts as one unit, so "\xE2\x82" has a length of 2.
    for (const char* broken : {"\x80", "\xC0\xAF", "\xE2\x82", "\xED\xA0\x80", "\xF5\x80\x80\x80"})
        EXPECT_EQ(Utf16Length(broken), std::string_view(broken).size());
}

// TakeSign returns the first visible sign and moves the view on past it. At most nine accents are
// returned, but further ones are still consumed: with 500 of them the rest starts at the next
// letter.
TEST(Unicode, TakesWhatAPersonSeesAsOneLetter) {
    const auto marked = [](int accents) {
        std::string text = "e";
        while (accents-- > 0) text += "\u0301";
        return text;
    };
    const std::pair<std::string, std::string> cases[] = {
        {"a", "a"},
        {"र्त्स्न्यां", "र्त्स्न्यां"},
        {"👩🏽‍❤️‍💋‍👨🏿", "👩🏽‍❤️‍💋‍👨🏿"},
        {"🇩🇪", "🇩🇪"},
        {"שָּׁ֔", "שָּׁ֔"},
        {marked(9), marked(9)},
        {marked(10), marked(9)},
        {marked(500), marked(9)}};
    for (const auto& [text, sign] : cases) {
        // The letter that follows belongs to the script of the second case, where letters readily
        // join, so it shows that a sign ends in time.
        const std::string more = text + "कb";
        std::string_view rest = more;
        EXPECT_EQ(TakeSign(rest), sign);
        EXPECT_EQ(rest, "कb") << text;
    }
}

TEST(Unicode, CapitalsOfManyLanguages) {
    EXPECT_EQ(ToUpper("grüße, ёлка, λόγος, ştî"), "GRÜßE, ЁЛКА, ΛΌΓΟΣ, ŞTÎ");
    EXPECT_EQ(ToLower("ÀÇ ЩЫ Ω"), "àç щы ω");
    // A byte that is no valid UTF-8 passes through unchanged, and the letters around it are still
    // converted.
    EXPECT_EQ(ToUpper("a\xFFz"), "A\xFFZ");
}

// Letters, blanks and digits are recognised beyond ASCII: Cyrillic, a no-break space and Arabic
// digits. Group 0 is the whole match, and the optional group that took no part gives "". A pattern
// that is not well formed throws when it is built.
TEST(Regex, GroupsAndClassesOfEveryAlphabet) {
    const Regex pattern(R"((\w+)\s(\d+)(x)?)");
    const auto match = pattern.First("-- дом\u00A0٤٢");
    ASSERT_TRUE(match);
    EXPECT_EQ(match->begin, 3u);
    EXPECT_EQ(match->groups, (std::vector<std::string>{"дом\u00A0٤٢", "дом", "٤٢", ""}));
    EXPECT_FALSE(pattern.Matches("дом"));
    EXPECT_TRUE(Regex("b").Matches("\xFF b"));
    EXPECT_THROW(Regex("(a"), std::invalid_argument);
}

TEST(Regex, AllAndReplace) {
    EXPECT_EQ(Regex(R"(&#(\d+);)")
                  .Replace("a&#36;b&#8364;",
                           [](const Regex::Match& match) {
                               std::string sign;
                               AppendLetter(sign, static_cast<char32_t>(std::stoi(match.groups[1])));
                               return sign;
                           }),
              "a$b€");
    // After an empty match the search moves on by a whole letter. Stepping by bytes would find a
    // fourth match in the middle of é.
    EXPECT_EQ(Regex("x*").All("éxx").size(), 3u);                          // before é, "xx", at the end
    EXPECT_TRUE(Regex("(a+)+$").All(std::string(200, 'a') + "b").empty()); // given up, not run for ever
}

// A value that rounds to zero loses its minus sign. ShortNumber keeps seven significant digits, so
// 12345678 becomes 12345680.
TEST(NumberText, Formats) {
    const std::pair<double, const char*> grouped[] = {
        {0, "0"},      {999, "999"},  {1000, "1,000"}, {-1500, "-1,500"}, {1234567.5, "1,234,567.5"},
        {-0.001, "0"}, {-100, "-100"}};
    for (const auto& [value, text] : grouped) EXPECT_EQ(GroupedNumber(value), text);
    const std::pair<double, const char*> few[] = {{4.99f, "4.99"},         {1234.5678, "1234.568"},
                                                  {12345678, "12345680"},  {0.1f, "0.1"},
                                                  {-0.00012, "-0.00012"},  {0, "0"},
                                                  {9999999.9, "10000000"}, {100, "100"}};
    for (const auto& [value, text] : few) EXPECT_EQ(ShortNumber(value), text);
    // As a double, 1.005 lies slightly below its written value, so rounding the binary number
    // would give 1.00. The expected 1.01 follows the decimal digits.
    EXPECT_EQ(FixedNumber(1.005, 2), "1.01");
    EXPECT_EQ(FixedNumber(4.99, 2, ","), "4,99");
    EXPECT_EQ(FixedNumber(-0.04, 1), "0.0");
    EXPECT_EQ(FixedNumber(2.5, 0), "3");
}

TEST(NumberText, Dates) {
    std::tm date = {};
    // A std::tm counts years from 1900 and months from 0, so 124 and 2 mean March 2024. In the
    // patterns HH gives 14 and hh gives 02, and MM is the month while mm is the minute.
    date.tm_year = 124, date.tm_mon = 2, date.tm_mday = 5, date.tm_hour = 14, date.tm_min = 7,
    date.tm_sec = 9;
    EXPECT_EQ(DateText(date, "yyyy-MM-dd_HH-mm-ss"), "2024-03-05_14-07-09");
    EXPECT_EQ(DateText(date, "dd.MM.yy hh:mm"), "05.03.24 02:07");
}
