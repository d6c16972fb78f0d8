/*
 * Registers moments for the windows around a level: its start, running out of moves or lives,
 * winning, losing, leaving, and some tutorials. The helpers first give the player a level, a
 * streak, offers or adverts, and then open the window. Some walk there through Hand, with taps and
 * waits as in real play, while others call the window's Of directly. The order matters throughout:
 * the state has to be complete before the step that opens the window.
 */
#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelsData.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "devtools/hand/Competitor.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/ui/Moment.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferFirstAid.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserSettings.h"
#include "profile/UserWinBonusData.h"
#include "ui/hud/TutorController.h"
#include "ui/windows/level/bonus/BonusAddWindow.h"
#include "ui/windows/level/lives/FreeLivesWindow.h"
#include "ui/windows/level/lives/NoMoreLivesScreen.h"
#include "ui/windows/level/lose/LeaveLevelWindow.h"
#include "ui/windows/level/lose/LooseLevelScreen.h"
#include "ui/windows/level/moves/TryAgainWatchAdvertWindow.h"
#include "ui/windows/level/moves/TryAgainWindow.h"
#include "ui/windows/level/start/InterstitialShowAdWindow.h"
#include "ui/windows/level/warnings/LevelEndWarnings.h"
#include "ui/windows/level/win/WinLevelBonusScreen.h"
#include "ui/windows/level/win/WinLevelScreen.h"

namespace {
// Writes the wins into the saved record first and updates the user from that same record, so the
// two agree. The last call marks this progress as already shown.
void WithStreak(int wins) {
    // A reference and not a copy, so the assignment below changes the provider's own record.
    ServerWinBonus& saved = Game::ServiceProvider->Data()->GetWinBonus();
    saved.Progress = wins;
    Game::User->MouseBonus->Update(&saved);
    Game::User->MouseBonus->SetProgressShown();
}

// The streak goes between the two other calls, because it needs the user that AtLevel sets up and
// the window should already show it.
void StartWindowAt(int level, int streak = 0) {
    PlayerMoment::AtLevel(level);
    WithStreak(streak);
    Game::TryStartLevel();
}

// Works like StartWindowAt, but goes on to the board, so callers can use Game::PlayField
// afterwards.
void OnBoard(int level, int streak = 0) {
    PlayerMoment::AtLevel(level);
    WithStreak(streak);
    Hand::EnterLevel();
}

/// Starts the tutorial with this key, for a player who has reached this level.
void Tutorial(int level, const char* key) {
    PlayerMoment::AtLevel(level);
    // The 0 has to be stored before OnInMenu, since that call is what starts the tutorial.
    Game::User->Settings->Set(key, 0);
    Game::TutorController->OnInMenu();
}

// Returns only when the window is there, so callers can tap its buttons right away.
void OutOfMoves(int level) {
    OnBoard(level);
    // Decides whether the window has an advert to offer: level 4 gets none, while 13 and 38 do.
    if (level > 5) PlayerMoment::WithAdvert(UserAdType::AD_BOOST_LEVEL);
    Hand::RunOutOfMoves();
    Hand::WaitFor<TryAgainWindow>();
}

// Makes the window appear with the first aid offer. The flags choose whether an advert is
// available too and whether the offer keeps its small pack.
void WithFirstAid(bool hasAdvert, bool hasSmallPack = true) {
    PlayerMoment::AtLevel(17).Offer("fa");
    Hand::Give(Item::MONEY1, -300); // the first aid offer is shown only to players with few coins
    Hand::EnterLevel();
    if (hasAdvert) PlayerMoment::WithAdvert(UserAdType::AD_BOOST_LEVEL);
    // Takes the pack away before the moves run out, so it's gone when the window opens. The offer
    // itself exists because of the Offer call above.
    if (!hasSmallPack) Game::User->Offers->GetByType<UserOfferFirstAid>()->BankItemSmall = nullptr;
    Hand::RunOutOfMoves();
    Hand::WaitFor<TryAgainWindow>();
}

void Win(int level) {
    OnBoard(level);
    // The advert must be available before the level is won, so that the win screen can offer it.
    PlayerMoment::WithAdvert(UserAdType::AD_REWARD_PLAY_DOUBLE);
    Hand::WinLevel();
}

// Serves both as the number of a packaged level and as the level of a player who is about to start
// or leave it.
constexpr int BonusLevelId = 45;

/// Shows WinLevelBonusScreen to a player who has opened this share of a bonus level's cash boxes.
void BonusWin(float opened) {
    PlayerMoment::AtLevel(12);
    // Makes statistics from a clone without starting a board, since the screen needs only the
    // numbers.
    const auto stats = Make<GameStats>(Game::Static->Levels->Get(BonusLevelId)->Clone());
    const auto all = static_cast<float>(stats->LevelData->ChipsCount(ChipType::CASHBOX));
    // The cast drops the fraction, so a box counts only when it's fully opened: 0.6 of 7 boxes
    // would be 4.
    stats->OnCollect(ChipType::CASHBOX, 0, static_cast<int>(all * opened));
    // Gives 40 coins for no boxes, 220 for a share of 0.6 and 340 for all of them.
    stats->AddMoney(40 + static_cast<int>(300 * opened));
    WinLevelBonusScreen::Of({}, stats, {});
}

// Opens the window and then switches its panels by hand, so a warning can be shown even if the
// player's state wouldn't call for it. The name must be that of a panel's object; with any other
// name all panels end up hidden.
void ShowWarning(const char* name) {
    // Looks at inactive objects too, because the wanted panel may be switched off.
    for (LevelEndPanel* panel : LeaveLevelWindow::Of()->Owner()->AllBelowOrInactive<LevelEndPanel>())
        panel->SetActive(panel->Owner()->Name() == name);
}

void Warning(const char* name) {
    OnBoard(13, 3);
    ShowWarning(name);
}

/// Shows what a player would lose by leaving a level with so many strawberries for the collect offer. The
/// offer's first reward needs 20.
void WarningOfChips(const char* name, int strawberries) {
    PlayerMoment::AtLevel(17).Offer("collect");
    Hand::ReachMenu();
    WithStreak(3);
    Hand::EnterLevel();
    // Red chips are the strawberries here. With 14 the player is 6 short of the first reward, and
    // with 23 it has been reached.
    Game::PlayField->Stats()->OnCollect(ChipType::RED, 0, strawberries);
    ShowWarning(name);
}

void WithoutLives(int gifts) {
    PlayerMoment::AtLevel(16);
    PlayerMoment::WithAdvert(UserAdType::AD_LIVES_REFILL);
    if (gifts > 0) Hand::Give(Item::LIVE, gifts);
    // Takes away as many lives as a player can have at most, so the number here needn't follow a
    // change of that maximum.
    Game::User->Lives->Remove(Game::User->Lives->Max());
    Game::User->Lives->HelpedUsers = {"Marta", "Grandpa Leo"};
}

// The plain path shows the usual state of a window, and a further part of the path names a
// variant. Where two calls are joined by a comma, the left one finishes before the right one
// begins.
const Moment KNOWN[] = {
    {"Windows/StartLevelWindow", [] { StartWindowAt(13, 2); }},
    {"Windows/StartLevelWindow/Goals", [] { StartWindowAt(4); }},
    {"Windows/StartLevelWindow/MouseToCome", [] { StartWindowAt(9); }},
    {"Windows/StartLevelWindow/NoStreak", [] { StartWindowAt(13); }},
    {"Windows/StartLevelWindow/Hard", [] { StartWindowAt(15); }},
    {"Windows/StartLevelWindow/Multiplied",
     [] {
         PlayerMoment::AtLevel(10);
         Hand::Give("double_reward_1h", 1);
         Game::TryStartLevel();
     }},
    {"Windows/StartLevelWindow/FactorHint",
     [] {
         // The run has to be there before the player can join it, and joining comes before the
         // window opens, so that the window has a multiplier to explain.
         Competitor::WaitForRun(PlayerMoment::AtLevel(30), "king");
         Competitor::Join("king");
         Game::TryStartLevel();
         Hand::Tap("RewardMultiplierInfoButton");
     }},
    {"Windows/StartLevelWindow/Boosters",
     [] {
         PlayerMoment::AtLevel(16);
         // Given before the window opens, so that the booster is ready when its button is tapped.
         Hand::Give("eternal_tnt_1h", 1);
         Game::TryStartLevel();
         Hand::Tap("StartBoost1");
     }},
    {"Windows/StartLevelWindow/BonusLevel", [] { StartWindowAt(BonusLevelId); }},
    {"Windows/BonusInfoWindow",
     [] {
         StartWindowAt(13);
         Hand::Tap("BtnInfo");
     }},
    {"Windows/BonusAddWindow",
     [] {
         StartWindowAt(13, 3);
         Hand::Tap("StartLevelWindow/BtnPlay");
         Hand::WaitFor<BonusAddWindow>();
     }},
    {"Windows/InterstitialBoostShowAdWindow",
     [] {
         PlayerMoment::AtLevel(13);
         InterstitialBoostShowAdWindow::Of(Game::Localize("watch_boost"), "",
                                           UserAdType::AD_BOOST_LEVEL_REWARD,
                                           Game::Static->Items->Get(Item::BOMB_TNT), 5);
     }},

    {"Windows/WinLevelScreen", [] { Win(13); }},
    {"Windows/WinLevelScreen/Plain", [] { Win(4); }},
    {"Windows/WinLevelScreen/League",
     [] {
         // Doesn't put the player into a league. It waits for the ordinary win screen and swaps
         // two of its objects.
         Win(13);
         const Object* window = Hand::WaitFor<WinLevelScreen>()->Owner();
         window->FindBelow("Star")->SetActive(false);
         window->FindBelow("Povar")->SetActive(true);
     }},
    {"Windows/WinLevelBonusScreen", [] { BonusWin(1); }},
    {"Windows/WinLevelBonusScreen/Some", [] { BonusWin(0.6f); }},
    {"Windows/WinLevelBonusScreen/None", [] { BonusWin(0); }},

    {"Windows/TryAgainWindow", [] { OutOfMoves(13); }},
    {"Windows/TryAgainWindow/Caption", [] { OnBoard(4), Hand::RunOutOfMoves(); }},
    {"Windows/TryAgainWindow/Plain", [] { OutOfMoves(4); }},
    {"Windows/TryAgainWindow/Timed", [] { OutOfMoves(38); }},
    {"Windows/TryAgainWindow/Again",
     [] {
         // Goes through the window once, returns to the board and runs out of moves again, so the
         // second appearance is shown.
         OutOfMoves(13);
         Hand::Tap("BtnTryAgain");
         Hand::RunOutOfMoves();
         Hand::WaitFor<TryAgainWindow>();
     }},
    {"Windows/TryAgainWindow/Warning",
     [] {
         OutOfMoves(13);
         Hand::Back();
     }},
    {"Windows/TryAgainWindow/FirstAid", [] { WithFirstAid(false); }},
    {"Windows/TryAgainWindow/FirstAidAndAdvert", [] { WithFirstAid(true); }},
    {"Windows/TryAgainWindow/FirstAidAlone", [] { WithFirstAid(false, false); }},
    {"Windows/TryAgainWatchAdvertWindow",
     [] {
         OnBoard(13);
         PlayerMoment::WithAdvert(UserAdType::AD_BOOST_LEVEL);
         TryAgainWatchAdvertWindow::Of(Game::PlayField->Stats(), {});
     }},
    {"Windows/LooseLevelScreen",
     [] {
         OnBoard(13, 2);
         Hand::LoseLevel();
     }},
    {"Windows/LooseLevelScreen/ManyGoals",
     [] {
         // Level 90 supplies only the goals for the screen. The player stays at 16, and no board
         // is started.
         PlayerMoment::AtLevel(16);
         LooseLevelScreen::Of(Make<GameStats>(Game::Static->Levels->Get(90)->Clone()), {}, {});
     }},

    {"Windows/LeaveLevelWindow", [] { Warning("Lives"); }},
    {"Windows/LeaveLevelWindow/Helpers",
     [] {
         // Doesn't use OnBoard, because the booster has to be chosen in the start window before
         // the level is entered.
         StartWindowAt(13);
         Hand::Tap("StartBoost1");
         Hand::EnterLevel();
         ShowWarning("Lives");
     }},
    {"Windows/LeaveLevelWindow/EndlessLives", [] { Warning("EndlessLives"); }},
    {"Windows/LeaveLevelWindow/BonusLevel", [] { OnBoard(BonusLevelId), LeaveLevelWindow::Of(); }},
    {"Windows/LeaveLevelWindow/MiceBonus", [] { Warning("MiceBonus"); }},
    {"Windows/LeaveLevelWindow/CollectOffer", [] { WarningOfChips("CollectOffer", 14); }},
    {"Windows/LeaveLevelWindow/CollectOfferAndMouse",
     [] { WarningOfChips("CollectOfferWithMiceBonus", 14); }},
    {"Windows/LeaveLevelWindow/CollectOfferReward", [] { WarningOfChips("CollectOfferReward", 23); }},
    {"Windows/LeaveLevelWindow/MidnightRace", [] { Warning("MidnightRace"); }},
    {"Windows/LeaveLevelWindow/FireHunger", [] { Warning("FireHungerWithMiceBonus"); }},

    {"Windows/NoMoreLivesScreen", [] { WithoutLives(0), NoMoreLivesScreen::Of(); }},
    {"Windows/NoMoreLivesScreen/Gifts", [] { WithoutLives(3), NoMoreLivesScreen::Of(); }},
    {"Windows/FreeLivesWindow", [] { WithoutLives(3), FreeLivesWindow::Of(); }},
    {"Windows/FreeLivesWindow/Full", [] { WithoutLives(5), FreeLivesWindow::Of(); }},
    {"Windows/FreeLivesWindow/None", [] { WithoutLives(0), FreeLivesWindow::Of(); }},

    {"Tutorials/FirstQuest", [] { Tutorial(2, "tut_quest"); }},
    {"Tutorials/FirstQuest/Buy", [] { Tutorial(2, "tut_quest"), Hand::Tap("BtnTasksNew"); }},
    {"Tutorials/ChoosePowerUp", [] { Tutorial(9, "choose_pu"), Game::TryStartLevel(); }},
    {"Tutorials/MouseBonus", [] { Tutorial(10, "tut_mouse"), Game::TryStartLevel(); }},
    {"Tutorials/Community", [] { Tutorial(15, "tut_community"); }},
};
} // namespace
