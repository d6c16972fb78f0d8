/*
 * Checks what the model of a player keeps, from where it may be changed, and what is left after a
 * restart. Other players get a reduced model from the server's row, while the row of the player on
 * this device leads back to the one full model. Answers come through Receive, requests are read
 * back from the test server, and Restart loads the player again from what was stored. Several
 * tests go through their rows in a fixed order, because each row starts from the state that the
 * one before has left.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "config/levels/LevelDifficulty.h"
#include "core/GameEvents.h"
#include "core/SoundPlayer.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "events/GlobalUsers.h"
#include "profile/UserGoldenName.h"
#include "profile/UserInfoStats.h"
#include "profile/UserItems.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "profile/UserState.h"

using testing::ElementsAre;
using UserDataTest = PlayerTest;

TEST_F(UserDataTest, AnotherPlayerHasOnlyWhatOthersSeeAndGoesWithItsHolder) {
    // The name is a blank and a zero-width space, which looks empty on the screen, so a name is
    // made from the uid. The golden name ends at the present second and still counts.
    const auto record = ReadJson<ServerUser>(
        R"({"info":{"uid":"123","fn":" \u200B","avatar_id":104,"locations_end":3,"golden_name":)" + In(0) +
        R"(},"level_data":{"level_id":30},"items":{"1":5}})");
    Keep<UserData> other = UserData::FromServerUser(&record);
    EXPECT_EQ(std::tuple(other->Name(), other->Level(), other->Avatar->Id),
              std::tuple("Player_123", 30, 104));
    EXPECT_EQ(other->InfoStats->GetStatValue(StatType::locations_end), 3);
    EXPECT_TRUE(other->GoldenName->IsGoldenName());
    // Other players have no items model at all, so code that takes any player has to test for it.
    EXPECT_FALSE(other->Items);

    Receive(R"({"users":{"123":{"info":{"fn":"Ada","ln":"Bun"}}}})");
    EXPECT_EQ(other->FullName(), "Ada Bun");
    User().Settings->IsMusic = false;
    // Freed, the model no longer follows the server, and "Eve" does not reach it. Freeing another
    // player must also leave the settings of the current one as they are.
    other->Free(false);
    Receive(R"({"users":{"123":{"info":{"fn":"Eve"}}}})");
    EXPECT_EQ(other->Name(), "Ada");
    EXPECT_FALSE(User().Settings->IsMusic);

    // The exchange gives back the last holder, which dies at the end of this line. The Ref does
    // not keep the model alive, so an empty Ref shows that nothing else held it.
    const Ref<UserData> gone = std::exchange(other, nullptr);
    EXPECT_FALSE(gone);
}

TEST_F(UserDataTest, ThePlayersOwnRowMakesNoSecondModel) {
    const auto row = ReadJson<ServerUser>(R"({"info":{"uid":"7"},"level_data":{"level_id":30}})");
    EXPECT_EQ(UserData::FromServerUser(&row).Get(), &User());
    // The row is used only to find the player. Its level 30 is not taken over, so an old row in a
    // list of players cannot change the real progress.
    EXPECT_EQ(User().Level(), 1);
    EXPECT_EQ(Game::Global->Users->CreateUser(&row, false, false).Get(), &User());
}

TEST_F(UserDataTest, OnlyAReloadFreesTheCurrentPlayer) {
    // Free(false) has no effect on the current player: the answer that follows is still applied.
    User().Free(false);
    Receive(R"({"user":{"reg_tm":3}})");
    // Only this event cuts the model off. The time 4 comes too late and 3 stays.
    EventController::TriggerEvent(GameEvents::DeleteDataOnGameReload());
    Receive(R"({"user":{"reg_tm":4}})");
    EXPECT_EQ(User().RegisterTime, 3);
    EXPECT_FALSE(Game::Global->Users->GetByUid("7"));
}

TEST_F(UserDataTest, TheAvatarIsChosenOnTheDeviceAmongThoseThePlayerMayWear) {
    const auto avatar = [](int id) { return static_cast<StaticProfileItem*>(ItemOf(id)); };
    User().SetAvatar(avatar(102), nullptr);
    EXPECT_EQ(server->Sent(), "set_ava uname");
    // The server still names another avatar. The choice made on the device wins, both now and
    // after a restart.
    Receive(R"({"user":{"info":{"avatar_id":101}}})");
    EXPECT_EQ(User().Avatar.Get(), avatar(102));
    Restart();
    EXPECT_EQ(User().Avatar.Get(), avatar(102));

    // The player is still below that level, so the avatar reads as none.
    User().SetAvatar(avatar(104), nullptr); // from level 20
    EXPECT_FALSE(User().Avatar);
}

TEST_F(UserDataTest, GiftsThatComeDuringLoadingAreGivenOnceAfterIt) {
    std::vector<int> flown;
    const auto flights = UserItems::DropItems.AnswerInstead(
        [&](const std::vector<ItemCount>& items, Vector3, bool) { flown.push_back(items.at(0).Count); });
    // Gifts that come before the game has loaded are put aside; two frames later the coins are
    // still 500.
    Game::IsLoaded = false;
    User().OnServerDrop({{.Items = {{Coins, 10}}}, {.Items = {{Coins, 5}}, .IsHidden = true}});
    Engine::RunFrames(2);
    EXPECT_EQ(Count(Coins), 500);

    // OnLoad runs twice, but the gifts are taken from the waiting list the first time: 500 + 10 +
    // 5 = 515 and not 530.
    for (int i = 0; i < 2; ++i) {
        User().OnLoad();
        Game::IsLoaded = true;
        Engine::RunFrames(2);
    }
    EXPECT_EQ(Count(Coins), 515);
    // The hidden gift is credited as well, only without flying.
    EXPECT_THAT(flown, ElementsAre(10));
}

TEST_F(UserDataTest, AnAccountIsDeletedOnlyForTheRightWordAndWhenTheServerAgrees) {
    int reloads = 0;
    const auto reload = Game::Reload.AnswerInstead([&](bool, bool) {
        ++reloads;
        return Promise<>::Resolved();
    });
    // The word has to match in its case too, so "DELETE" sends nothing. If the server refuses the
    // unlink, the local data stay; only its consent leads to remove_local and the single reload.
    for (const auto& [word, success, sent] : {std::tuple("DELETE", "true", ""),
                                              {"", "true", ""},
                                              {"delete", "false", "unlink"},
                                              {"delete", "true", "unlink remove_local"}}) {
        server->Answers["unlink"] = std::string(R"({"success":)") + success + "}";
        User().RemoveProfile(word);
        Engine::RunSeconds(1);
        EXPECT_EQ(server->Sent(), sent) << word;
        // The lock has to be off after each attempt, or a refused one would leave the player with
        // a screen that takes no input.
        EXPECT_FALSE(Game::Locker->IsLocked);
    }
    EXPECT_EQ(reloads, 1);
}

TEST_F(UserDataTest, SettingsAreSavedByTheirOwnRulesAndComeBack) {
    UserSettings& settings = *User().Settings;
    // Both settings have these values already, and setting the same value again sends nothing.
    settings.IsMusic = true;
    settings.NoAdsOfferLastTime = 0;
    EXPECT_EQ(server->Sent(), "");
    settings.IsChatOn = true;
    settings.IsMusic = false;
    EXPECT_EQ(server->Sent(), "sett sett");
    // A request carries only the setting that has changed, and a switch goes out as a number.
    EXPECT_EQ(server->RequestOf("sett")["sett"].Print(), R"({"music":0})");
    settings.SetViewedItem(201, true);

    Restart();
    EXPECT_FALSE(SoundPlayer::ReadSwitches().music);
    EXPECT_TRUE(SoundPlayer::ReadSwitches().sound);
    User().Settings->SetViewedItem(202, true);
    EXPECT_THAT(User().Settings->ViewedItems(), ElementsAre(201, 202));

    // The server's types vary: a flag may be a boolean and a list may come as text. A number that
    // cannot be read counts as not rated, and the viewed items are replaced, not joined.
    Receive(
        R"({"user":{"sett":{"profile_viewed":true,"rate_us":"many","viewed_items":"[5]","preferred_language":""}}})");
    EXPECT_TRUE(User().Settings->IsProfileWasViewed);
    EXPECT_FALSE(User().Settings->IsRatedUs());
    EXPECT_THAT(User().Settings->ViewedItems(), ElementsAre(5));
    EXPECT_EQ(User().Settings->LangPref(), "en");
}

TEST_F(UserDataTest, TheAccountOutlivesTheLossOfEitherStore) {
    // Loads the account afresh, as a start of the game would. The UserData is gone after this
    // line, so the account needs a holder of its own.
    const auto stored = [] {
        const Keep<UserRegisterData> account = Make<UserData>()->RegisterData.Get();
        return account->Uid() + " " + account->AuthKey() + " " + account->MobileAuthKey();
    };
    UserRegisterData::SetGDPRConfirmed(true);
    User().RegisterData->Register("m", "mobile", true);
    // Registering takes back a consent that was given before.
    EXPECT_FALSE(UserRegisterData::IsGDPRConfirmed());

    // The account is kept in a file and in the preferences. With the file broken, the preferences
    // serve, and that reading also mends the file.
    Files::WriteText(folder / "register_data.json", "{broken");
    EXPECT_EQ(stored(), "7 secret mobile");
    // Now only the mended file has the account, and it is enough.
    for (const char* key : {"uid", "auth_key", "mauth_key"}) Preferences::Delete(key);
    EXPECT_EQ(stored(), "7 secret mobile");
    Files::Delete(folder / "register_data.json");
    // With both stores gone there is no account, which is uid -1 and no keys.
    EXPECT_EQ(stored(), "-1  ");
}

TEST_F(UserDataTest, NamesOfTheDeviceAreReportedWhenTheyChange) {
    // The same token twice is reported once, so three calls make two requests.
    for (const char* token : {"a", "a", "b"}) User().RegisterData->SetCloudMessagingToken(token);
    EXPECT_EQ(server->Sent(), "uname uname");
    EXPECT_EQ(server->RequestOf("uname")["fcm_token"].Text(), "b");
    EXPECT_EQ(server->RequestOf("uname")["lang"].Text(), "en");
}

TEST_F(UserDataTest, AStateFromTheServerIsSavedWhenItChangesSomething) {
    using enum LevelCurveDifficulty;
    // From the server "dif" counts and "dif_local" does not, so the first row is hard and is
    // saved. The second changes nothing and saves nothing. The third comes from the device itself,
    // where "dif_local" counts; it changes the state but is not saved again.
    for (const auto& [answer, difficulty, sent] :
         {std::tuple(R"({"user":{"user_state":{"dif":3,"dif_local":1}}})", HARD, "local_save_user_state"),
          {R"({"user":{"user_state":{"dif":3}}})", HARD, ""},
          {R"({"is_local":true,"user":{"user_state":{"dif_local":1}}})", EASY, ""}}) {
        Receive(answer);
        EXPECT_EQ(User().StateData->LevelDifficulty, difficulty) << answer;
        EXPECT_EQ(server->Sent(), sent) << answer;
    }
}
