// What happens only because the server says so.

#include "stories/StoryTest.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Simulation.h"
#include "engine/ui/Keyboard.h"
#include "foundation/AssetsManager.h"
#include "net/IServiceProvider.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/tutorials/MenuTutors.h"
#include "ui/windows/level/moves/TryAgainWindow.h"
#include "ui/windows/menu/cards/CardCollectionSliderInfoWindow.h"
#include "ui/windows/menu/dialogs/ForcedUpdateWindow.h"
#include "ui/windows/reward/ChestRewardWindow.h"

namespace {
// Stories in which an answer or a setting of the server decides what the game does. The helpers
// return in the menu or after a short wait, so a story can go on from there.
class ServerWordStory : public StoryTest {
protected:
    /// In answer to the question that the game asks of it after a short absence.
    void Hear(const std::string& answer) {
        // The prepared answer must be in place before GetServerUserInfo sends the request that it
        // is meant for. The two seconds after it let the game take the answer in.
        hand.Connection().AnswerOnce(answer, "info_server");
        Game::GetServerUserInfo();
        hand.Wait(2);
    }
    // Quits, moves the clock, starts again and tells whether a reward window stood open one second
    // after the start. It ends in the menu, so that calls can follow one another, each absence
    // counting from the visit before.
    bool IsWelcomedAfter(int days) {
        hand.Wait(6); // the journal goes out
        hand.Quit();
        hand.Pass(Hand::Days(days));
        hand.Start();
        hand.Wait(1);
        // Read before ReachMenu, which has to get past such a window on its way to the menu.
        const bool isWelcomed = Game::Windows->GetOpenWindow<ChestRewardWindow>();
        hand.ReachMenu();
        return isWelcomed;
    }
    static BaseApiResponse& Profile() { return *Game::ServiceProvider->Data(); }

    /// The next start finds a newer catalogue that lacks these.
    void RestartWithout(std::initializer_list<const char*> codes) {
        Expect("not found in collection");
        FileVersionsByGroup& files = FileResourcesLoader::GetGroup(Game::Static->Group);
        // The auto makes this a map of its own, so the removals below touch only what is then
        // saved. The ids must be looked up now, while the loaded tables still know these codes.
        auto items = *files.LoadJsonFromResources<OrderedMap<int, Json>>("items");
        for (const std::string code : codes) items.Remove(Game::Static->Items->Get(code)->Id);
        // The high version number makes this copy count as newer than the one the game came with,
        // so the next start takes it.
        files.SaveFileWithVersion("items", items, 1'000'000'000);
        hand.Quit();
        hand.Start();
        hand.ReachMenu();
        // Proves that the restart really read the shortened catalogue. Without this check a story
        // could pass with the items still there.
        for (const std::string code : codes) EXPECT_EQ(Game::Static->Items->Get(code), nullptr);
    }
};
} // namespace

// Three absences of five days make fifteen days in all and yet bring nothing, so the week counts
// from the last visit and not from the first. Eight days in one piece are enough.
TEST_F(ServerWordStory, WhoStaysAwayForAWeekFindsAPresent) {
    hand.StartAt(5);
    hand.PlayLevel();
    for (int visit = 0; visit < 3; ++visit) EXPECT_FALSE(IsWelcomedAfter(5)) << "every visit puts it off";

    const int coins = Saved("Money1");
    EXPECT_TRUE(IsWelcomedAfter(8));
    EXPECT_GE(Saved("Money1"), coins + 200); // with the day's chest

    EXPECT_FALSE(IsWelcomedAfter(1));
    // Of two equal absences without a server only the first brings a present. It uses up what was
    // promised earlier, and nobody is there to promise another.
    hand.SetOnline(false);
    EXPECT_TRUE(IsWelcomedAfter(8)) << "it was promised while there was a server";
    EXPECT_FALSE(IsWelcomedAfter(8));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(ServerWordStory, WhatItThinksOfThePlayerIsKeptOnTheDevice) {
    hand.StartAt(12);
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    // The moves must be there beforehand, or finding none of them at the end would say nothing
    // about reset_moves.
    ASSERT_TRUE(Profile().GetLevelData().Moves);

    // The values are picked so that each can be told apart later: pay_count 4, buy_moves 3 and the
    // state whale come back as the tuple (4, 3, "whale").
    Hear(R"({"reset_moves":1,"user":{"bank":{"pay_count":4},"advert_data":{"buy_moves":3},
             "user_state":{"state":"whale"}}})");
    // Killed and not quit, then started offline: what is found afterwards can only come from what
    // was already written on the device.
    hand.Kill();
    hand.SetOnline(false);
    hand.Start();
    const ServerUser& saved = Profile().GetUser();
    EXPECT_FALSE(saved.LevelData->Moves) << "the next attempt gets its moves anew";
    // An ASSERT, because the comparison below reads through all three of these.
    ASSERT_TRUE(saved.Bank && saved.AdvertsData && saved.StateData);
    EXPECT_EQ(std::tuple(saved.Bank->PayCount, saved.AdvertsData->BuyMovesWatched, saved.StateData->State),
              std::tuple(4, 3, "whale"));
}

// The league is entered and a level played before the server speaks, so there is league data on
// which the new group can be noted. The need_grp of 2 must turn up as NeedResetRoundGroup 2.
TEST_F(ServerWordStory, InAnotherGroupTheLeaguesRoundsBeginAnew) {
    hand.SkipToEnd();
    Competitor::WaitForRun(hand, "royal");
    hand.Start();
    hand.ReachMenu();
    hand.Tap("ButtonRoyalLeague");
    hand.Tap("ChiefLeagueEnterWindow/EnterButton");
    hand.ReachMenu();
    hand.PlayLevel();

    Hear(R"({"need_grp":2})");
    EXPECT_EQ(Profile().Global->Leagues->LeagueData->NeedResetRoundGroup, 2);
}

TEST_F(ServerWordStory, WhereTeamsAreOpenToAllTheirTutorialLeavesTheFirstLevelAlone) {
    hand.Launch();
    // A level above 0 shows that the settings have been read. A 0 written sooner could be replaced
    // by the load, and one written after the entry would come too late for it.
    hand.WaitUntil("the settings", [] { return Game::Settings && Game::Settings->LEVEL_NEED_COMMUNITY > 0; });
    Game::Settings->LEVEL_NEED_COMMUNITY = 0;
    hand.WaitUntilEntered();
    hand.PlayLevel();
    EXPECT_TRUE(AbstractSaveTutor::WasTutor(CommunityTutor::KEY));
    EXPECT_TRUE(IsAtRest());
}

TEST_F(ServerWordStory, AnAdvertThatItSendsIsShownAtOnce) {
    hand.SkipTo(8);
    OutsideServices::Simulate();
    hand.Launch();
    // Switched on before the entry, so that the game can hear of it from the start.
    hand.Server().SendsAdverts = true;
    hand.WaitUntilEntered();
    hand.PlayLevel();
    hand.Wait(60); // the game hears of the place for it, and that it is to be filled
    // The count begins only after the first level and the minute's wait, so just an advert shown
    // from here on can satisfy the story. The simulated person adds one for each question of the
    // kind "advert" and answers it at once.
    int adverts = 0;
    Simulation::SetPerson([&](const Simulation::Question& question) {
        adverts += question.kind == "advert";
        return Promise<SimulatedAnswer>::Resolved(SimulatedAnswer());
    });
    hand.PlayLevel();
    hand.WaitUntil("the advert", [&] { return adverts > 0; }, 120);
}

TEST_F(ServerWordStory, TheCataloguesThatItNamesAreLoadedAndUsed) {
    const std::string scene = "Events/offer_enter_back_RED";
    hand.SkipTo(8);
    hand.Launch();
    hand.Server().OffersContent = true;
    hand.WaitUntilEntered();
    // Knowing the key comes first and the file later: the template is still missing here, and is
    // there once the scene has been created. That tells loading a catalogue from loading what it
    // lists.
    hand.WaitUntil("the catalogue", [&] { return AssetsManager::HasCatalogKey(scene); });
    EXPECT_FALSE(Files::Exists(Folders::Fetched() + "/templates/" + scene + ".xml"));
    const auto made = AssetsManager::Create()->Create(scene);
    // Create gives a promise, so its result is read only once it is no longer pending.
    hand.WaitUntil("the scene", [&] { return !made.IsPending(); });
    EXPECT_TRUE(made.Get());
    EXPECT_TRUE(Files::Exists(Folders::Fetched() + "/templates/" + scene + ".xml"));
}

TEST_F(ServerWordStory, AGameThatHearsAtItsStartThatItIsTooOldDoesNotGoOn) {
    hand.SkipTo(5);
    hand.Launch();
    hand.Server().OldestVersion = "99.0";
    hand.WaitFor<ForcedUpdateWindow>(60);
    // Ten seconds in which a load that ignored the window would have gone on. Tapping the window's
    // button must not open the way to the play button either.
    hand.Wait(10);
    hand.Tap("ForcedUpdateWindow/Btn");
    EXPECT_FALSE(hand.CanTap("BtnPlay"));
}

TEST_F(ServerWordStory, TheConsoleOpensWhereItIsAllowedAlsoAfterAReload) {
    // Presses the console key and looks half a second later for a command's text, so the same
    // probe serves before and after the reload.
    const auto opens = [] {
        Keyboard::Press(Key::Console);
        Hand::Wait(0.5);
        return Hand::SeesText("set_level");
    };
    hand.StartAt(5);
    hand.ReachMenu();
    EXPECT_FALSE(opens());

    // The game is already running when the server changes its mind, so it takes a reload to hear
    // of it.
    hand.Server().AllowsConsole = true;
    Game::Reload(false, false);
    // The old load has to be seen to end first. Otherwise the entry that is waited for next could
    // be taken for the one that already happened.
    hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    EXPECT_TRUE(opens());
}

TEST_F(ServerWordStory, ACatalogueThatLacksItemsIsPlayedWithoutThem) {
    hand.StartAt(45);
    RestartWithout({Item::STAR, Item::LEVEL_DOUBLE_REWARD, Item::WILD_CARD, Item::COL_JOKER_1,
                    Item::COL_JOKER_2, Item::TOKEN});
    hand.PlayLevel();
    hand.ReachMenu();
    hand.Tap("CollectionsButton");
    hand.WaitUntil("the page", [] { return Hand::CanTap("BtnRequestCollection"); });
    EXPECT_TRUE(IsAtRest());
    // Opened after the check for rest, so that this window does not weigh on it.
    EXPECT_TRUE(CardCollectionSliderInfoWindow::Of());
}

TEST_F(ServerWordStory, WithoutItsBoosterALessonGoesOnAndWithoutMovesNoneAreSold) {
    // The level is chosen because the missing BOOST_SHAKER is what its lesson is about. The second
    // missing item, BOOST_FIVE_MOVES, matters only once the moves have run out: the window still
    // comes, but without its button to try again.
    constexpr int lessonOfTheShaker = 19;
    hand.StartAt(lessonOfTheShaker);
    RestartWithout({Item::BOOST_SHAKER, Item::BOOST_FIVE_MOVES});
    hand.EnterLevel();
    hand.RunOutOfMoves();
    hand.WaitFor<TryAgainWindow>();
    EXPECT_FALSE(hand.Sees("BtnTryAgain"));
    hand.LoseLevel();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}
