/*
 * Each story launches a simulated walk, brings about one situation by hand and checks what the
 * watches complain of; some check that a thing which looks like a fault draws no complaint. The
 * fixture builds the watches before the first launch, and the stories then buy, win or play
 * through the game's own calls. A fault in an answer is planted with After, which acts once when
 * an operation of the chosen kind has been answered. Complaint lets seconds pass, steps the
 * watches and returns the walk's failure as text.
 */
#include "stories/StoryTest.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/items/Item.h"
#include "core/GameLocalization.h"
#include "devtools/hand/Competitor.h"
#include "devtools/wander/ExcusedRefusals.h"
#include "devtools/wander/watches/DeviceWatch.h"
#include "devtools/wander/watches/MovesWatch.h"
#include "devtools/wander/watches/PrizeWatch.h"
#include "devtools/wander/watches/PurchaseWatch.h"
#include "devtools/wander/watches/SaveWatch.h"
#include "devtools/wander/watches/ScreenWatch.h"
#include "devtools/wander/watches/ShopWatch.h"
#include "engine/data/Files.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/IServiceProvider.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PassOperations.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/MovesPayments.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserShop.h"
#include "service/local/ProfileStore.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "standin/InProcessTransport.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"
#include "ui/windows/menu/account/SocialConnectedWindow.h"

// The wanderer's bookkeepers, each with the fault that it is there for. Chance would take long to lead a walk
// to these, so the way is written down.

using testing::HasSubstr;

namespace {
constexpr int CoinsPosition = 1, PassPosition = 4;

class WatchStory : public testing::Test {
protected:
    WatchStory() {
        GameLocalization::DEBUG_LOCALE_KEY.clear();
        // Done before Start, so that the first launch already finds a game at level 32.
        walk->device.SkipTo(32);
        // Before the watches, which are to see what it has done.
        OperationWatch::Answered.Add(_saboteur, [this](const Operation& operation, const BaseResponse&) {
            // Kinds are compared by address, the one that After has stored. The exchange empties
            // _sabotage before the function runs, so it strikes a single answer, even if it leads
            // to another operation of the same kind.
            if (_sabotage && &operation.GetKind() == _sabotaged) std::exchange(_sabotage, {})(operation);
        });
        // PrizeWatch, ScreenWatch and ExcusedRefusals aren't among these, so Complaint doesn't
        // step them; the stories that need one make it and call it themselves.
        _watches = {Make<PurchaseWatch>(*walk), Make<MovesWatch>(*walk), Make<SaveWatch>(*walk),
                    Make<ShopWatch>(*walk), Make<DeviceWatch>(*walk)};
        Start();
        Hand::ReachMenu();
    }

    void Start() {
        walk->Launch();
        walk->device.WaitUntilEntered();
    }
    /// Once, when the device has answered.
    template <class Op>
    void After(std::function<void(const Operation&)> sabotage) {
        _sabotaged = &Op::Kind;
        _sabotage = std::move(sabotage);
    }
    /// After a few seconds; "" without one.
    std::string Complaint(int seconds = 3) {
        // With 0 seconds nothing is waited for or stepped, and just the failure noted so far is
        // asked for.
        for (; seconds > 0; --seconds) {
            Hand::Wait(1);
            for (Watch* watch : _watches) watch->AfterStep();
        }
        // The walk keeps its failure until it is asked, and throws it as a HandError. One that is
        // thrown by the waiting above isn't caught here and goes on to the test.
        try {
            walk->ThrowIfFailed();
            return "";
        } catch (const HandError& stop) {
            return stop.what();
        }
    }

    // AtRest may find faults that the single steps don't, so the walk is asked a second time,
    // after 3 more seconds, if the first 15 brought no complaint. An earlier complaint takes
    // precedence.
    std::string ComplaintAtRest() {
        std::string complaint = Complaint(15);
        for (Watch* watch : _watches) watch->AtRest();
        return complaint.empty() ? Complaint() : complaint;
    }

    // A reference into the service provider's data, so that what a story writes here changes the
    // running game's profile in place.
    static BaseApiResponse& Profile() { return *Game::ServiceProvider->Data(); }
    static void BuyCoins() {
        const UserBankItem* position = UserBank::Position(CoinsPosition);
        Game::User->Bank->Buy(position, Make<ShopMetaPayment>(position, true));
    }
    // The moves come along with the pass and go to the level being played: 5 in
    // MovesThatComeTwice. A story outside a level passes 0.
    static void BuyPass(int moves) {
        const UserBankItem* position = UserBank::Position(PassPosition);
        Game::User->Bank->Buy(position, Make<CafePassMetaPayment>(UserPassCafe::TYPE, position, moves));
    }
    /// For coins, up to where the board would get them.
    static void PayForMoves() {
        // The coins have to be there before the purchase, which is paid from them.
        Hand::Give(Item::MONEY1, 5000);
        Game::User->Shop->BuyItem(Game::PlayField->Stats()->AddMovesSetting()->ShopItem(), true);
    }

    // Declared before _saboteur, whose initialiser uses it: members are built in the order of
    // their declaration.
    const Keep<Walk> walk = Make<Walk>(1);

private:
    const Keep<Watch> _saboteur = Make<Watch>(*walk);
    std::vector<Keep<Watch>> _watches;
    const OperationKind* _sabotaged = nullptr;
    std::function<void(const Operation&)> _sabotage;
};
} // namespace

TEST_F(WatchStory, GoodsThatNeverCome) {
    BuyCoins();
    ASSERT_EQ(Complaint(), "");
    // The capture copies the items when After is called, which is after the first purchase and
    // before the second. Putting the copy back leaves the second payment standing without its
    // goods.
    After<PaymentOperation>(
        [before = Profile().GetItems()](const Operation&) { Profile().GetItems() = before; });
    BuyCoins();
    EXPECT_THAT(Complaint(), HasSubstr("its goods never came"));
}

/// The store doesn't tell of it again: the game finds the receipt.
TEST_F(WatchStory, GoodsThatNeverComeThoughTheirRefusalWasCharged) {
    // The first purchase ends with this answer and must still raise no complaint. The second one
    // then loses its goods as in the story above.
    Simulation::Answer("buy", {SimulatedAnswer::Ending::Mistaken});
    BuyCoins();
    ASSERT_EQ(Complaint(), "");
    After<PaymentOperation>(
        [before = Profile().GetItems()](const Operation&) { Profile().GetItems() = before; });
    BuyCoins();
    EXPECT_THAT(Complaint(), HasSubstr("its goods never came"));
}

TEST_F(WatchStory, GoodsThatFallShort) {
    // The goods do come, but 3 of item 1 are taken away again, and the complaint has to name both
    // the number and the item.
    After<PaymentOperation>([](const Operation&) { Profile().GetItems()[1] -= 3; });
    BuyCoins();
    EXPECT_THAT(Complaint(), HasSubstr("lacks 3 of item 1"));
}

TEST_F(WatchStory, GoodsThatComeTwice) {
    std::optional<Operation> credit;
    // Nothing is spoilt here. After serves to copy the answered operation, so that the very same
    // one can be requested again below.
    After<PaymentOperation>([&](const Operation& operation) { credit = operation; });
    BuyCoins();
    ASSERT_EQ(Complaint(), "");
    Game::ServiceProvider->RequestPromise(*credit);
    ASSERT_EQ(Complaint(), "") << "the device knows that it has credited this one";

    // This list is how the device recognises a transaction that it has credited. With the list
    // gone, the same request is credited a second time.
    Profile().GetSettings().Remove("credited_transactions");
    Game::ServiceProvider->RequestPromise(*credit);
    EXPECT_THAT(Complaint(), HasSubstr("was given twice"));
}

TEST_F(WatchStory, WhatWasPaidThatTheNextDeviceLacks) {
    // Taken before the purchase, to be put into the tablet's game below.
    const Maybe<ServerUser> before = Profile().User;
    BuyCoins();
    ASSERT_EQ(ComplaintAtRest(), "");
    walk->Quit();
    walk->SwitchTo("tablet");
    Start();
    // The tablet has found the game with the purchase in it, so there is nothing to complain of
    // until the older data takes its place.
    ASSERT_EQ(ComplaintAtRest(), "");
    Profile().User = before; // as if it had gone on with an older game
    EXPECT_THAT(ComplaintAtRest(), HasSubstr("isn't in the game that goes on"));
}

TEST_F(WatchStory, GoodsInAGameThatNobodyFindsAgainAreNoFault) {
    walk->device.Server().Accounts.SocialAccounts = {}; // as if it had never heard of the device
    BuyCoins();
    ASSERT_EQ(ComplaintAtRest(), "");
    walk->Quit();
    walk->device.ForgetAllButServer();
    // The device was made to forget by a direct call, so the story raises the event itself. The
    // next start is a fresh game at level 20 without the coins, and that must pass.
    walk->Wiped.Raise();
    walk->device.SkipTo(20);
    Start();
    EXPECT_EQ(ComplaintAtRest(), "");
}

/// That isn't a fault: the device brings it along when it is taken up again.
TEST_F(WatchStory, WhatAnAccountHasYetToGetFromAGuestOnTheOtherDevice) {
    std::string device = "phone";
    // Gives each device an advertising id of its own. The lambda refers to the variable, so the
    // assignments within the SwitchTo calls below count from the next launch on.
    walk->Launched.Add(walk, [&] {
        dynamic_cast<SimulatedAttribution&>(*OutsideServices::All().attribution).advertisingId = device;
    });
    const auto signIn = [] {
        Game::Social->Adapter->ChangeAdapter("vk").Then([] { MobileSocialConnector::Connect("vk"); });
    };
    signIn();
    Hand::WaitFor<SocialConnectedWindow>();
    Hand::Wait(10);
    walk->Quit();
    walk->SwitchTo(device = "tablet", false);
    walk->device.SkipTo(20);
    Start();
    BuyCoins();
    ASSERT_EQ(ComplaintAtRest(), "");
    Hand::ReachMenu();
    // Read before signing in, because afterwards the tablet goes on with the account's game and
    // the guest's uid can't be had from it.
    const std::string guest = Game::User->Uid();
    signIn();
    Hand::WaitFor<ChooseSaveWindow>();
    Hand::Tap("LoadButton");
    const auto& links = walk->device.Server().Accounts.SocialAccounts;
    // The links lead to uids. Once none of them leads to the guest, the sign-in has arrived at the
    // server, and the devices may be stopped.
    Hand::WaitUntil("the server to know the tablet as the account's", [&] {
        return std::ranges::none_of(links, [&](const auto& link) { return link.second == guest; });
    });
    // The phone comes first, while the guest's purchase is still to be brought along, and must not
    // complain of it. The tablet comes second.
    for (const char* next : {"phone", "tablet"}) {
        walk->Kill();
        walk->SwitchTo(device = next);
        Start();
        EXPECT_EQ(ComplaintAtRest(), "");
    }
    // The guest paid once, so 0 would be a lost payment and 2 one that was counted twice.
    EXPECT_EQ(Game::User->Bank->PayCount, 1);
}

TEST_F(WatchStory, APrizeThatNoOtherDeviceWouldFind) {
    // The same prize is won under three connections: a working one, none at all, and one that is
    // there but fails. A complaint is due for the last alone, and each time 70 seconds are left
    // for the prize to get through.
    const auto win = [] { SendAndApply(AddServerDropOperation(ServerDrop{.Items = {{1, 50}}})); };
    win();
    ASSERT_EQ(Complaint(70), "");
    walk->device.SetOnline(false);
    win();
    ASSERT_EQ(Complaint(70), "") << "no game could help that";
    walk->device.SetOnline(true);
    walk->device.Connection().FromNowOn(Mischief::Failing);
    win();
    EXPECT_THAT(Complaint(70), HasSubstr("only on this device"));
}

TEST_F(WatchStory, APrizeThatWasWonAndCannotBeFetched) {
    const Keep<Watch> prizes = Make<PrizeWatch>(*walk);
    // AtEnd makes the prize watch check what is still owed; the failure it notes is then read from
    // the walk like that of the other watches.
    const auto complaint = [&] {
        prizes->AtEnd();
        return Complaint();
    };
    Competitor::WaitForRun(walk->device, "tip");
    Competitor::Join("tip");
    // Exactly the score that the race needs, so that it counts as won.
    Competitor::SetScore("tip", GlobalRaces::CurrentRace()->NeedScores);
    SendAndApply(AddServerDropOperation(ServerDrop{.Items = {{1, 50}}})); // which has the points sent
    Game::GetServerUserInfo();
    Hand::Wait(5);
    ASSERT_EQ(complaint(), "");
    // The race goes away while its prize is still to be fetched, so the prize can't come from it
    // any more.
    GlobalRaces::CurrentRace()->Dispose();
    EXPECT_THAT(complaint(), HasSubstr("was won and never came"));
}

/// That isn't a fault: the player has given up the game that has got it.
TEST_F(WatchStory, APrizeThatHasComeIntoAnotherSavedGame) {
    const Keep<Watch> prizes = Make<PrizeWatch>(*walk);
    Competitor::WaitForRun(walk->device, "tip");
    Competitor::Join("tip");
    Competitor::SetScore("tip", GlobalRaces::CurrentRace()->NeedScores);
    SendAndApply(AddServerDropOperation(ServerDrop{.Items = {{1, 50}}})); // which has the points sent
    Game::GetServerUserInfo();
    Hand::Wait(5);
    // The watch has to see both states: here the prize is won, and at the next AtRest it has come.
    // Only then is the list of credited drops emptied, as in a saved game that never got it.
    prizes->AtRest();
    GlobalRaces::CurrentRace()->EndEvent(false);
    Hand::Wait(5);
    prizes->AtRest();
    Profile().GetSettings()["credited_drops"] = Json();
    prizes->AtEnd();
    EXPECT_EQ(Complaint(), "");
}

TEST_F(WatchStory, APassThatStaysPlain) {
    GlobalPasses::CurrentCafe()->StartEvent();
    // The premium mark is taken back after the pass's own operation has been answered, not after
    // the payment's.
    After<PassRewardOperation>([](const Operation&) { Profile().GetPasses().Cafe->IsPremium = false; });
    BuyPass(0);
    EXPECT_THAT(Complaint(), HasSubstr("the pass isn't premium"));
}

TEST_F(WatchStory, HelpersForCoinsThatFallShort) {
    // A purchase of this shop item adds 3 of item 11. The sabotage takes one of them back, so the
    // second purchase changes the count by 3 - 1 = 2.
    const ShopItem* pots = StaticData::Find(&StaticData::Shop, 11);
    Hand::Give(Item::MONEY1, 5000);
    Game::User->Shop->BuyItem(pots, true);
    ASSERT_EQ(Complaint(), "");
    After<ItemBuyOperation>([](const Operation&) { --Profile().GetItems()[11]; });
    Game::User->Shop->BuyItem(pots, true);
    EXPECT_THAT(Complaint(), HasSubstr("has changed item 11 by 2, not by 3"));
}

TEST_F(WatchStory, MovesThatNeverCome) {
    // The level must be open first, since PayForMoves reads the price from the playfield's stats.
    Hand::EnterLevel();
    PayForMoves();
    EXPECT_THAT(Complaint(), HasSubstr("paid for, and never came"));
}

TEST_F(WatchStory, MovesThatComeTwice) {
    GlobalPasses::CurrentCafe()->StartEvent();
    Hand::EnterLevel();
    const Keep<GameStats> attempt = Game::PlayField->Stats();
    const int moves = attempt->Moves;
    BuyPass(5);
    ASSERT_EQ(Complaint(), "");
    ASSERT_EQ(attempt->Moves, moves + 5);
    // The pass has raised the moves from n to n + 5. Another 5 without a payment look like the
    // same ones given again.
    attempt->AddMoves(5);
    EXPECT_THAT(Complaint(), HasSubstr("5 moves were given twice"));
}

TEST_F(WatchStory, AStartThatFindsAnOlderProfile) {
    walk->Kill();
    Start();
    ASSERT_EQ(Complaint(), "");

    // The text is read before the 70 coins are given, so putting it back after Quit takes the
    // profile to a state without them.
    const std::string file = ProfileStore::PathOf(ProfileStore::DATA_FILE_NAME),
                      older = Files::ReadText(file);
    Hand::Give(Item::MONEY1, 70);
    walk->Quit();
    ProfileStore::Delete(); // any newer copy would be found
    Files::WriteBytes(file, older);
    Start();
    EXPECT_THAT(Complaint(), HasSubstr("has lost what was saved: /user/"));
}

TEST_F(WatchStory, APlayerWhomThePageNamesAnewHasLostNothing) {
    walk->Quit();
    // Changed while the game isn't running, so that the next start is one inside a page. The
    // player's data may then differ from what was saved without counting as lost.
    walk->device.IsInPage = true;
    Start();
    EXPECT_EQ(Complaint(), "");
}

TEST_F(WatchStory, ARefusalIsNoFaultUntilTheDeviceIsToldOfItsTeam) {
    const Keep<ExcusedRefusals> news = Make<ExcusedRefusals>(*walk);
    // The news is stepped by hand after the wait, because the fixture doesn't step it; then the
    // walk is asked whether it excuses this refusal.
    const auto isExcusedAfter = [&](double seconds) {
        Hand::Wait(seconds);
        news->Step();
        return walk->IsExcused("Already in a team");
    };
    walk->device.Connection().FromNowOn(Mischief::Failing, "profile");
    SendAndApply(AddServerDropOperation(ServerDrop{.Items = {{1, 50}}}));
    walk->Quit();
    walk->Launch();
    // Set on both sides of the restart, so that profile requests fail before the game quits as
    // well as while it starts.
    walk->device.Connection().FromNowOn(Mischief::Failing, "profile");
    walk->device.WaitUntilEntered();
    EXPECT_TRUE(isExcusedAfter(20)) << "what a server says of the team that lacks this game isn't taken";
    walk->device.Connection().FromNowOn(Mischief::None);
    EXPECT_FALSE(isExcusedAfter(60));
}

TEST_F(WatchStory, AScreenThatOnlyMovesItsListAnswers) {
    const auto watch = Make<ScreenWatch>(*walk);
    // Both rounds last 70 steps. In the first the list moves before each step, which has to count
    // as an answer; in the second nothing happens.
    for (const bool movesList : {true, false}) {
        for (int second = 0; second < 70; ++second) {
            if (movesList) walk->ListMoved.Raise();
            watch->AfterStep();
            Hand::Wait(1);
        }
        // The left side is true if the complaint is missing, so it has to be missing with the
        // moving list and present without it.
        EXPECT_EQ(Complaint(0).find("Nothing answers") == std::string::npos, movesList);
    }
}
