/*
 * Follows a key to the text a player sees: lookup, filling of @ placeholders, choice of word form,
 * and the language rules for locale and capitals. The fixture loads a small table and makes it the
 * global one that Utils::Localize asks. The locale is static state shared by the tests, so the
 * destructor sets it back.
 */
#include "core/GameLocalization.h"
#include "GameTest.h"
#include "core/WordForms.h"
#include "engine/core/LogRecorder.h"
#include "engine/device/Device.h"

class GameLocalizationTest : public GameTest {
protected:
    GameLocalizationTest() {
        _texts->Load({{"both", "@1 gives @2!"},
                      {"twelve", "@12"},
                      {"only", "@1"},
                      {"lines", "one<br>two\\nthree"},
                      {"days", "@1 {@1|a|b|c}, {x}"},
                      {"step_1", ""},
                      {"step_2", ""},
                      {"step_4", ""}});
        Game::Localization = _texts;
    }
    ~GameLocalizationTest() override { GameLocalization::Locale = GameLocalization::DEFAULT; }

    Keep<GameLocalization> _texts = Make<GameLocalization>();
};

TEST_F(GameLocalizationTest, PlaceholdersAreFilledOrVanish) {
    EXPECT_EQ(Utils::Localize("both", "Ann", "tea"), "Ann gives tea!");
    EXPECT_EQ(Utils::Localize("both", "Ann"), "Ann gives !");
    EXPECT_EQ(Utils::Localize("both"), " gives !");
    EXPECT_EQ(Utils::Localize("only"), "");
    // A single digit follows the @, so "@12" is the first argument and then a 2.
    EXPECT_EQ(Utils::Localize("twelve", "x"), "x2");
    EXPECT_EQ(Utils::Localize("lines"), "one\ntwo\nthree");
}

TEST_F(GameLocalizationTest, WhatPlayersWroteStaysAsItIs) {
    // An argument goes in unchanged: placeholders and line breaks are looked for in the text of
    // the table, not in what was filled in.
    EXPECT_EQ(Utils::Localize("both", "@2<br>\\n", "tea"), "@2<br>\\n gives tea!");
}

TEST_F(GameLocalizationTest, UnknownKeysAreSeen) {
    const auto log = Make<LogRecorder>();
    // Held by reference across a hundred other misses: the string for an unknown key has to stay
    // where it is.
    const std::string& first = Utils::Localize("missing");
    for (int i = 0; i < 100; ++i) Utils::Localize("missing" + std::to_string(i));
    EXPECT_EQ(first, "@missing");
    EXPECT_EQ(Utils::Localize("missing", "x"), "@missing");
    EXPECT_EQ(log->lines.size(), 0u);
    EXPECT_EQ(Utils::Localize(std::string_view()), "@null");
    EXPECT_EQ(log->Count(LogKind::Error), 1);
    Game::Localization = nullptr;
    EXPECT_EQ(Utils::Localize("both"), "both");
}

TEST_F(GameLocalizationTest, FamiliesOfKeysAreCountedToTheFirstGap) {
    // Counting starts at step_1 and stops at the missing step_3, so step_4 does not count; empty
    // texts do.
    EXPECT_EQ(_texts->GetKeysCount("step"), 2);
    EXPECT_EQ(_texts->GetKeysCount("step_"), 2);
    EXPECT_EQ(_texts->GetKeysCount("both"), 0);
}

TEST_F(GameLocalizationTest, EveryDeviceGetsALanguageThatWeHave) {
    struct {
        const char *device, *given;
    } const cases[] = {{"uk", "ru"}, {"de", "de"}, {"xx", "en"}, {"ru", "ru"}};
    for (const auto& [device, given] : cases)
        EXPECT_EQ(GameLocalization::GetLocaleByCapabilities(device), given) << device;
    const int language = std::exchange(Device::About().language, 38);
    EXPECT_EQ(GameLocalization::GetLocaleByCapabilities(), "ru");
    Device::About().language = language;

    GameLocalization::Locale = "uk";
    // Here uk gives en, while the device's uk above gives ru; the check ignores case and returns
    // the locale as it was written.
    EXPECT_EQ(GameLocalization::GetValidLocale(), "en");
    GameLocalization::Locale = "DE";
    EXPECT_EQ(GameLocalization::GetValidLocale(), "DE");
}

TEST_F(GameLocalizationTest, WordsTakeTheFormThatTheirNumberWants) {
    struct {
        const char* language;
        const char* forms; ///< for 0, 1, 2, 5, 11, 12, 21, 22, 101
    } const cases[] = {{"en", "babbbbbbb"},
                       {"ru", "cabcccaba"},
                       {"pl", "cabccccbc"},
                       {"fr", "aabbbbbbb"},
                       {"ja", "aaaaaaaaa"}};
    for (const auto& [language, forms] : cases) {
        GameLocalization::Locale = language;
        std::string found;
        // The form letter stands right after the number and a space: for "21" that is position 3,
        // where Russian gives a.
        for (const char* number : {"0", "1", "2", "5", "11", "12", "21", "22", "101"})
            found += Utils::Localize("days", number).substr(std::string(number).size() + 1, 1);
        EXPECT_EQ(found, forms) << language;
    }
    GameLocalization::Locale = "ru";
    // The 50 inside the tag and the comma are passed over, so the form follows 1002, which ends in
    // 2.
    EXPECT_EQ(Utils::Localize("days", "<size=50%>1,002</size>"), "<size=50%>1,002</size> b, {x}");
}

TEST_F(GameLocalizationTest, CapitalsAreThoseOfTheLanguage) {
    GameLocalization::Locale = "tr";
    EXPECT_EQ(WordForms::ToUpper("bitti ılık"), "BİTTİ ILIK");
    EXPECT_EQ(WordForms::ToLower("İlk Işık"), "ilk ışık");
    GameLocalization::Locale = "de";
    EXPECT_EQ(WordForms::ToUpper("groß bis"), "GROẞ BIS");
    // German nouns keep their capitals, so lower case leaves the text alone.
    EXPECT_EQ(WordForms::ToLower("Gute Helfer"), "Gute Helfer");
}
