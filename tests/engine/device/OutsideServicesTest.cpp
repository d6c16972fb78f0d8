/*
 * Plays the outside services against their simulations: store, adverts, sign-in, notifications and
 * attribution. Answers written down with Simulation::Answer are used up in order by later requests
 * of the same kind, and most results show only after the engine has run some frames or seconds. A
 * Diary listens to the store or the adverts and keeps what they tell as short strings, which the
 * tests compare in order. The last test takes the simulations away and checks what is answered
 * then.
 */
#include "engine/device/OutsideServices.h"

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/device/ServiceError.h"
#include "engine/device/SimulatedAdverts.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/SimulatedStore.h"
#include "engine/device/Simulation.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"

#include <filesystem>
#include <gtest/gtest.h>

using Ending = SimulatedAnswer::Ending;
using News = std::vector<std::string>;

namespace {
class OutsideServicesTest : public testing::Test {
protected:
    void SetUp() override {
        Engine::Reset();
        OutsideServices::Simulate();
    }
    // Runs after a failed assertion too, so the next test does not inherit this one's engine
    // state.
    void TearDown() override { Engine::Reset(); }
};

/// Writes down what the store and the adverts tell.
struct Diary : Counted {
    News news;

    void Follow(Store& store) {
        store.Purchased.Add(this,
                            [this](const StoreProduct& product) { news.push_back("paid " + product.id); });
        store.Failed.Add(this, [this](const StoreProduct& product, const std::string& reason) {
            news.push_back("failed " + product.id + " " + reason);
        });
    }
    void Follow(Adverts& adverts) {
        // Kept in the order of arrival, because the tests tell a reward before closing from one
        // after it. Other types of news are left out.
        adverts.News.Add(this, [this](const AdvertNews& told) {
            if (told.type == AdvertNews::Type::Opened) news.push_back("opened");
            if (told.type == AdvertNews::Type::Rewarded) news.push_back("rewarded");
            if (told.type == AdvertNews::Type::Closed) news.push_back("closed");
            if (told.type == AdvertNews::Type::ShowFailed) news.push_back("failed " + told.text);
        });
    }
    // Hands over the news and leaves an empty list, so each check sees just what was told since
    // the one before.
    News Take() { return std::exchange(news, {}); }
};

// Follows the store before starting it, because a purchase left unconfirmed by an earlier store is
// told during the start and would otherwise be missed. Returns once three frames have resolved the
// start.
Keep<SimulatedStore> OpenStore(const Keep<Diary>& diary) {
    const auto store = Make<SimulatedStore>();
    diary->Follow(*store);
    store->Configure({{"honey", false}, {"club", true}});
    const Promise<> started = store->Start();
    Engine::RunFrames(3);
    EXPECT_TRUE(started.IsResolved());
    return store;
}
} // namespace

TEST_F(OutsideServicesTest, ALateChargeTakesNoReceiptFromWhatWasBoughtMeanwhile) {
    const auto diary = Make<Diary>();
    const auto store = OpenStore(diary);
    // Meant for the first purchase alone. The second finds no answer written down and goes through
    // as usual, which opens the transaction read below.
    Simulation::Answer("buy", {.ending = Ending::Mistaken});
    store->Buy("honey");
    Engine::RunFrames(3);
    store->Buy("honey");
    Engine::RunFrames(3);
    const std::string bought = SimulatedStore::OpenTransaction("honey");
    EXPECT_FALSE(bought.empty());
    // Long enough for the mistaken purchase to be charged after all. The transaction opened
    // meanwhile must still be the same one, or the confirmation would go to the wrong receipt.
    Engine::RunSeconds(4);
    EXPECT_EQ(SimulatedStore::OpenTransaction("honey"), bought);
    store->Confirm("honey");
}

TEST_F(OutsideServicesTest, APurchaseStaysOpenUntilItIsConfirmed) {
    const auto diary = Make<Diary>();
    {
        const auto store = OpenStore(diary);
        store->Buy("honey");
        // Buying tells nothing by itself: the result comes with the frames that follow.
        EXPECT_TRUE(diary->news.empty());
        Engine::RunFrames(3);
        EXPECT_EQ(diary->Take(), News{"paid honey"});
        EXPECT_FALSE(store->Products()[0].receipt.empty());
        // While the first purchase is unconfirmed, another of the same product fails and leaves
        // the open one as it was.
        store->Buy("honey");
        Engine::RunFrames(3);
        EXPECT_EQ(diary->Take(), News{"failed honey ExistingPurchasePending"});
    }
    {
        // The first store is gone with its block, so this one stands for the game after a restart.
        // It learns of the open purchase without a new Buy and has its receipt again.
        const auto afterRestart = OpenStore(diary);
        EXPECT_EQ(diary->Take(), News{"paid honey"});
        EXPECT_FALSE(afterRestart->Products()[0].receipt.empty());
        afterRestart->Confirm("honey");
        EXPECT_TRUE(afterRestart->Products()[0].receipt.empty());
    }
    // Confirmed purchases are not told again, so a third start stays silent.
    OpenStore(diary);
    EXPECT_TRUE(diary->news.empty());
}

TEST_F(OutsideServicesTest, EveryEndingCanBeWrittenDown) {
    const auto diary = Make<Diary>();
    const auto store = OpenStore(diary);
    Simulation::Answer("buy", {Ending::Failure, "PaymentDeclined"});
    Simulation::Answer("buy", {Ending::Cancel});
    Simulation::Answer("buy", {Ending::Success, "", 2});
    Simulation::Answer("buy", {Ending::Never});
    // One frame passes after each Buy, so the three purchases take the first three answers in
    // turn: declined, cancelled, and success after 2 seconds. The fourth answer is left for later.
    for (int i = 0; i < 3; ++i, Engine::Frame()) store->Buy("honey");
    Clock::SetTimeScale(0); // the game may be held while an outside window is open
    // The delay must go on while game time stands still. At 1.9 seconds the success is not yet due
    // and only the two refusals are there; 0.2 seconds more carry it past 2.
    Engine::RunSeconds(1.9);
    EXPECT_EQ(diary->Take(), (News{"failed honey PaymentDeclined", "failed honey UserCancelled"}));
    Engine::RunSeconds(0.2);
    EXPECT_EQ(diary->Take(), News{"paid honey"});
    store->Confirm("honey");
    // The first Buy takes the answer Never and stays open for good; the second runs into it and is
    // refused. Five seconds therefore bring one line of news, not two.
    for (int i = 0; i < 2; ++i) store->Buy("honey");
    Engine::RunSeconds(5);
    EXPECT_EQ(diary->Take(), News{"failed honey ExistingPurchasePending"})
        << "the first dialog is still open";
}

TEST_F(OutsideServicesTest, APersonCanAnswer) {
    // Static, because the person below is a lambda without captures. The promise is made anew here
    // and dropped at the end, so nothing of it outlives the test.
    static Promise<SimulatedAnswer> said;
    static std::vector<std::string> asked;
    said = Promise<SimulatedAnswer>::Pending();
    Simulation::SetPerson([](const Simulation::Question& question) {
        asked = question.details;
        // Only the purchase waits for the test to speak. Other questions get a default answer at
        // once.
        return question.kind == "buy" ? said : Promise<SimulatedAnswer>::Resolved(SimulatedAnswer{});
    });
    const auto diary = Make<Diary>();
    const auto store = OpenStore(diary);
    store->Buy("club");
    // However many frames pass, an unanswered question must not end the purchase by itself.
    Engine::RunFrames(10);
    EXPECT_TRUE(diary->news.empty());
    EXPECT_EQ(asked, (std::vector<std::string>{"club", "$0.99"}));
    said.Resolve(SimulatedAnswer{Ending::Cancel});
    Engine::RunFrames(2);
    EXPECT_EQ(diary->news, News{"failed club UserCancelled"});
    said = nullptr;
}

TEST_F(OutsideServicesTest, AdvertsRewardInWhateverOrder) {
    const auto diary = Make<Diary>();
    const auto adverts = Make<SimulatedAdverts>();
    diary->Follow(*adverts);
    // Before Start no advert is loaded, so showing one fails instead of waiting for it.
    adverts->Show(AdvertKind::Rewarded);
    Engine::RunFrames(2);
    EXPECT_EQ(diary->Take(), News{"failed NotReady"});

    adverts->Start("key", AdvertKind::Rewarded);
    Engine::RunFrames(2);
    // Showing uses up the loaded advert at once. The half second has to cover both the show and
    // the loading of the next advert, since the following call expects one to be ready again.
    const auto watch = [&] {
        EXPECT_TRUE(adverts->IsReady(AdvertKind::Rewarded));
        adverts->Show(AdvertKind::Rewarded);
        EXPECT_FALSE(adverts->IsReady(AdvertKind::Rewarded));
        Engine::RunSeconds(0.5);
        return diary->Take();
    };
    EXPECT_EQ(watch(), (News{"opened", "rewarded", "closed"}));
    // Holds the reward back until 0.1 seconds after closing, which turns the order of the last two
    // news round. It stays set, so the cancelled advert below also shows that no late reward
    // comes.
    adverts->rewardAfterClose = 0.1f;
    EXPECT_EQ(watch(), (News{"opened", "closed", "rewarded"}));
    Simulation::Answer("advert", {Ending::Cancel});
    EXPECT_EQ(watch(), (News{"opened", "closed"}));
    // This failure comes after the opening, unlike NotReady above, so listeners have to expect
    // ShowFailed after Opened.
    Simulation::Answer("advert", {Ending::Failure, "NoFill"});
    EXPECT_EQ(watch(), (News{"opened", "failed NoFill"}));
}

TEST_F(OutsideServicesTest, SigningInCanBeRefused) {
    const Keep<SignIn> account = OutsideServices::All().Accounts("vk");
    Simulation::Answer("sign in", {Ending::Cancel});
    const Promise<> refused = account->Enter();
    Engine::RunFrames(2);
    EXPECT_TRUE(refused.Error().Is<ServiceError>());
    EXPECT_EQ(account->Token(), "");
    // Asked before signing in has begun again. The request is rejected rather than kept until the
    // Enter on the next line succeeds.
    const Promise<std::string> early = account->Request("friends", {});
    account->Enter();
    Engine::RunFrames(2);
    EXPECT_TRUE(early.IsRejected());
    // Asking for the same name again must lead to the same signed-in state, not to a new account.
    EXPECT_TRUE(OutsideServices::All().Accounts("vk")->IsSignedIn());
}

TEST_F(OutsideServicesTest, NotificationsFallDueAndAreReplaced) {
    const auto notifications = Make<SimulatedNotifications>();
    static News shown;
    // The list is static and would keep its texts if the test were run again in the same process.
    shown.clear();
    notifications->Received.Add([](const Notification& one) { shown.push_back(one.text); });
    Clock::HoldUtc(1000);
    // The second notification has the number of the first and takes its place, moving the time
    // from 1001 to 1002. The third is cancelled before it is due, so three seconds from 1000 on
    // bring one text.
    notifications->Send({.id = 1, .time = 1001, .text = "first"});
    notifications->Send({.id = 1, .time = 1002, .text = "second"});
    notifications->Send({.id = 2, .time = 1001, .text = "cancelled"});
    notifications->Cancel(2);
    Engine::RunSeconds(3);
    EXPECT_EQ(shown, News{"second"});
}

TEST_F(OutsideServicesTest, ANewInstallationInTheSamePlaceIsKnownAgain) {
    // Each call makes a new attribution object, so an id that comes back cannot have been
    // remembered by the object itself.
    const auto idIn = [](const std::string& folder) {
        Folders::SetPersistent(folder);
        const auto attribution = Make<SimulatedAttribution>();
        const auto id = attribution->AdvertisingId();
        Engine::RunFrames(2);
        return *id.Get();
    };
    const TemporaryFolder place;
    const std::string id = idIn(place / "game");
    Files::MakeFolder(place / "game");
    // Takes away whatever was kept inside the game's folder. The id must come back all the same,
    // as after removing the game and installing it again.
    std::filesystem::remove_all(place / "game");
    EXPECT_EQ(idIn(place / "game"), id);
    EXPECT_NE(idIn(place / "other"), id);
    const TemporaryFolder anotherDevice;
    // The path is the same as in the first call; what has changed is the temporary folder made
    // just before. The id must therefore not follow from the path alone.
    EXPECT_NE(idIn(place / "game"), id) << "nobody can work it out";
}

TEST_F(OutsideServicesTest, AbsentServicesAnswerToo) {
    // From here on no simulation answers. No frame is run in this test, so each refusal or empty
    // result has to be there as soon as the call returns.
    OutsideServices::Reset();
    OutsideServices& all = OutsideServices::All();
    const auto diary = Make<Diary>();
    diary->Follow(*all.store);
    all.store->Buy("honey");
    EXPECT_EQ(diary->Take(), News{"failed honey PurchasingUnavailable"});
    EXPECT_TRUE(all.store->Start().IsRejected());
    EXPECT_TRUE(all.Accounts("none")->Enter().IsRejected());
    EXPECT_EQ(all.sharing->Share("title", "text").Get(), ShareResult::Undetermined);
    EXPECT_FALSE(all.attribution->AdvertisingId().Get());
}
