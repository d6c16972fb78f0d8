/*
 * Plays one long story in which each gain is got on one device and then looked for on the other.
 * `Gains` is a table of small actions, and `Belongings` prints the state of the game as text. For
 * each row, the loop takes that text before and after the action, waits, quits, switches the
 * device, starts again and demands the same text. The rows share one game and one clock, so many
 * build on what earlier ones left behind, and their order can't be changed freely.
 */
#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "events/GlobalData.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/UserFireHunger.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/operations/BankOperations.h"
#include "net/operations/CollectionOperations.h"
#include "net/operations/EventOperations.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/PassOperations.h"
#include "net/operations/TaskOperations.h"
#include "net/operations/WheelOperations.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferOneTime.h"
#include "offers/kinds/UserOfferPack.h"
#include "offers/payments/MovesPayments.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "profile/locations/UserLocation.h"
#include "profile/locations/UserLocations.h"
#include "profile/rewards/UserTimeRewards.h"

// Somebody plays on a phone and a tablet in turn. Whatever one of them brings, the other has it, too.

namespace {
// `get` is a plain function pointer, so a row can't capture anything; whatever it needs comes from
// the hand or from the game.
struct Gain {
    const char* name;
    void (*get)(Hand& hand);
};

// The offer is looked up only after the menu has been reached. The type is the same key that other
// rows can use to find the offer again.
UserOffer* Offered(const Hand& hand, const char* type) {
    hand.Offer(type);
    Hand::ReachMenu();
    return Game::User->Offers->GetByType(type);
}

void BuyPack(const Hand& hand, const char* type) {
    // The cast to a reference throws std::bad_cast if the offer is of another kind, so a wrong
    // type fails the story instead of buying something else.
    dynamic_cast<UserOfferPack&>(*Offered(hand, type)).Buy();
}

void BuyPass() {
    const UserBankItem* position = UserBank::Position(4);
    Game::User->Bank->Buy(position, Make<CafePassMetaPayment>(UserPassCafe::TYPE, position, 0));
}

void PassTo(Hand& hand, const char* event) {
    Competitor::WaitForRun(hand, event);
    Hand::ReachMenu();
}

// The flag is a template argument, so each switch gets a function of its own that fits
// `Gain::get`. The flag must be on beforehand: otherwise nothing changes, and the story fails.
template <auto Flag>
void TurnOff(Hand&) {
    Game::User->Settings.Get()->*Flag = false;
}

/// In the order of the calendar: it is a Monday, and a season of the pass ends on the Sunday after the next.
const Gain Gains[] = {
    {"a level, and the pass", [](Hand&) { Hand::PlayLevel(); }},
    {"a step of the pass", [](Hand&) { SendAndApply(PassRewardOperation("cafe", 0, false, {{1, 20}})); }},
    {"no music", &TurnOff<&UserSettings::IsMusic>},
    {"no sounds", &TurnOff<&UserSettings::IsSound>},
    {"the golden pass", [](Hand&) { BuyPass(); }},
    {"no hints", &TurnOff<&UserSettings::IsHintsOn>},
    {"no reminders", &TurnOff<&UserSettings::IsNotificationsOn>},
    {"no chat", &TurnOff<&UserSettings::IsChatOn>},
    {"the starter kit", [](Hand& hand) { BuyPack(hand, "sp"); }},
    {"the refusal of a pack",
     [](Hand& hand) { dynamic_cast<UserOfferOneTimeAbstract&>(*Offered(hand, "eg")).Refuse(); }},
    {"another pack", [](Hand& hand) { BuyPack(hand, "cp"); }},
    {"coins in the money box",
     [](Hand& hand) {
         // The box must be on offer before the level is played, and the next row finds it again by
         // "pb2".
         Offered(hand, "pb2");
         Hand::PlayLevel();
     }},
    {"the money box",
     [](Hand&) { SendAndApply(MoneyBoxProgressOperation(Game::User->Offers->GetByType("pb2")->Id)); }},
    {"the welcome of the collect offer",
     [](Hand& hand) { SendAndApply(CollectOfferInitOperation(Offered(hand, "collect")->Id)); }},
    {"collected chips", [](Hand&) { Hand::PlayLevel(); }},
    {"a step of the ladder",
     [](Hand& hand) { SendAndApply(LadderOfferDropOperation(Offered(hand, "ladder")->Id, 1, {{1, 50}})); }},
    {"no more adverts",
     [](Hand& hand) {
         Offered(hand, "noads");
         Hand::Tap("OfferNoAdvHUDIcon/Button");
         Hand::Tap("BtnPlain");
     }},
    {"one of two packs for the team",
     [](Hand& hand) {
         Offered(hand, "to");
         Hand::Tap("OfferTeamHUDIcon/Button");
         Hand::Tap("Pack1/BtnBuy");
     }},
    {"a present for a friend",
     [](Hand& hand) { SendAndApply(FriendInviteGetPrizeOperation(Offered(hand, "frnd")->Id, "9001")); }},
    {"a present for an advert", [](Hand&) { SendAndApply(AdShowOperation(1, 0, {{10, 1}}, true, Json())); }},
    {"the chest of the hour", [](Hand&) { Game::User->TimeRewards->GetReward("hourly"); }},
    {"a spin of the wheel", [](Hand&) { SendAndApply(WheelSpinOperation(0, ItemCount(1, 60), nullptr)); }},
    {"the last task of a place",
     [](Hand& hand) {
         // Holds on to the place while its tasks are finished, whatever becomes of the current one
         // meanwhile.
         const Keep<UserLocation> place = Game::User->Locations->Current;
         // The stars come first, and their number is taken while the tasks are still open, so that
         // it covers all that is left.
         hand.Give(Item::STAR, place->GetNeedStarsToFinish());
         for (UserQuest* quest : place->GetLocationQuestsInOrder())
             if (!quest->IsFinished) place->FinishQuest(quest);
     }},
    {"the next place", [](Hand&) { Game::User->Locations->Current->AdvanceLocation(true); }},
    {"an album of cards", [](Hand&) { SendAndApply(CardCollectionGetRewardOperation(1)); }},
    {"the hot kitchen",
     [](Hand& hand) {
         PassTo(hand, "fire");
         UserFireHunger::Current()->StartEvent();
     }},
    {"the cup",
     [](Hand& hand) {
         PassTo(hand, "king");
         Competitor::Join("king");
         Hand::PlayLevel();
     }},
    {"the island party",
     [](Hand& hand) {
         PassTo(hand, "caribbean");
         Game::Global->Temples->Current()->StartEvent();
     }},
    {"pickaxes", [](Hand& hand) { BuyPack(hand, "caribbean"); }},
    {"a race",
     [](Hand& hand) {
         PassTo(hand, "delivery");
         Competitor::Join("delivery");
         Hand::PlayLevel();
     }},
    {"another race",
     [](Hand& hand) {
         PassTo(hand, "midnight");
         Competitor::Join("midnight");
         Hand::PlayLevel();
     }},
    {"the pause after it was lost",
     [](Hand&) {
         // This needs the midnight race of the row before, whose schedule it names.
         SendAndApply(RaceCooldownOperation(GlobalRaces::OfType("midnight")->ScheduleId, "midnight"));
     }},
    {"a prize of the server",
     [](Hand& hand) {
         hand.Pass(Hand::Days(3));
         SendAndApply(AddServerDropOperation({.Action = "prize", .Items = {{1, 50}}, .Id = "prize:1"}));
     }},
    {"what the pass pays at its end",
     [](Hand& hand) {
         // Leads just past the end of the season: with an end of 1000 and a time of 400, it passes
         // 601 and arrives at 1001. The row after this one then buys the pass of the next season.
         hand.Pass(GlobalPasses::CurrentCafe()->EndTime + 1 - hand.Now());
         Hand::Tap("PassCafeIcon/Button");
     }},
    {"the golden pass of the next season", [](Hand&) { BuyPass(); }},
};

/// A line for each kind of thing, so that a failure shows what differs.
std::string Belongings() {
    // Most lines come from the provider's data, the switches from the user's settings. Both need a
    // game that has been loaded.
    const BaseApiResponse& game = *Game::ServiceProvider->Data();
    std::string all =
        Format("level {}\nitems {}\npayments {}\nplaces {}\nowed {}\n", game.User->LevelData->LevelId,
               WriteJson(game.User->Items), WriteJson(game.User->Bank), WriteJson(game.User->Locations),
               game.Setting(PassStartOperation::PremiumOwed).Print());
    for (const auto& [key, isOn] : UserSettings::Switches())
        all += Format("{} {}\n", key, Game::User->Settings->GetFlag(key));
    for (const auto& [id, offer] : game.User->RemoteData->Offers) all += Format("offer {}\n", offer.Print());
    const ServerGlobalData& events = *game.Global;
    const auto scores = [](const ServerEventData* event) {
        // No event, no room and a room that isn't enabled all count as 0, so a race that is over
        // leaves no old score in the text.
        const bool isRunning = event && event->Room && event->Room->Enabled();
        // Only the player's own score is taken; those of rivals would make the text differ for
        // reasons that aren't the player's gain.
        return isRunning ? event->Room->UsersScores.Get(CurrentUid()) : 0;
    };
    const ServerMidnightRaceData* midnight = events.Races->Midnight.Get();
    // Having no race and having no pause look the same here, both 0.
    all += Format("pause {}\n", midnight ? midnight->CooldownEndTime.value_or(0) : 0);
    return all + Format("pass {}\nkitchen {}\ndig {}\nrace {}\ncup {}\n",
                        WriteJson(events.BattlePasses->Cafe), WriteJson(events.Hunger->Fire),
                        WriteJson(events.Temples->Caribbean), scores(events.Races->Delivery.Get()),
                        scores(events.Cups->RoyalCup.Get()));
}
} // namespace

using TwoDevicesStory = StoryTest;

TEST_F(TwoDevicesStory, WhatOneBringsTheOtherHasToo) {
    hand.StartAt(47);
    hand.ReachMenu();
    // The first gain is got with this true and looked for on the tablet; the second is got on the
    // tablet and looked for on the phone, and so on in turn.
    bool isPhone = true;
    for (const Gain& gain : Gains) {
        SCOPED_TRACE(gain.name);
        const std::string before = Belongings();
        gain.get(hand);
        hand.Wait(3);
        hand.ReachMenu();
        hand.Wait(5); // the journal goes out
        const std::string after = Belongings();
        // A gain that leaves no trace in the text would make the comparison below worthless. So a
        // new row needs a line in `Belongings` that shows it.
        EXPECT_NE(after, before);
        hand.Quit();
        isPhone = !isPhone;
        hand.SwitchTo(isPhone ? "phone" : "tablet");
        hand.Start();
        // Compared before the menu is reached, because the way there may itself change something.
        EXPECT_EQ(Belongings(), after);
        hand.ReachMenu();
    }
}
