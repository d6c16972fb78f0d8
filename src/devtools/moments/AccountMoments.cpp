/*
 * Names moments that show the windows for accounts, profiles and settings, and one level with an
 * advert banner. The table at the end pairs each name with a function that brings the game into
 * that state. Nearly all of them go through InMenu, which first sets up a player and then opens
 * the window. Data that would otherwise come from a server or a social network is made up here, so
 * no account is needed.
 */
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/device/OutsideServices.h"
#include "engine/ui/Moment.h"
#include "foundation/GameTime.h"
#include "net/records/BaseApiResponse.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"
#include "ui/windows/menu/account/ChooseSnProfileWindow.h"
#include "ui/windows/menu/account/ChooseSocialWindow.h"
#include "ui/windows/menu/account/DeleteUidConfirmScreen.h"
#include "ui/windows/menu/account/GDPRWindow.h"
#include "ui/windows/menu/account/LoadProfileWindow.h"
#include "ui/windows/menu/account/SocialConnectedWindow.h"
#include "ui/windows/menu/dialogs/EventUpdateWindow.h"
#include "ui/windows/menu/dialogs/ExitWindow.h"
#include "ui/windows/menu/dialogs/ForcedUpdateWindow.h"
#include "ui/windows/menu/profile/ChangeProfileWindow.h"
#include "ui/windows/menu/profile/NameChangeWindow.h"
#include "ui/windows/menu/profile/UserProfileWindow.h"
#include "ui/windows/menu/settings/LanguageChangeWindow.h"
#include "ui/windows/menu/settings/SettingsWindow.h"

namespace {
// The opener is a template argument, so each InMenu<...> is a plain function without captures that
// the table can hold.
template <auto Open>
void InMenu() {
    // Comes first, because openers such as SignedIn use parts of the running game.
    PlayerMoment::AtLevel(17);
    Open();
}

// Marks the adapter as logged in without a real sign-in. Both changes must precede the window,
// which is opened last to find them in place.
void SignedIn() {
    AbstractSocialAdapter* adapter = Game::Social->Adapter;
    adapter->ChangeAdapter(SocialNetwork::GOOGLE_SIGN_IN);
    adapter->IsLoggedIn = true;
    ChooseSocialWindow::Of();
}

// Reads the record from JSON and converts it with FromServerUser, so the window gets a UserData
// with the made-up values, such as level 640.
void AnotherPlayer() {
    const auto record = ReadJson<ServerUser>(R"({
        "info": {"uid": "812", "fn": "Wilhelmina Butterworth", "avatar_id": 106, "frame_id": 122, "golden_name": 4000000000,
                 "regtm": 1700000000, "level_end_try_1": 412, "locations_end": 6, "league_score": 38, "league_all_score": 1260,
                 "league_max_score": 74, "league_place_1": 3, "cmmnt_items_request_add_21": 215, "cllsuse_2": 48, "cllsuse_3": 11},
        "level_data": {"level_id": 640}})");
    UserProfileWindow::Of(UserData::FromServerUser(&record));
}

// Fills in the answer of an operation that is never sent. LastOnline is counted back from now by 2
// days and 5 hours, so the saved profile has the same age in every run.
void TwoProfiles() {
    GetSNUserInfoOperation::Response saved;
    saved.FirstName = "Robin";
    saved.Level = 142;
    saved.LastOnline = GameTime::Now() - 2 * GameTime::ONE_DAY_SECONDS - 5 * 3600;
    ChooseSnProfileWindow::Of(saved);
}

// Goes into a level, so it stands in the table without InMenu and sets up its own player. The
// outside services must be simulated before the partners are made anew, and the adverts must be
// known before the level begins.
void LevelWithBanner() {
    Hand& hand = PlayerMoment::AtLevel(12);
    OutsideServices::Simulate();
    // Makes the advert partners anew, because the present ones were made without an advert network.
    Game::AdvertisingController->DestroyPartners();
    // Plays the part of a server answer. The partner that the banner names, "mediation", must be
    // the one listed under "adv_partners".
    Game::ServerDataUpdater->Update(
        ReadJson<BaseApiResponse>(R"({"user": {"adv_partners": {"mediation": {"is_bn": "b"}},
        "adverts": {"18": {"type": "banner", "partners": [{"partner": "mediation", "available": true}]}}}})"));
    hand.EnterLevel();
}

// A part after the window's name marks a variant of it. A lambda stands where the opener needs
// arguments, or where its address alone wouldn't do, as with the overloads or default arguments of
// UserProfileWindow::Of.
const Moment KNOWN[] = {
    {"Level/AdvertBanner", LevelWithBanner},
    {"Windows/SettingsWindow", InMenu<SettingsWindow::Of>},
    {"Menu/SettingsTab", InMenu<[] { Template("Hud/Tabs/Settings").Make(Game::Windows->HOLDER()); }>},
    {"Windows/LanguageChangeWindow", InMenu<LanguageChangeWindow::Of>},
    {"Windows/UserProfileWindow", InMenu<[] { UserProfileWindow::Of(); }>},
    {"Windows/UserProfileWindow/Another", InMenu<AnotherPlayer>},
    {"Windows/ChangeProfileWindow", InMenu<[] { ChangeProfileWindow::Of(); }>},
    {"Windows/ChangeProfileWindow/Frames", InMenu<[] { ChangeProfileWindow::Of("frame"); }>},
    {"Windows/NameChangeWindow", InMenu<NameChangeWindow::Of>},
    {"Windows/ChooseSocialWindow", InMenu<ChooseSocialWindow::Of>},
    {"Windows/ChooseSocialWindow/SignedIn", InMenu<SignedIn>},
    {"Windows/SocialConnectedWindow",
     InMenu<[] { SocialConnectedWindow::Of(SocialNetwork::GOOGLE_SIGN_IN); }>},
    {"Windows/ChooseSaveWindow", InMenu<[] { ChooseSaveWindow::Of(142, 12850); }>},
    {"Windows/ChooseSaveWindow/Remote", InMenu<[] { ChooseSaveWindow::Of({.level = 23, .money = 940}); }>},
    {"Windows/ChooseSnProfileWindow", InMenu<TwoProfiles>},
    {"Windows/LoadProfileWindow", InMenu<[] { LoadProfileWindow::Of(142); }>},
    {"Windows/GDPRWindow", InMenu<GDPRWindow::Of>},
    {"Windows/GDPRWindow/NoBrowser", InMenu<GDPRWindow::OpenPrivacyPolicy>},
    {"Windows/DeleteUidConfirmScreen", InMenu<DeleteUidConfirmScreen::Of>},
    {"Windows/ForcedUpdateWindow", InMenu<ForcedUpdateWindow::Of>},
    {"Windows/EventUpdateWindow", InMenu<[] { EventUpdateWindow::Of(); }>},
    {"Windows/ExitWindow", InMenu<ExitWindow::Of>},
};
} // namespace
