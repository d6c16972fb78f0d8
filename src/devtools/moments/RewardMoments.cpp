/*
 * Sets up named scenes that show reward windows, flying drops and menu icons. A window scene first
 * calls Got, which prepares the player and turns item codes into rewards, and then passes these to
 * the window. Some scenes go on to run engine time or click the window's button, to reach a later
 * state of it. The icon scenes use Sample objects in place of real events and share one helper
 * that fills both side panels.
 */
#include "config/StaticData.h"
#include "config/collections/StaticCardCollection.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/time/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Moment.h"
#include "events/IconData.h"
#include "foundation/GameTime.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/ConfirmScreen.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/icons/ActionsGroup.h"
#include "ui/hud/icons/OfferIcon.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/icons/OffersGroup.h"
#include "ui/windows/reward/CardCollectionGetRewardWindow.h"
#include "ui/windows/reward/CardRewardWindow.h"
#include "ui/windows/reward/ChestRewardWindow.h"
#include "ui/windows/reward/ObjectRewardWindow.h"
#include "ui/windows/reward/PassRewardWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"
#include "ui/windows/reward/YouGotWindow.h"

namespace {
using Rewards = std::vector<ItemCount>;
using Codes = std::vector<std::pair<const char*, int>>;

// Each entry is an item code and an amount. Got keeps the order of the list.
const Codes Few{{"boost_tnt", 2}, {"Money1", 500}, {"eternal_lives_1h", 1}};
const Codes Many{{"boost_tnt", 2},       {"boost_linebomb", 3}, {"boost_lightball", 1},
                 {"Money1", 5000},       {"boost_glove", 2},    {"eternal_lives_1h", 2},
                 {"eternal_tnt_15m", 1}, {"boost_shaker", 1},   {"boost_chip_remove", 12}};
const Codes SomeCards{{"card_coll_1_2", 1}, {"card_coll_1_9", 1}, {"card_coll_2_4", 1},
                      {"card_coll_2_8", 1}, {"card_coll_1_5", 1}, {"Money1", 150}};

/// Gives the player these items in the menu, and returns them as rewards that a window can show.
Rewards Got(const Codes& codes) {
    // A loaded menu with no open window is kept as it is, so a scene can call Got twice and the
    // second gift adds to the first. Otherwise, the player starts afresh at level 20. IsLoaded is
    // tested first, so Windows is read only in a loaded game.
    if (!Game::IsLoaded || Game::Windows->OpenedWindowsCount() > 0) PlayerMoment::AtLevel(20);
    Rewards rewards;
    for (const auto& [code, count] : codes) {
        // The result is used without a check, so each code in the lists above and in the scenes
        // must name an item of the static config.
        const Item* item = Game::Static->Items->Get(code);
        rewards.emplace_back(item, count);
        // OnChanged gets both the change and the new total. With 3 in hand and a count of 2, it
        // gets 2 and 5.
        Game::User->Items->OnChanged(item->Id, count, item->UserAmount() + count);
    }
    return rewards;
}

// Raises the button's click event directly, so no touch has to hit it. The window is used only
// after the wait, so it must still exist then and have a button named Press below its owner.
void TapAfter(float seconds, const AbstractWindow* window) {
    Engine::RunSeconds(seconds);
    window->Owner()->FindBelow("Press")->Get<BasicButton>()->onClick().Raise();
}

/// The data of an icon, without a real offer or event behind it.
class Sample final : public IconData {
public:
    Sample(std::string type, std::string icon, OffersPanelType panel, int minutes)
        : _type(std::move(type))
        , _icon(std::move(icon))
        , _panel(panel) {
        // The end time counts in seconds: 438 minutes from now are 26280 seconds.
        EndTime = GameTime::Now() + 60 * minutes;
    }

    std::string Type() const override { return _type; }
    std::string IconTemplateName() const override { return _icon; }
    OffersPanelType MainPanelType() const override { return _panel; }
    // The type also picks the behaviour: grouped icons stay out of the panel and form a group,
    // ready ones show an alarm, and other words, such as plain or cafe, do neither.
    bool HideFromPanel() const override { return _type == "grouped"; }
    bool IsGroup() const override { return HideFromPanel(); }
    bool NeedShowAlarm() const override { return _type == "ready"; }
    bool NeedWindowShow() const override { return false; }
    // Gives a click on a sample icon a visible result, although there is no offer to open.
    void OnIconClick(const LogParams&) override {
        ConfirmScreen::Of(Game::Localize("reward"), Game::Localize("chest_prize"), "img/icons/boost_box");
    }

private:
    std::string _type;
    std::string _icon;
    OffersPanelType _panel;
};

OffersController* ShowAllKindsOfIcons() {
    using enum OffersPanelType;
    PlayerMoment::AtLevel(20);
    OffersController* icons = OffersController::Current();
    // Grows by 431 before each icon, so that no two countdowns are alike: the first icon has 438
    // minutes left, or 7 hours and 18 minutes, and the eleventh has 4748, or more than 3 days.
    int minutes = 7;
    for (const auto& [type, icon, panel] : {std::tuple{"plain", "Events/EventBaseIcon", Left},
                                            {"plain", "Events/SoftUpdateIcon", Left},
                                            {"grouped", "Offers/OfferCaribbeanIcon", Left},
                                            {"grouped", "Offers/OfferTeamHUDIcon", Left},
                                            {"ready", "Offers/LadderOfferHUDIcon", Right},
                                            {"plain", "Offers/OfferStarterKitHUDIcon", Right},
                                            {"plain", "Offers/FriendsInviteOfferIcon", Right},
                                            {"plain", "Offers/OfferNoAdvHUDIcon", Right},
                                            {"plain", "Offers/OfferTeamHUDIcon", Right},
                                            {"grouped", "Offers/hud_new_offer_icon_common", Right},
                                            {"grouped", "Offers/hud_new_offer_icon_common", Right}})
        icons->UpdateIcon(icons->GetPanelByType(panel), Make<Sample>(type, icon, panel, minutes += 431));
    Engine::RunSeconds(0.6);
    return icons;
}

const Moment KNOWN[] = {
    {"Windows/TextRewardWindow", [] { TextRewardWindow::Of(Got(Few)); }},
    {"Windows/TextRewardWindow/One", [] { TextRewardWindow::Of(Got({{"Money1", 1200}})); }},
    {"Windows/TextRewardWindow/Many", [] { TextRewardWindow::OfComeBack(Got(Many)); }},
    {"Windows/TextRewardWindow/PrizePlace", [] { TextRewardWindow::OfPrizePlace(Got(Few), 1); }},
    {"Windows/TextRewardWindow/NoAds",
     [] {
         TextRewardWindow::OfYouGotWithNoAds(Got({{"noads", 1}, {"Money1", 2000}, {"boost_tnt", 1}}),
                                             OtherWindows::Close);
     }},
    {"Windows/TextRewardWindow/Double",
     [] {
         // Got may start a new player, so it has to run before WithAdvert prepares the advert. As
         // two arguments of one call, they could run in either order.
         const Rewards rewards = Got(Few);
         TextRewardWindow::OfYouGotWithAds(
             rewards, PlayerMoment::WithAdvert(UserAdType::AD_BATTLE_PASS_DOUBLE), OtherWindows::Close);
     }},
    {"Windows/TextRewardWindow/Cards",
     [] {
         // Makes the same card in SomeCards a second copy. This works because no window is open
         // yet when Got runs again, so a loaded game keeps its player.
         Got({{"card_coll_1_9", 1}});
         TapAfter(1, TextRewardWindow::Of(Got(SomeCards)));
         Engine::RunSeconds(3);
     }},
    {"Windows/TextRewardWindow/GoldenCard",
     [] {
         const Rewards card = Got({{"wild_card", 1}});
         Object* source = IconPlacer::InstantiateSpriteInsideTransform(Game::MainCanvas->Owner(),
                                                                       Picture::Load("icons/wild_card"));
         source->SetLocalPosition({220, 420});
         TextRewardWindow::OfGoldenCard(card, {{card.front().Item(), source}});
         // The scene made this sprite only as the object that goes with the card in the call
         // above. If it were not destroyed, it would stay on the canvas beside the window.
         source->Destroy();
     }},
    {"Windows/TextRewardWindow/Collected", [] { TapAfter(1.6f, TextRewardWindow::Of(Got(Many))); }},
    {"Windows/ChestRewardWindow", [] { ChestRewardWindow::Of({.Items = Got(Few)}); }},
    {"Windows/ChestRewardWindow/Open",
     [] {
         ChestRewardWindow::Of({.Items = Got(Many), .ChestTemplateId = 2, .AutoOpen = true});
         Engine::RunSeconds(2);
     }},
    {"Windows/ChestRewardWindow/Cards",
     [] { TapAfter(3, ChestRewardWindow::Of({.Items = Got(SomeCards), .AutoOpen = true})); }},
    {"Windows/ChestRewardWindow/Bonus",
     [] {
         ChestRewardWindow::OfBonusChest(Got(Few), ChestReward::BonusChestLook,
                                         static_cast<int>(UserAdType::AD_RETURN_REWARD));
         Engine::RunSeconds(1);
     }},
    {"Windows/PassRewardWindow",
     [] {
         const Rewards rewards =
             Got({{"lives_max_8", 1}, {"double_reward", 1}, {"double_col_time", 1}, {"golden_name", 1}});
         PassRewardWindow::Of(Make<Sample>("cafe", "", OffersPanelType::NotShow, 60), rewards, true);
         Engine::RunSeconds(3);
     }},
    {"Windows/ObjectRewardWindow",
     [] { ObjectRewardWindow::Of(ObjectRewardWindow::ObjectType::Cashbox, Got({{"Money1", 1750}})); }},
    {"Windows/YouGotWindow", [] { YouGotWindow::Of(Got(Many), Item::MoneyPackBigIconPath); }},
    {"Windows/YouGotWindow/Coins", [] { YouGotWindow::Of(Got({{"Money1", 50}})); }},
    {"Windows/CardRewardWindow",
     [] {
         CardRewardWindow::Of(Got({{"card_coll_2_2", 1}, {"card_coll_2_7", 1}}), OtherWindows::Close);
         Engine::RunSeconds(2);
     }},
    {"Windows/CardCollectionGetRewardWindow",
     [] {
         // Got comes first because it may have to set up the game, and the next statement reads
         // Game::Static.
         const Rewards rewards = Got(Few);
         CardCollectionGetRewardWindow::Of(rewards, Game::Static->StaticCardCollections->Get(1),
                                           OtherWindows::Minimize);
         Engine::RunSeconds(2);
     }},
    {"Menu/FlyOuts",
     [] {
         const Rewards rewards = Got(Few);
         // Got may just have rebuilt the menu, so a frame passes before the drop controller is
         // looked up.
         Engine::Frame();
         DropController::Current()->DropItems(rewards, {}, true);
         DropController::Current()->DropSpecialStar(3, {0, -3}, {2, 5.8f});
     }},
    {"Menu/Icons", [] { ShowAllKindsOfIcons(); }},
    {"Menu/Icons/Drawer", [] { ShowAllKindsOfIcons()->Owner()->FirstBelow<OffersGroup>()->Expand(); }},
    {"Menu/Icons/Carousel", [] { ShowAllKindsOfIcons()->Owner()->FirstBelow<ActionsGroup>()->OnClick(); }},
};
} // namespace
