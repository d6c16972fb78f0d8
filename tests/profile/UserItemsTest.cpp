/*
 * Grants, hides, spends and times the player's items and checks that counters, lives and shop
 * agree with them. A grant goes into the model at once; HiddenRewards then holds it back from what
 * is shown until it is released or has landed, so the real and the shown count can differ for a
 * while. Lives are not stored as a number but follow from the time when they were empty, plus
 * bonus lives. Things that last are kept as the time of their end.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "config/bank/ShopItem.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "config/items/Items.h"
#include "net/QueryErrors.h"
#include "net/operations/ItemOperations.h"
#include "profile/GameChecks.h"
#include "profile/HiddenRewards.h"
#include "profile/UserData.h"
#include "profile/UserGoldenName.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserShop.h"

using testing::ElementsAre;

namespace {
constexpr int LiveAdd = 5, EternalLives = 6, EightLives = 7, LineBomb = 10, BoosterBox = 26,
              EternalLineBomb = 30, HourOfLives = 34, GoldenName = 42, Tokens = 94, Card = 201;

class UserItemsTest : public PlayerTest {
protected:
    /// As a handler grants it that leaves the counts out of its answer.
    static void Grant(std::vector<ItemCount> items) {
        // ASSERT needs a function without a result and leaves only this helper; the test that
        // called it goes on.
        ASSERT_TRUE(SendAndApply(AddServerDropOperation({.Items = items, .IsHidden = true})).IsResolved());
    }
    // The lives follow from emptyAgo, the seconds since there were none. A negative value puts
    // that moment in the future, as a clock that was set back does.
    static void SetLives(std::int64_t emptyAgo, int bonus = 0) {
        User().Lives->TimeWhenEmpty = GameTime::Now() - emptyAgo;
        User().Lives->Bonus = bonus;
    }

    UserItems& items = *User().Items;
    UserLivesInfo& lives = *User().Lives;
};
} // namespace

TEST_F(UserItemsTest, WhateverIsGrantedIsInTheModelOnceAsInTheSavedProfile) {
    for (const ItemCount& reward :
         std::vector<ItemCount>{{Coins, 70}, {HourOfLives, 2}, {BoosterBox, 3}, {Card, 3}, {LiveAdd, 2}})
        Grant({reward});

    EXPECT_EQ(items.Money1(), 570);
    // Two hours of lives become an end time 7200 seconds away.
    EXPECT_EQ(Count(EternalLives), Start + 7200);
    // Of three equal cards one is kept and the other two turn into a token each.
    EXPECT_EQ(Count(Tokens), 2);
    EXPECT_EQ(lives.TotalCount(), 7);
    // The saved profile is credited separately from the model, so whatever a grant has opened or
    // exchanged must match here, too.
    for (const auto& [id, count] : Profile().GetItems()) EXPECT_EQ(Count(id), count) << id;
}

TEST_F(UserItemsTest, AnAnswerIsToldOnceHoweverManyItemsItHas) {
    int told = 0;
    items.Updated.Add(log, [&] {
        ++told;
        // Both counts are already new when the event comes, so a listener never sees half of an
        // answer.
        EXPECT_EQ(std::pair(Count(Coins), Count(Tokens)), std::pair(600, 4));
    });
    Receive(R"({"user":{"items":{"1":600,"94":4}}})");
    EXPECT_EQ(told, 1);
}

TEST_F(UserItemsTest, CounterKeepsItsNumberUntilTheRewardLands) {
    Grant({{Coins, 100}});
    // The model has 600 coins by now; holding back 100 lets the counter start from 500.
    HiddenRewards held = HiddenRewards::Of({{Coins, 100}});
    std::vector<int> seen;
    int allLanded = 0;
    items.ReactiveMoney1()->Subscribe(log, [&](int count) { seen.push_back(count); });
    items.OnAllDropFinishEvent.Add(log, [&] { ++allLanded; });

    // The flights begin inside LetFly, before the release. From then on the part in the air is
    // what hides the coins, and the counter does not jump ahead.
    held.LetFly([&] {
        items.OnDropStart({Coins, 60});
        items.OnDropStart({Coins, 40});
    });
    held.Release();
    EXPECT_EQ(items.GetCount(Coins, true), 600);
    // The last argument decides whether coins still in flight count: 500 shown are too few for
    // 550, the 600 owned are enough.
    EXPECT_FALSE(Game::Checks->EnoughItems({Coins, 550}, false, false));
    EXPECT_TRUE(Game::Checks->EnoughItems({Coins, 550}, false, true));
    Receive(R"({"user":{"items":{"1":600}}})"); // told again while it flies
    items.OnDropFinish({Coins, 60});
    EXPECT_EQ(allLanded, 0);
    items.OnDropFinish({Coins, 40});

    // Subscribe tells the present value first, hence the 500. The answer that repeats 600 adds
    // nothing, and each landing adds its own part.
    EXPECT_THAT(seen, ElementsAre(500, 560, 600));
    EXPECT_EQ(allLanded, 1);
}

TEST_F(UserItemsTest, WhatIsHeldShowsWhenItsWindowIsGone) {
    const std::vector<ItemCount> reward{{LineBomb, 2}, {HourOfLives, 1}, {LiveAdd, 3}};
    Grant(reward);
    {
        const HiddenRewards held = HiddenRewards::Of(reward);
        // A second passes so that the clock updates the lives; that must not show what is held
        // either.
        Pass(1);
        EXPECT_EQ(Count(LineBomb), 3);
        EXPECT_FALSE(lives.IsEndless());
        EXPECT_EQ(lives.TotalCount(), 5);
    }
    EXPECT_EQ(Count(LineBomb), 5);
    // The hour runs from the grant and not from the moment when it is shown a second later.
    EXPECT_EQ(lives.EndlessTimer(), Start + 3600);
    EXPECT_EQ(lives.TotalCount(), 8);
}

TEST_F(UserItemsTest, NoCounterHearsOfWhatWasHeldWhenTheGameEnded) {
    HiddenRewards held = HiddenRewards::Of({{Coins, 100}});
    std::vector<int> seen;
    items.ReactiveMoney1()->SubscribeChanges(log, [&](int count) { seen.push_back(count); });
    // Keeps the model and its counters alive while the game has no user, so that a late call would
    // be noticed.
    const Keep<UserData> user(&User());
    Game::User = nullptr;
    held.Release();
    Game::User = user;
    EXPECT_THAT(seen, ElementsAre());
}

TEST_F(UserItemsTest, SpentStarsLeaveTheCounterOneByOne) {
    Give(Stars, 1);
    // A negative reward is something already spent but still shown: the player has 1 star and the
    // counter says 3. Each release takes one off, and the last finds nothing left to take.
    HiddenRewards spent = HiddenRewards::Of({{Stars, -2}});
    for (const int shown : {3, 2, 1, 1}) {
        EXPECT_EQ(items.Stars(), shown);
        spent.Release({Stars, -1});
    }
}

TEST_F(UserItemsTest, OnlyANewCardLooksMissingWhileItIsPresented) {
    const auto* card = static_cast<StaticCardCollectionItem*>(ItemOf(Card));
    // In the first round the card is new and looks missing while it is held. In the second it was
    // there before, so only the copy is being presented.
    for (const bool hadIt : {false, true}) {
        Grant({{Card, 1}});
        const HiddenRewards held = HiddenRewards::Of({{Card, 1}});
        EXPECT_EQ(card->UserHasCard(), hadIt);
    }
}

TEST_F(UserItemsTest, ACardThatWasNeverPresentedIsNotNewTheSecondTime) {
    Grant({{Card, 1}});
    Grant({{Card, 1}});
    // The first card was granted without being shown, but it was owned when the second came, so
    // holding one back does not hide the card.
    const HiddenRewards held = HiddenRewards::Of({{Card, 1}});
    EXPECT_EQ(Count(Card), 1);
}

TEST_F(UserItemsTest, TimeIsAddedFromNowOrFromItsEnd) {
    const ItemCount twoHours[] = {{HourOfLives, 2}};
    // An end in the past counts as now, so both -86400 and 0 give 7200; an end still ahead is
    // extended, 100 + 7200 = 7300.
    for (const auto& [before, after] : {std::pair(-86400, 7200), {0, 7200}, {100, 7300}}) {
        items.Set(EternalLives, static_cast<int>(Start + before));
        items.AddItems(twoHours);
        EXPECT_EQ(Count(EternalLives), Start + after) << before;
    }
    items.RemoveItems(twoHours);
    EXPECT_EQ(Count(EternalLives), Start + 100);
    // The hours are turned into time and never stay as a count.
    EXPECT_EQ(Count(HourOfLives), 0);
}

TEST_F(UserItemsTest, LivesAndNamesLastThroughTheirLastSecondButBoostersDoNot) {
    SetLevel(9);
    for (const int id : {EternalLives, GoldenName, EternalLineBomb}) items.Set(id, Start + 1);
    // Everything ends at Start + 1. In that very second lives and the golden name still hold and
    // the booster does not; a second later all are over.
    for (const auto& [lasts, boosterLasts] : {std::pair(true, true), {true, false}, {false, false}}) {
        EXPECT_EQ(lives.IsEndless(), lasts);
        EXPECT_EQ(User().GoldenName->IsGoldenName(), lasts);
        EXPECT_EQ(items.HasActiveUnlimitedLevelBoosts(), boosterLasts);
        Pass(1);
    }
}

TEST_F(UserItemsTest, LivesComeBackWithTheClock) {
    const struct {
        std::int64_t emptyAgo;
        int bonus, total, untilNext;
    } cases[] = {
        {0, 0, 0, 1800},  {1799, 0, 0, 1},      {4000, 0, 2, 1400}, {9000, 0, 5, 0},
        {4000, 3, 5, 0},  {100, 1, 1, 1700},    {-900, 0, 0, 2700}, // the clock was set back
        {-4000, 0, 5, 0}, {1LL << 50, 0, 5, 0},
    };
    for (const auto& each : cases) {
        SetLives(each.emptyAgo, each.bonus);
        EXPECT_EQ(lives.TotalCount(), each.total) << each.emptyAgo;
        EXPECT_EQ(lives.TimeLeftForEnergy(), each.untilNext) << each.emptyAgo;
        EXPECT_EQ(lives.IsEmpty(), each.total == 0) << each.emptyAgo;
    }
    SetLives(0);
    // Without a time per life the lives are full, and nothing may divide by it.
    Game::Settings->LiveTime = 0;
    EXPECT_TRUE(lives.IsMax());
    EXPECT_EQ(lives.TimeLeftForEnergy(), 0);
}

TEST_F(UserItemsTest, LivesDoNotGoWhenATimeComesThatAWrongClockHadNoted) {
    // A wrong clock has noted a time one day ahead. Left as it is, it would be reached after the
    // Pass below and leave no lives at all.
    Profile().GetLivesInfo().TimeWhenEmpty = Start + GameTime::ONE_DAY_SECONDS;
    Give(Coins, 1); // whatever is saved
    Restart();
    Pass(GameTime::ONE_DAY_SECONDS);
    EXPECT_EQ(User().Lives->TotalCount(), 5);
}

TEST_F(UserItemsTest, BonusLivesOverflowAndAreSpentFirst) {
    const struct {
        std::int64_t emptyAgo;
        int bonus, change, count, bonusAfter, untilNext;
    } cases[] = {
        {5400, 0, 4, 5, 2, 0},       {9000, 2, -3, 4, 0, 1800}, {3700, 0, -10, 0, 0, 1800},
        {999999, 0, -1, 4, 0, 1800}, {2000, 0, 1, 2, 0, 1600},  {-500, 0, 1, 1, 0, 1800},
    };
    for (const auto& each : cases) {
        SetLives(each.emptyAgo, each.bonus);
        each.change > 0 ? lives.Add(each.change) : lives.Remove(-each.change);
        EXPECT_EQ(std::tuple(lives.Count(), lives.Bonus, lives.TimeLeftForEnergy()),
                  std::tuple(each.count, each.bonusAfter, each.untilNext))
            << each.emptyAgo << " " << each.change;
    }
}

TEST_F(UserItemsTest, AnUpgradeRaisesTheMostLivesWhileItLasts) {
    Grant({{EightLives, 600}});
    // The 600 are seconds. The last of them still counts, and one later the most is five again.
    for (const auto& [seconds, most] : {std::pair(600, 8), {1, 5}}) {
        Pass(seconds);
        EXPECT_EQ(lives.TotalCount(), most);
    }
}

TEST_F(UserItemsTest, ChecksOfferWhatIsMissing) {
    std::string offered;
    const auto bank =
        GameChecks::ShowBank.AnswerInstead([&](const Item* item) { offered += item->ModelId + " "; });
    const auto noLives = GameChecks::ShowNoMoreLives.AnswerInstead([&] { offered += "lives "; });
    // The exact amount is enough, and an id that no item has does not count as missing.
    EXPECT_TRUE(Game::Checks->EnoughItems(std::vector<ItemCount>{{Coins, 500}, {9999, 1}}, true));
    // Two items are asked for, but one offer is made, for the coins that come first.
    EXPECT_FALSE(Game::Checks->EnoughItems(std::vector<ItemCount>{{Coins, 501}, {Stars, 1}}, true));
    SetLives(0);
    EXPECT_FALSE(Game::Checks->HasLives(true));
    Give(HourOfLives, 1);
    // Endless lives let the player in although the count is zero.
    EXPECT_TRUE(Game::Checks->HasLives(true));
    EXPECT_EQ(offered, "Money1 lives ");
}

TEST_F(UserItemsTest, ShopSellsOnlyWhatThePlayerCanPayFor) {
    const ShopItem* bombs = Game::Static->Shop->Get(10);
    const auto bought = User().Shop->BuyItemWithParams(bombs, 2, true, true, false);
    ASSERT_TRUE(bought.IsResolved());
    // Two packs of three bombs come as one drop of six. They cost 360 of the 500 coins.
    EXPECT_EQ(bought.Get()->GetDrop().at(0).Count, 6);
    EXPECT_EQ(server->Sent(), "itembuy");

    // 140 coins are left and a pack costs 180. With true this is seen on the device and nothing is
    // sent; with false the attempt ends in the server's logic error. Neither takes coins or adds
    // bombs.
    EXPECT_TRUE(User().Shop->BuyItem(bombs, true).IsRejected());
    EXPECT_EQ(server->Sent(), "");
    EXPECT_TRUE(User().Shop->BuyItem(bombs, false).Error().Is<ServerLogicException>());
    EXPECT_EQ(std::pair(Count(Coins), Count(LineBomb)), std::pair(140, 9));
}
