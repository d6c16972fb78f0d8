/*
 * Holds two tables keyed by the class name of a window: a fixed one with template paths, and one
 * with opener functions that fills up as window sources register themselves. `WindowsController`
 * takes its templates from the first through `Windows`. `Open` uses the second, and turns to the
 * first only to tell an unknown name from a window that has no opener.
 */
#include "ui/framework/windows/WindowsHolder.h"

#include "engine/core/Log.h"
#include "engine/scene/ClassInfo.h"

// Each entry must match the name that the window's ClassInfo gives, because
// `WindowsController::GetWindow` looks it up by that name and throws if it is missing. The entry
// also serves as the name of the template, unless `OtherNames` gives another one.
static constexpr const char* Classes[] = {
    // general messages and questions
    "InfoWindow", "ConfirmScreen", "NoConnectionWindow",
    // levels
    "StartLevelWindow", "TryAgainWindow", "TryAgainWatchAdvertWindow", "LooseLevelScreen", "WinLevelScreen",
    "WinLevelBonusScreen", "LeaveLevelWindow", "NoMoreLivesScreen", "NeedStarsLevelScreen", "FreeLivesWindow",
    "BuyBoostWindow", "UnlockBoostWindow", "BonusAddWindow", "BonusInfoWindow",
    "InterstitialBoostShowAdWindow",
    // rewards
    "YouGotWindow", "ChestRewardWindow", "CardRewardWindow", "ObjectRewardWindow", "TextRewardWindow",
    "PassRewardWindow", "MarathonChestsWindow",
    // bank and offers
    "BankWindow", "LadderOfferWindow", "CollectOfferEnterWindow", "CollectOfferRewardWindow",
    "OfferBoostersPackWindow", "OfferBoostersPackRefuseWindow", "OfferBoostersTrolleyWindow",
    "OfferBoostersTrolleyRefuseWindow", "OfferChiefPackWindow", "OfferChiefPackRefuseWindow",
    "OfferElectroWindow", "OfferElectroRefuseWindow", "OfferInviteFriendsWindow", "OfferMoneyBoxCoinWindow",
    "OfferMoneyBoxCoinHelpWindow", "OfferNoAdsWindow", "OfferStarterKitWindow", "OfferTeamWindow",
    // teams
    "CommunityChangeScreen", "CommunityChooseEmblemWindow", "CommunityConfirmWindow", "CommunityEditWindow",
    "CommunityEventEnterWindow", "CommunityInfoWindow", "CommunityJoinRewardWindow",
    "CommunityJoinRewardCompleteWindow", "CommunitySearchWindow", "TeamBattleWindow", "TeamChestWindow",
    // events
    "CaribbeanPartyEnterWindow", "CaribbeanPartyInfoWindow", "CaribbeanPartyOfferWindow",
    "CaribbeanPartyWindow", "ChiefLeagueEnterWindow", "ChiefLeagueRankingWindow", "ContestInfoWindow",
    "DeliveryRaceInfoWindow", "DeliveryRaceWindow", "EventEnterWindow", "EventInfoWindow",
    "EventUpdateWindow", "EventWaitEnterWindow", "FireHungerInfoWindow", "FireHungerRewardWindow",
    "FireHungerWindow", "MidnightRaceCooldownWindow", "MidnightRaceInfoWindow", "MidnightRaceWindow",
    "MouseRaceInfoWindow", "MouseRaceWindow", "PicnicRaceWindow", "RoyalCupWindow", "TipRaceWindow",
    "WheelStartWindow", "WheelWindow",
    // menu, café pass and account
    "BuildCafeWindow", "BuyCafePassWindow", "CafePassInfoWindow", "CardCollectionChangeCardWindow",
    "CardCollectionGetRewardWindow", "CardCollectionInfoWindow", "CardCollectionSliderInfoWindow",
    "CardCollectionViewWindow", "ChangeCardWindow", "ChangeProfileWindow", "ChooseSaveWindow",
    "ChooseSnProfileWindow", "ChooseSocialWindow", "CollectionsInfoScreen", "DeleteUidConfirmScreen",
    "ExitWindow", "ForcedUpdateWindow", "GDPRWindow", "LanguageChangeWindow", "LoadProfileWindow",
    "LocationCongratsWindow", "NameChangeWindow", "NewLocationWindow", "PassCafeActivatedWindow",
    "PassCafeWindow", "SettingsWindow", "SocialConnectedWindow", "TasksNewWindow", "UserProfileWindow"};

/// Window classes whose template has another name than the class.
static constexpr std::pair<const char*, const char*> OtherNames[] = {
    {"CommunityConfirmWindow", "CommunityConfirmScreen"},
    {"OfferMoneyBoxCoinHelpWindow", "OfferMoneyBoxHelpWindow"},
    {"OfferMoneyBoxCoinWindow", "OfferMoneyBoxWindow"},
};

const OrderedMap<std::string, std::string>& WindowsHolder::Windows() {
    // Built once, on the first call, and only read afterwards.
    static const auto windows = [] {
        OrderedMap<std::string, std::string> paths;
        for (const char* name : Classes) paths[name] = std::string("Windows/") + name;
        // Must follow the loop above, since it overwrites paths. CommunityConfirmWindow first gets
        // "Windows/CommunityConfirmWindow" and then "Windows/CommunityConfirmScreen".
        for (const auto& [name, file] : OtherNames) paths[name] = std::string("Windows/") + file;
        return paths;
    }();
    return windows;
}

OrderedMap<std::string, WindowsHolder::Opener>& WindowsHolder::Openers() {
    // A local static is made on first use. Window sources register while their own constants are
    // initialized, and C++ sets no order for that between source files, so a plain global might
    // not exist yet.
    static OrderedMap<std::string, Opener> openers;
    return openers;
}

bool WindowsHolder::KnowOpener(const char* className, Opener of) {
    // A second registration under the same name replaces the first. The result is always true and
    // exists so that a constant can be initialized with the call.
    Openers()[className] = of;
    return true;
}

AbstractWindow* WindowsHolder::Open(const std::string& className) {
    // The opener's answer is passed on as it is, so null here can also mean that the window was
    // refused.
    if (const Opener* opener = Openers().Find(className)) return (*opener)();
    // An unlisted name is logged as an error. A listed window without an opener gets only a
    // warning, because it exists but has to be opened by code that knows its class.
    if (!Windows().Has(className))
        LogError("There is no window \"" + className + "\"");
    else
        LogWarning("The window \"" + className + "\" cannot be opened by its name alone");
    return nullptr;
}
