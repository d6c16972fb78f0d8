/*
 * Builds offers from JSON records like those of the server and checks when each kind is available,
 * when its icon or window is due and what it hands out. Most tests go through the Offer helper,
 * which writes a record to the remote profile and puts the offer made from it into the model.
 * Tests about what survives a new message or a restart use Receive and Restart instead, and Pass
 * moves the game clock past limits and timers. Several expectations sit exactly on a limit, so
 * they also fix whether that limit is inclusive.
 */
#include "PlayerTest.h"
#include "UnheardErrors.h"

#include "config/Settings.h"
#include "config/collections/StaticChipCollection.h"
#include "config/items/Item.h"
#include "config/items/Items.h"
#include "engine/data/Template.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "net/GameNetwork.h"
#include "net/operations/LevelOperations.h"
#include "offers/UserNewEvents.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferCollect.h"
#include "offers/kinds/UserOfferInviteFriends.h"
#include "offers/kinds/UserOfferLadder.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "offers/kinds/UserOfferOneTime.h"
#include "offers/kinds/UserOfferPack.h"
#include "offers/kinds/UserOfferTeam.h"
#include "offers/payments/OfferPayments.h"
#include "platform/adverts/AbstractMobileAdvertising.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "profile/UserState.h"
#include "standin/OfferPlans.h"
#include "ui/windows/offers/ladder/LadderOfferItemPanel.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
class OfferKinds : public PlayerTest {
protected:
    OfferKinds() {
        Game::Network = Make<GameNetwork>();
        Game::Network->Mode = GameMode::Online;
    }

    /// Into the profile and the model, in place of any other of its kind.
    template <class T>
    Keep<T> Offer(const char* type, const std::string& members, int id = 6) {
        // The members come without their outer braces, which are added here. The type and the end
        // time are set afterwards, so no test has to give them. An end 1,000,000 seconds after
        // Start, over eleven days, outlasts the hours that the tests let pass.
        Json record = Json::Parse("{" + members + "}");
        record.Set("type", type);
        record.Set("tm", Start + 1'000'000);
        Profile().GetRemote().GetOffers()[id] = record;
        const Keep<UserOffer> offer = UserOffers::CreateOffer(id, record);
        // Only an offer with the same id makes way. Tests that need two offers side by side
        // therefore give them different ids, such as 1 and 2.
        std::erase_if(User().Offers->All, [&](const UserOffer* other) { return other->Id == id; });
        User().Offers->All.push_back(offer);
        // Null when the offer made from the record is not a T, or when none was made, which the
        // first test relies on to find types without a class.
        return dynamic_cast<T*>(offer.Get());
    }
};
} // namespace

/// Tells who adds a kind of offer what is still missing: the game leaves out an offer that it doesn't know.
TEST_F(OfferKinds, WhatTheServerOffersIsKnownToTheGame) {
    for (const OfferPlan& plan : OfferPlan::All()) {
        SCOPED_TRACE(plan.type);
        const std::string_view record = plan.record;
        // The record of a plan is a whole JSON object, so its first and last characters, the
        // braces, are cut off before Offer adds its own.
        const auto offer = Offer<UserOffer>(plan.type, std::string(record.substr(1, record.size() - 2)));
        ASSERT_TRUE(offer) << "no class of offers/kinds says UserOfferType::Know";
        EXPECT_TRUE(Template::Exists(offer->IconTemplateName())) << offer->IconTemplateName();
        // Each type also needs an entry in the sorting data, and the test names the file to add it
        // to.
        EXPECT_TRUE(Game::Static->SortingData->GetByType(plan.type)) << "sorting.json";
        // A text that can't be found shows itself by a leading @, which a player would otherwise
        // see in the window.
        for (const std::string& text : {offer->Title(), offer->Desc()})
            EXPECT_FALSE(text.starts_with('@')) << "no text " << text;
        if (const auto* pack = dynamic_cast<const UserOfferPack*>(offer.Get()))
            EXPECT_TRUE(OfferPackMetaPayment::IsKind(pack->ContextAt(*pack->BankItem)->Type))
                << "packKinds of OfferPayments.cpp: who pays gets nothing";
    }
}

TEST_F(OfferKinds, EachStarterKitPopsUpOnceAlsoWhenNobodyHasBoughtTheLast) {
    for (const std::string id : {"1", "2"}) {
        // In the first round the key 1 occurs twice, ended and running, and the running kit has to
        // count. In the second round kit 1 has long ended, with a tm of 1, and stands beside the
        // new kit 2.
        Receive(R"({"serv":{"7":{"actions":{"1":{"type":"sp","tm":1},")" + id +
                R"(":{"type":"sp","pos":101,"buy_limit":1,"tm":)" + In(60) + "}}}}}");
        const auto kit = [] { return User().Offers->GetByType<UserOfferStarterKit>(); };
        ASSERT_TRUE(kit()->NeedWindowShow()) << id;
        // Showing the window is what uses up the pop-up, and the restart proves that this was
        // saved.
        kit()->ShowMainWindow({});
        Restart();
        EXPECT_FALSE(kit()->NeedWindowShow()) << id;
        // Lets the kit run out unbought. The next one must then pop up again, so the note that a
        // kit was shown may not cover its successor.
        Pass(60);
        Restart();
    }
}

TEST_F(OfferKinds, AOneTimeOfferIsOnlyForThoseWhomItsFiltersName) {
    // Brings the balance to exactly 100, whatever the player started with, because the money
    // limits below are set around that number.
    Give(Coins, 100 - Count(Coins));
    // The money limit is inclusive: with 100 coins a limit of 100 lets the player in and 99
    // doesn't. The record with a limit of 500 would fit the balance but has no buy_limit, and that
    // alone makes the offer unavailable, just as a buy_limit of 0 does.
    for (const auto& [members, isAvailable] : {
             std::pair{R"("buy_limit": 1)", true},
             {R"("money_limit": 500)", false},
             {R"("buy_limit": 0)", false},
             {R"("buy_limit": 1, "closed": true)", false},
             {R"("buy_limit": 1, "slevel": 2)", false},
             {R"("buy_limit": 1, "money_limit": 100)", true},
             {R"("buy_limit": 1, "money_limit": 99)", false},
             {R"("buy_limit": 1, "pre_boost": 0)", true},
             {R"("buy_limit": 1, "pre_boost": 2)", false},
             {R"("buy_limit": 1, "col_boost": 0)", true},
             {R"("buy_limit": 1, "col_boost": 1)", false},
             {R"("buy_limit": 1, "col_boost": 2)", true},
         })
        EXPECT_EQ(Offer<UserOffer>("bp", members)->IsAvailable(), isAvailable) << members;
}

TEST_F(OfferKinds, FiltersOfUpgradesAndEndlessBoostersFollowTheirTimers) {
    SetLevel(30);
    const ChipCollectionCraftItem& upgrade = Game::Static->StaticChipCollections.at(0).CraftCollection.at(0);
    const Item* endless = Game::Settings->LevelBoosts.at(0).Item()->CorrespondingEternalBoost();
    for (const auto& [filter, timer] :
         {std::pair<const char*, const Item*>{"col_boost", upgrade.ItemOnUse()->TimeItem()},
          {"pre_boost", endless}}) {
        // A filter of 1 asks for a running timer and 0 for none, so the two offers must be
        // available in turn. They have different ids because the second would otherwise replace
        // the first.
        const auto wanted = Offer<UserOffer>("bp", Format(R"("buy_limit": 1, "{}": 1)", filter), 1);
        const auto unwanted = Offer<UserOffer>("bt", Format(R"("buy_limit": 1, "{}": 0)", filter), 2);
        // The amount of a timer item is the moment at which it runs out, in seconds of game time,
        // and not a duration.
        User().Items->Set(timer->Id, static_cast<int>(GameTime::Now() + 60));
        // The first round checks while the timer runs. Passing 60 seconds then lands exactly on
        // its end, where it must already count as run out.
        for (const bool runs : {true, false}) {
            EXPECT_EQ(wanted->IsAvailable(), runs) << filter;
            EXPECT_EQ(unwanted->IsAvailable(), !runs) << filter;
            Pass(60);
        }
    }
}

TEST_F(OfferKinds, AOneTimeOfferThatWasShownMakesWayForTheOtherKind) {
    const auto chief = Offer<UserOfferOneTimeAbstract>("cp", R"("buy_limit": 1)", 1);
    const auto electro = Offer<UserOfferOneTimeAbstract>("eg", R"("buy_limit": 1)", 2);
    // With both kinds available and neither shown, the chief's offer goes first.
    EXPECT_EQ(UserOfferOneTimeAbstract::AfterLostLevel(), chief.Get());
    chief->ShowMainWindow({});
    // Builds the same offer anew from its record. The note that it was shown must not live in the
    // old object alone, or this one would push itself in front of the other kind again.
    Offer<UserOffer>("cp", R"("buy_limit": 1)", 1);
    EXPECT_EQ(UserOfferOneTimeAbstract::AfterLostLevel(), electro.Get());
}

TEST_F(OfferKinds, CollectedChipsFillTheStepsInTheOrderOfTheirNumbers) {
    const auto offer = Offer<UserOfferCollectBase>("collect", R"("c": 25, "thrs": {
        "3": {"need": 30, "needs": {"1": 40, "5": 60}, "pay": 5},
        "2": {"need": 20, "needs": {"1": 40}, "pay": 3, "reward": [{"id": 11, "cnt": 2}]},
        "1": {"need": 10, "t": true}})");
    // The record lists the steps backwards, yet they count by number and their needs add up. Step
    // 1 is already taken, so 15 of the 25 lie beyond its 10. Step 2 is reached at 10 + 20 = 30,
    // and until then GetReward returns an empty list.
    EXPECT_EQ(offer->GetCurrentCollected(), 15);
    EXPECT_EQ(offer->GetNeedNextLvlAmount(), 30);
    EXPECT_TRUE(offer->GetReward().Get().empty());

    offer->Count = 30;
    const int bombs = Count(11);
    EXPECT_EQ(offer->GetReward().Get().size(), 1);
    EXPECT_EQ(Count(11), bombs + 2);
    // With step 2 taken, the next total lies 60 above the 30 reached so far.
    EXPECT_EQ(offer->GetNeedNextLvlAmount(), 90);
    // An offer without steps has nothing to collect for and must keep its icon hidden.
    EXPECT_FALSE(Offer<UserOffer>("collect", "")->NeedShowIcon());
}

TEST_F(OfferKinds, WhatWasCollectedStaysUntilTheNextRun) {
    // Sends offer 6 with nothing collected. The argument goes into stm, which tells one run of the
    // offer from the next. The needs of 10 and 20 put the two steps at 10 and 30 chips.
    const auto tell = [](const std::string& run) {
        Receive(R"({"serv":{"7":{"actions":{"6":{"type":"collect","c":0,"tm":)" + In(1000) + R"(,"stm":)" +
                run +
                R"(,"thrs":{"1":{"need":10,"reward":[{"id":1,"cnt":1}]},
                            "2":{"need":20,"reward":[{"id":1,"cnt":1}]}}}}}}})");
    };
    const auto win = [](int chips) {
        const LevelEndOperation::Request end{
            .Level = 1, .Result = static_cast<int>(GameResult::WIN), .CollectedForOffer = {{6, chips}}};
        EXPECT_TRUE(SendAndApply(LevelEndOperation(end)).IsResolved());
    };
    // Looks the offer up on each call, because a message may have put a new object in place of the
    // old one.
    const auto offer = [] { return User().Offers->GetByType<UserOfferCollectBase>(); };
    const auto progress = [&] { return std::pair(offer()->Count.Get(), offer()->CurrentThresholdId()); };
    tell("1");
    win(12);
    offer()->GetReward();
    // The message has a count of 0 but the same stm, so it is merely behind. Taking it over would
    // wipe the 12 chips and let step 1 be paid a second time.
    tell("1"); // by a server that hasn't heard of it
    EXPECT_EQ(progress(), std::pair(12, 1));

    // A different stm begins a new run, and only this sets both the chips and the step back to
    // nothing.
    tell("2");
    EXPECT_EQ(progress(), std::pair(0, 0));
    win(30);
    // One object is held over both calls, without a fresh lookup between them. The 30 chips cover
    // both steps, and each call must hand out the reward of one.
    const Keep<UserOfferCollectBase> shown = offer();
    for (int step = 0; step < 2; ++step) EXPECT_EQ(shown->GetReward().Get().size(), 1u);
}

TEST_F(OfferKinds, TheTailOfALadderComesAgain) {
    // Builds a ladder with the given last step taken and the step from which it returns, and gives
    // the ids in the order shown to the player.
    const auto chain = [&](int taken, int returnIndex) {
        std::vector<int> ids;
        const std::string steps =
            R"("th": {"1": {"drop": 1}, "2": {}, "3": {"pos": 111}, "4": {"items": []}},)";
        const auto ladder = Offer<UserOfferLadder>(
            "ladder", steps + Format(R"("availible_item_id": {}, "return_idx": {})", taken, returnIndex));
        for (const LadderStep& step : ladder->Chain()) ids.push_back(step.Id);
        return ids;
    };
    // Step 2 has no members and turns up in no chain, while an empty list of items is enough to
    // keep step 4.
    EXPECT_THAT(chain(0, 3), ElementsAre(1, 3, 4));
    // After step 3 only 4 is left, and then the ladder returns to 3. With all steps taken, 3 and 4
    // come again, an index of 0 brings back the whole ladder, and an index of 9, past the last
    // step, brings back nothing.
    EXPECT_THAT(chain(3, 3), ElementsAre(4, 3));
    EXPECT_THAT(chain(4, 3), ElementsAre(3, 4));
    EXPECT_THAT(chain(4, 0), ElementsAre(1, 3, 4));
    EXPECT_THAT(chain(4, 9), ElementsAre());
}

TEST_F(OfferKinds, ALadderStepBoxesWhatDoesNotFitItsRow) {
    const auto sizes = [](std::vector<int> ids) {
        std::vector<ItemCount> items;
        for (int id : ids) items.emplace_back(id, 1);
        const auto layout = LadderOfferItemPanel::LayOut(items);
        return std::pair<int, int>(layout.Shown.size(), layout.Boxed.size());
    };
    // No item may get lost: each pair adds up to the number of items passed in. Three fit the row
    // and leave the box empty. With more, the split depends on which items they are and not only
    // on how many, so six give 2 and 4 once and 3 and 3 twice.
    EXPECT_EQ(sizes({1, 10, 11}), std::pair(3, 0));
    EXPECT_EQ(sizes({1, 10, 11, 12, 20}), std::pair(0, 5));
    EXPECT_EQ(sizes({10, 11, 12, 20, 21, 22}), std::pair(2, 4));
    EXPECT_EQ(sizes({1, 34, 11, 12, 20, 21}), std::pair(3, 3));
    EXPECT_EQ(sizes({33, 34, 35, 36, 37, 38}), std::pair(3, 3));
    // The coins stand last in the list, behind five other items, and must still move to the front
    // of the row.
    const auto late = LadderOfferItemPanel::LayOut({{33, 1}, {34, 1}, {35, 1}, {10, 1}, {11, 1}, {1, 500}});
    EXPECT_EQ(late.Shown.front().Count, 500) << "the coins are always seen";
    EXPECT_EQ(late.Boxed.size(), 3u);
}

TEST_F(OfferKinds, TheMoneyBoxTakesWhatItHasRoomFor) {
    const auto box = Offer<UserOfferMoneyBox>(
        "pb2", R"("item": 1, "cnt": 80, "th": {"cnt": 100}, "tsk": {"1": {"cnt": 15}, "4": {"cnt": 3}})");
    // The icon stays away at 80 of 100 and is due once the box is full, as the last check shows.
    EXPECT_FALSE(box->NeedShowIcon());
    // The second argument chooses between the two amounts for the same difficulty: 3 with true,
    // and 15 with false as in the loop below.
    EXPECT_EQ(box->GetDropCountByLevel(LevelDifficulty::Normal, true), 3);
    // Each round offers 15. From 80 the box goes to 95, then takes only 5 of the next 15, and once
    // full it takes nothing, though ShowDrop must still resolve.
    for (const int expected : {95, 100, 100}) {
        box->Fill(LevelDifficulty::Normal, false);
        EXPECT_TRUE(box->ShowDrop().IsResolved());
        EXPECT_EQ(box->Count.Get(), expected);
    }
    EXPECT_TRUE(box->NeedShowIcon());
}

TEST_F(OfferKinds, AHiddenMoneyBoxThatGetsNothingDoesNotWaitForItsIcon) {
    // Replaces the flight to the icon with a promise that never settles. If ShowDrop waited for it
    // here, its own promise would stay pending and whatever follows it would never run.
    const auto never =
        UserOfferMoneyBox::ShowIconDrop.AnswerInstead([](auto...) { return Promise<>::Pending(); });
    const auto box = Offer<UserOfferMoneyBox>("pb2", R"("item": 1, "tsk": {"1": {"cnt": 15}})");
    box->Fill(LevelDifficulty::Normal, false);
    EXPECT_TRUE(box->ShowDrop().IsResolved());
}

TEST_F(OfferKinds, FriendsArePaidForUpToTheGoalAndTheGoalOnce) {
    const auto offer = Offer<UserOfferInviteFriends>("frnd3", R"("need": 3, "prg": 1,
        "new_friends": ["1", "2", "3", "4", "5"], "fits": [{"id": 1, "cnt": 10}], "rits": [{"id": 1, "cnt": 500}])");
    const int coins = Count(Coins);
    // A refusal by the server must leave Progress at 1, so that the friend can still be paid for
    // with a later click.
    server->Answers["actionrwrd"] = R"({"error": "no"})";
    UnheardErrors::Expect("no");
    offer->OnIconClick({});
    EXPECT_EQ(offer->Progress, 1);

    server->Answers.clear();
    // Read only to discard the requests sent so far, so that the check below sees just those of
    // the next two clicks.
    server->Sent();
    offer->OnIconClick({});
    offer->OnIconClick({});
    // Progress is 1 of 3, so only two of the five friends are still paid for, at 10 coins each,
    // and then the goal with its 500. That makes three rewards and 520 coins. The offer is closed
    // once, however often the icon is clicked.
    EXPECT_EQ(server->Sent(), "actionrwrd actionrwrd actionrwrd action_close");
    EXPECT_EQ(Count(Coins), coins + 520);
    EXPECT_FALSE(offer->NeedShowIcon());
}

TEST_F(OfferKinds, ATeamOfferEndsWhenItsPacksAreSoldOut) {
    // A pack with a buy_limit of 0 is sold out, while one without a limit can still be bought. One
    // open pack keeps the whole offer available, and the list of positions names the sold-out pack
    // as well. With nothing but sold-out packs, or no bank at all, the offer ends.
    const auto offer =
        Offer<UserOfferTeam>("to", R"("bank": {"1": {"pos": 131}, "3": {"pos": 133, "buy_limit": 0}})");
    EXPECT_TRUE(offer->IsAvailable());
    EXPECT_EQ(offer->GetNotBuyYetIndex(), 2);
    EXPECT_THAT(offer->BankPositionIds(), ElementsAre(131, 133));
    EXPECT_FALSE(Offer<UserOffer>("to", R"("bank": {"3": {"pos": 133, "buy_limit": 0}})")->IsAvailable());
    EXPECT_FALSE(Offer<UserOffer>("to", "")->IsAvailable());
}

TEST_F(OfferKinds, AdvertsAfterLevelsAndTheirOfferKeepTheirDistance) {
    const auto offer = Offer<UserOfferNoAds>("noads", R"("pos2": 122, "day_show": 2)");
    EXPECT_TRUE(offer->IsAdDue());
    // A player who has just watched an advert for a reward is spared the one after the level. The
    // start of the next level lifts this again, which the later checks need.
    AbstractMobileAdvertising::RewardRewarded.Raise();
    EXPECT_FALSE(offer->IsAdDue());
    Game::LevelStartLoadEvent.Raise();

    User().StateData->State = "keen";
    Game::Settings->StateOptions["keen"].InterstitialInterval = 120;
    User().Settings->InterstitialShowLastTime = Start;
    // Notes the time at which the window was shown, from which the distance to the next one is
    // counted.
    offer->ShowOfferWindowIfNeed();
    // Both distances must be exceeded, not just reached. The advert has an interval of 120 seconds
    // and is due at 121. A day_show of 2 spreads the windows half a day apart, 86400 / 2 = 43200
    // seconds, so the next is due at 43201.
    for (const auto& [seconds, advert, window] :
         {std::tuple{120, false, false}, {121, true, false}, {43200, true, false}, {43201, true, true}}) {
        // Earlier rounds have already moved the clock, so only the rest up to Start + seconds is
        // passed.
        Pass(Start + seconds - GameTime::Now());
        EXPECT_EQ(offer->IsAdDue(), advert) << seconds;
        EXPECT_EQ(offer->NeedShowOfferWindow(), window) << seconds;
    }

    const std::int64_t inAYear = GameTime::Now() + 365 * GameTime::ONE_DAY_SECONDS; // noted by a wrong clock
    User().Settings->NoAdsOfferLastTime = inAYear;
    User().Settings->InterstitialShowLastTime = inAYear;
    // Measured plainly, the time since a moment a year ahead is negative, and neither would be due
    // until that year was over. A noted time that lies in the future must therefore not hold them
    // back.
    EXPECT_TRUE(offer->IsAdDue());
    EXPECT_TRUE(offer->NeedShowOfferWindow());
}

TEST_F(OfferKinds, AdvertsAreBoughtAwayAlsoWhileTheirIconIsHidden) {
    const auto offer = Offer<UserOfferNoAds>("noads", R"("pos2": 122)");
    // Another offer can hide the icon of this one through hide_noads. It has the id 7 so that both
    // stay in the model.
    Offer<UserOffer>("frnd3", R"("hide_noads": true)", 7);
    EXPECT_FALSE(offer->NeedShowIcon());
    // A purchase must still take effect after this call, as the events below check.
    offer->OnRemove();

    // Position 111 has nothing to do with adverts and must change nothing. Position 121 ends them
    // although the record names only 122. After the restart the offer is gone, so the purchase was
    // saved too.
    User().Bank->OnBuySuccess.Raise(UserBank::Position(111));
    EXPECT_TRUE(offer->IsAdDue());
    User().Bank->OnBuySuccess.Raise(UserBank::Position(121));
    EXPECT_FALSE(offer->IsAdDue());
    Restart();
    EXPECT_FALSE(User().Offers->HasOffer<UserOfferNoAds>());
}

TEST_F(OfferKinds, NoticesOfUpdatesStay) {
    Receive(R"({"user": {"new_events": {"5": {"ver": "2.0"}, "3": {}}}})");
    // A later message adds to the notices and takes none away. Entry 3 is missing from it and
    // entry 5 comes without its version, yet both keep what the first message told.
    Receive(R"({"user": {"new_events": {"5": {}}}})");
    EXPECT_TRUE(User().NewEvents->All.Has(3));
    EXPECT_EQ(User().NewEvents->Current()->Version, "2.0");
}
