/*
 * Opens each window of a table, changes something in the game while it stays open, and compares
 * what it then shows with what it shows when opened afresh. Each row brings one function that
 * opens and one that changes. The test writes the window tree down as text before the change,
 * after it and after a second opening; the last two texts must be equal and the first must differ.
 * The rows run in one game without a restart, so what one row has changed is still there for the
 * next.
 */
#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/ui/Text.h"
#include "net/operations/TeamOperations.h"
#include "offers/UserOffers.h"
#include "profile/SendAndApply.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserSettings.h"
#include "profile/adverts/UserAds.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/events/wheel/WheelStartWindow.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/cards/CardCollectionViewWindow.h"
#include "ui/windows/menu/profile/UserProfileWindow.h"
#include "ui/windows/teams/team/CommunityJoinRewardWindows.h"

#include <regex>

// A window is left open while the world goes on.

namespace {
struct Window {
    const char* name;
    // Called twice for each row, before and after the change, so it must also work on the changed
    // game.
    void (*open)(Hand& hand);
    void (*change)(Hand& hand);
};

void AdvertRests(UserAdType point, bool rests) {
    // Ready is written as 0, a time long past; resting lasts until one day from now.
    Game::User->Ads->GetUserAdPoint(point)->TimeWhenAvailable = rests ? GameTime::Now() + Hand::Days(1) : 0;
}

void OpenOffer(const Hand& hand, const char* type) {
    // At the second opening the offer is there already, with the terms that Change has given it,
    // and is not made again.
    if (!Game::User->Offers->GetByType(type)) hand.Offer(type);
    Game::User->Offers->GetByType(type)->ShowMainWindow({});
}

void Change(const char* offer, const char* terms) {
    // The offer must be known by now, as its end and id are read without a check. Keeping both
    // means that the open window's own offer gets the new terms, and that its end is no part of
    // the difference.
    const UserOffer* known = Game::User->Offers->GetByType(offer);
    Json record = Json::Parse(terms);
    record.Set("tm", known->TimeEnd);
    Game::User->Offers->Update({{known->Id, record}});
}

// The order of the rows matters. The token that one row gives is taken away by the next, and
// "noads" is changed twice: to 122 and 111, then to 121 and 122. With the same numbers twice, the
// later row would find nothing changed.
const Window Windows[] = {
    {"more lives, when an advert is ready",
     [](Hand&) {
         if (Game::User->Lives->IsMax()) Game::User->Lives->Remove(1);
         Hand::Tap("LivesPanel");
     },
     [](Hand&) { AdvertRests(UserAdType::AD_LIVES_REFILL, false); }},
    {"the wheel, when an advert is ready",
     [](Hand&) {
         Game::User->Settings->LastWheelProgressStep = 1;
         Hand::Tap("ProgressWheelSlider");
     },
     [](Hand&) { AdvertRests(UserAdType::AD_REWARD_WHEEL, false); }},
    {"the shop, when an advert is ready", [](Hand&) { Hand::Tap("BtnPlus"); },
     [](Hand&) { AdvertRests(UserAdType::AD_BANK_MONEY, false); }},
    {"the wheel, when there is a token", [](Hand&) { Hand::Tap("ProgressWheelSlider"); },
     [](Hand&) { Hand::Give(Item::WHEEL_TOKEN, 1); }},
    {"how a token is earned, when another level counts", [](Hand&) { WheelStartWindow::Of(); },
     [](Hand&) {
         Hand::Give(Item::WHEEL_TOKEN, -1);
         Game::User->Settings->LastWheelProgress = 1;
     }},
    {"an album, when one of its cards has come",
     [](Hand&) { CardCollectionViewWindow::Of(Albums::Card(Item::CARD_COLL_1_9)->Collection()); },
     [](Hand&) { Hand::Give(Item::CARD_COLL_1_9, 1); }},
    {"a pack, when the server sells another one", [](Hand& hand) { OpenOffer(hand, "sp"); },
     [](Hand&) { Change("sp", R"({"sale": "-10%", "pos": 107, "items": [{"id": 1, "cnt": 7}]})"); }},
    {"no adverts, when the server asks another price", [](Hand& hand) { OpenOffer(hand, "noads"); },
     [](Hand&) { Change("noads", R"({"pos": 122, "pos2": 111})"); }},
    {"the shop, when the server asks another price for no adverts",
     [](Hand& hand) {
         if (!Game::User->Offers->GetByType("noads")) hand.Offer("noads");
         Hand::Tap("BtnPlus");
         // The shop may show without this button, hence the question before the tap.
         if (Hand::CanTap("BtnMore")) Hand::Tap("BtnMore");
     },
     [](Hand&) { Change("noads", R"({"pos": 121, "pos2": 122})"); }},
    {"the money box, when the server asks another price", [](Hand& hand) { OpenOffer(hand, "pb2"); },
     [](Hand&) { Change("pb2", R"({"pos": 107})"); }},
    {"the team's packs, when the server sells another one", [](Hand& hand) { OpenOffer(hand, "to"); },
     [](Hand&) {
         Change("to", R"({"bank": {"1": {"pos": 133, "team_item": 34}, "2": {"pos": 132, "team_item": 38},
                                   "3": {"pos": 131, "team_item": 33}}})");
     }},
    {"the profile, when a team has let the player in", [](Hand&) { UserProfileWindow::Of(); },
     [](Hand&) {
         SendAndApply(CommunityEnterOperation(1));
         // Joining brings a reward window. It is tapped away, or it would be part of what the open
         // profile is compared by.
         Hand::WaitFor<CommunityJoinRewardCompleteWindow>();
         Hand::Wait(3);
         Hand::TapAt();
     }},
};

/// But for countdowns, and for what is new only the first time.
std::string Looks(const Object& object) {
    // An object that is left out takes its children with it. Any other gives a line with its name,
    // its text and whether its button is locked, then the lines of its children in their order.
    if (!object.Active() || object.Doomed() || object.Name() == "NewBalloon") return "";
    // Takes out 4:59 as well as 1:04:59, but leaves a plain 12, so that prices and amounts are
    // still compared.
    static const std::regex time(R"(\d+(:\d\d)+)");
    std::string all = object.Name();
    if (const auto* text = object.Get<Text>()) all += " " + std::regex_replace(text->Get(), time, "");
    if (const auto* button = object.Get<BasicButton>()) all += button->Locked() ? " locked" : "";
    all += "\n";
    for (const auto& child : object.Children()) all += Looks(*child);
    return all;
}

std::string LooksOfWindows() {
    Hand::Wait(3);
    return Looks(*Game::Windows->HOLDER());
}
} // namespace

using OpenWindowStory = StoryTest;

TEST_F(OpenWindowStory, AWindowThatIsLeftOpenSaysTheSameAsOneOpenedAnew) {
    hand.StartAt(47);
    hand.ReachMenu();
    // The adverts must rest before the first row, or making one ready would change nothing.
    for (const auto point :
         {UserAdType::AD_LIVES_REFILL, UserAdType::AD_REWARD_WHEEL, UserAdType::AD_BANK_MONEY})
        AdvertRests(PlayerMoment::WithAdvert(point), true);
    for (const Window& window : Windows) {
        SCOPED_TRACE(window.name);
        hand.ReachMenu();
        window.open(hand);
        const std::string before = LooksOfWindows();
        window.change(hand);
        const std::string leftOpen = LooksOfWindows();
        hand.ReachMenu();
        window.open(hand);
        const std::string anew = LooksOfWindows();
        EXPECT_EQ(leftOpen, anew);
        // Without this, a change that the window never shows would pass the check above and prove
        // nothing.
        EXPECT_NE(before, anew) << "nothing has changed";
    }
}
