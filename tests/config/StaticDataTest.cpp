/*
 * Loads the static configuration and checks which source answers when a group, a language or every
 * text is absent. The fixture stores group 1 in Preferences before it builds StaticData; a test
 * may then change the group or the locale, and does so before it loads. Results are read through
 * the Game globals, the list of loading steps and the log.
 */
#include "ConfigTest.h"
#include "config/Settings.h"
#include "config/SortingData.h"
#include "config/levels/LevelData.h"
#include "config/levels/LevelsData.h"
#include "config/store/FileResourcesLoader.h"
#include "config/store/StaticDataFileName.h"
#include "config/store/StaticFilesGate.h"
#include "core/GameLocalization.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/Preferences.h"

class StaticDataTest : public ConfigTest {
protected:
    StaticDataTest() {
        Preferences::SetNumber(StaticData::GRP_KEY, 1);
        Game::Static = Make<StaticData>();
    }
    ~StaticDataTest() override { GameLocalization::Locale = GameLocalization::DEFAULT; }
    static FileVersionsByGroup& Files(int group = 1) { return FileResourcesLoader::GetGroup(group); }
};

TEST_F(StaticDataTest, WhatAGroupLacksComesFromTheFirst) {
    Preferences::SetNumber(StaticData::GRP_KEY, 2);
    std::vector<std::string> steps;
    const auto listening =
        StaticData::StepBegins.AnswerInstead([&](const std::string& step) { steps.push_back(step); });
    LoadPackaged();
    EXPECT_EQ(Game::Static->LoadedGroup(), 2);
    EXPECT_EQ(Game::Settings->MOUSE_BONUS_LEVEL, 1000000) << "its own settings";
    EXPECT_TRUE(Game::Static->Levels->Get(1));
    // Group 2 brings settings of its own but no shop, so the fallback is logged for the shop and
    // not for the settings.
    EXPECT_TRUE(log->Has("'shop' load failed from group 2, try load from group 1"));
    EXPECT_FALSE(log->Has("'sett' load failed"));
    EXPECT_THAT(steps, testing::ElementsAre("static load start", "static parse start"));
}

TEST_F(StaticDataTest, ALanguageWithoutTextsIsShownInEnglish) {
    GameLocalization::Locale = "de";
    EXPECT_EQ(StaticDataFileName::ALL().back(), "lang_de");
    LoadPackaged();
    EXPECT_EQ(Game::Localize("ok"), "OK");
}

TEST_F(StaticDataTest, OnlyWithoutAnyTextTheLoadFails) {
    const OtherAssets none(folder / "nothing");
    EXPECT_TRUE(Game::Static->GetStaticData().IsRejected());
    EXPECT_TRUE(StaticFilesGate::WaitUnlockStaticFiles().IsResolved()) << "downloads may go on";

    Files().SaveFileWithVersion("lang_en", R"({"lang":{"ok":"Fine"}})", 1);
    // Of these five lines the blank one and [] give no level, and the second line with id 1
    // replaces the first: two levels remain, and level 1 has Move 6.
    Files().SaveFileWithVersion("levels_split", "{\"id\":1}\n \n[]\n{\"id\":2}\n{\"id\":1,\"m\":6}", 1);
    EXPECT_TRUE(Game::Static->GetStaticData().IsResolved());
    EXPECT_EQ(Game::Localize("ok"), "Fine");
    EXPECT_EQ(Game::Static->Levels->Count(), 2u);
    EXPECT_EQ(Game::Static->Levels->Get(1)->Move, 6);
    EXPECT_EQ(Game::Static->LoadedGroup(), 0);
    EXPECT_EQ(Game::Static->SortingData->GetByType("cafe"), nullptr);
}
