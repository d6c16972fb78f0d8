/*
 * Leads the player from the menu into a level and out again. TryStartLevel() opens the start
 * window, StartLevel() checks whether a level may begin, and Start() asks the server, has the
 * board made and calls Play(). When the board reports its end, EndLevel() picks Win(),
 * OfferMoreMoves() or Lose(), which send the result and lead on to what follows in the menu.
 * Game::LevelStartPromise marks a start under way and Game::CurrentLevelReactive a level in play;
 * DropBoard() clears both. Failures on either way end in BackToMenu().
 */
#include "flow/level/LevelRoad.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelsData.h"
#include "config/progress/StaticWinBonus.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/data/EnumText.h"
#include "engine/time/Engine.h"
#include "events/hunger/UserFireHunger.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventMidnightRace.h"
#include "flow/ThisLoad.h"
#include "flow/level/AfterLevelChain.h"
#include "foundation/Format.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/UserLevelData.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "offers/kinds/UserOfferOneTime.h"
#include "profile/GameChecks.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserState.h"
#include "profile/UserWinBonusData.h"
#include "profile/adverts/UserAds.h"
#include "profile/locations/UserLocations.h"
#include "profile/rewards/UserWheel.h"
#include "service/WhenConnected.h"
#include "service/local/LocalServiceProvider.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/level/HUDLoadingScreen.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/level/lose/LooseLevelScreen.h"
#include "ui/windows/level/moves/TryAgainWindow.h"
#include "ui/windows/level/start/StartLevelWindow.h"
#include "ui/windows/level/win/WinLevelBonusScreen.h"
#include "ui/windows/level/win/WinLevelScreen.h"
#include "ui/windows/menu/main/MainScreen.h"

namespace {
// Filled while the program starts, which sets these methods as the answers to the calls in Game.
// The array only serves to run the initialisers; its values aren't read.
const bool KNOWN[] = {
    Game::TryStartLevel.Answer(&LevelRoad::TryStartLevel), Game::StartLevel.Answer(&LevelRoad::StartLevel),
    Game::RestartLevel.Answer(&LevelRoad::RestartLevel),   Game::EndLevel.Answer(&LevelRoad::EndLevel),
    Game::ExitGame.Answer(&LevelRoad::ExitGame),
};

/// Seconds after which the loading curtain covers the whole menu.
constexpr float SecondsUntilCovered = 0.6f;

/// The attempt whose end was reported last. `EndLevel` ignores further calls for it.
Ref<GameStats> ended;

bool WinBonusApplies(const LevelData& level) {
    return Game::User->MouseBonus && Game::User->MouseBonus->IsAvailable() && !level.IsBonusLevel();
}

/// The booster that the player is offered for watching an advert before the level. Null if the level has no
/// such offer, or if the player already brings boosters or a mouse bonus.
Item* AdvertBoostToOffer(const LevelData& level, const LevelStart& start) {
    const LevelProb* prob = StaticData::Find(&StaticData::LevelProbs, level.Id);
    if (!prob || level.IsBonusLevel() || !start.boosts.empty() || start.mouseBonusLevel != 0) return nullptr;
    return prob->AdvertBoost();
}

/// True if a new window can open now, and the player could close the present one.
bool MayReplaceWindows() {
    const AbstractWindow* current = Game::Windows->CurrentScreen.Get();
    return Game::Windows->NewWindowsCreationAvailable() && (!current || current->CanClose);
}

// The new promise is in place before the old one is resolved, so that whoever was waiting already
// sees the new one. The change also makes an AfterLevelChain that still runs end at its next step.
void RenewAfterLevelPromise() {
    std::exchange(Game::AfterLevelStuffPromise, Promise<>::Pending()).ResolveOnce();
}
} // namespace

// --- Into a level ---

int LevelRoad::LevelId() {
    if (const GlobalLeague* league = GlobalLeagues::Joined()) return league->NextLevelId;
    return Game::User->Level();
}

void LevelRoad::TryStartLevel() {
    if (!Game::IsLoaded) return LogWarning("Try start level on game unloaded");
    const bool hasWork = Game::User->Locations->HasWork();
    const LeagueState league = LeagueState::Now();
    MainScreen* menu = Game::HUD->Content->MenuPanel->GetTab<MainScreen>();
    // A league that is over leads to the menu's button in any case. One that is reached but not
    // active does so only if the location has no work left; otherwise the player can go on to a
    // level.
    if (league.IsOver() || (!hasWork && !league.IsActive && league.Reached)) return menu->ClickWayOn();

    if (const Keep<LevelData> level = Game::Static->Levels->Get(LevelId())) {
        StartLevelWindow::Of(level, [](Boosters boosts) { StartLevel(boosts); });
    } else if (hasWork && Game::User->Locations->Current->PlayerCanComplete()) {
        Game::User->Locations->TryEndLocation(true);
    } else {
        // While the location has work, a missing level is no surprise and gives no warning.
        if (!hasWork) LogWarning(Format("No data for level {}", LevelId()));
        // Clicks the button that the menu shows for the tasks, the next location or the league.
        menu->ClickWayOn();
    }
}

void LevelRoad::StartLevel(Boosters levelBoosts) {
    // The pending promise covers the time until the board is ready, and the current level the time
    // after that. Play() sets the level before the promise resolves, so there is no gap in which a
    // second tap could start another.
    if (!Game::IsLoaded || Game::CurrentLevelReactive || Game::LevelStartPromise.IsPending()) return;
    if (LeagueState::Now().IsOver() || !Game::Checks->HasLives(true)) return;
    const Keep<LevelData> level = Game::Static->Levels->Get(LevelId());
    if (!level) return LogWarning(Format("No data for level {}", LevelId()));

    LevelStart start;
    // Looked up again by Id, so that the attempt holds the items of the present configuration.
    for (const Item* boost : levelBoosts) start.boosts.push_back(Game::Static->Items->Get(boost->Id));
    if (WinBonusApplies(*level)) {
        const UserWinBonusData& bonus = *Game::User->MouseBonus;
        const LevelProb* prob = StaticData::Find(&StaticData::LevelProbs, level->Id);
        start.mouseBonusLevel = bonus.Progress();
        // A tutorial level notes the progress of the bonus but gets no items from it.
        if (!level->IsTutorLevel()) start.mouseBonus = bonus.BonusItems();
        start.needComplication = prob && prob->UseMBComplication && bonus.NeedComplicationLevel();
    }
    // Done before Start(), so that what still follows the last level stops, and those who wait for
    // the promise now wait for this level.
    RenewAfterLevelPromise();
    Game::LevelStartPromise = Start(level, std::move(start)).Catch(&BackToMenu);
}

void LevelRoad::RestartLevel(Boosters levelBoosts) {
    if (Game::LevelStartPromise.IsPending()) return;
    // Has to come first, because StartLevel() returns at once while a level is current. The menu
    // isn't shown, since the next level is about to open.
    ExitGame(false);
    StartLevel(levelBoosts);
    // StartLevel() returns nothing, so its success is read from the state. If neither a level nor
    // a start is there, one of its checks has refused, for instance for want of lives, and the
    // menu that was left out above is shown after all.
    if (!Game::CurrentLevelReactive && !Game::LevelStartPromise.IsPending()) return BackToMenu({});
    // A pass usually starts in the menu, which the player skips here. It is started now, so that the next win
    // counts for it.
    if (UserPassCafe* pass = GlobalPasses::CurrentCafe(); pass && pass->IsAvailable()) pass->StartEvent();
}

Promise<> LevelRoad::Start(Keep<LevelData> level, LevelStart start) {
    const ThisLoad load;
    // Read before the first wait, so that it describes the moment of the start even if the league
    // changes meanwhile.
    const bool inLeague = GlobalLeagues::IsPlayerInLeague();
    std::vector<int> boostIds;
    for (const Item* boost : start.boosts) boostIds.push_back(boost->Id);
    const auto answer = Game::ServiceProvider->RequestPromise(
        LevelStartOperation(level->Id, start.mouseBonusLevel, Game::User->StateData->LevelDifficulty,
                            boostIds, start.needComplication));
    Game::LevelStartLoadEvent.Raise();

    // Runs alongside the curtain. It takes over the waiting for the server, so a refused request
    // fails this promise too.
    const Promise<> prepared = Prepare(level, answer.WithoutValue());
    // Level 1 opens without a curtain. Prepare() makes the same distinction, and leaves out its
    // wait.
    if (level->Id == 1) {
        co_await load.Step(prepared);
    } else {
        const auto curtain =
            Game::HUD->Content->LoadingScreen->ShowNext(prepared, AdvertBoostToOffer(*level, start));
        // Only chips can be put on the board, so other rewards of the advert aren't added to the
        // boosters.
        for (const ItemCount& won : co_await load.Step(curtain))
            if (won.Item()->IsChip()) start.adBoosts.push_back(won.Item());
        // The curtain's promise hands over what the advert brought. This wait makes sure that the
        // board exists before Play() uses it.
        co_await load.Step(prepared);
    }

    // The answer is there, because Prepare() waits for it before anything else. It is applied
    // before LevelData is read, so that the attempt starts from what the server sent.
    ApplyOrThrow(*answer.Get());
    Keep<UserLevelData> attempt = Game::User->LevelData.Get();
    if (inLeague) attempt = UserLevelData::OfLeagueLevel(*level, *attempt);
    Play(level, Make<GameStats>(attempt, std::move(start)));
    Game::WasLevelPlayed = true;
}

Promise<> LevelRoad::Prepare(Keep<LevelData> level, Promise<> answered) {
    const ThisLoad load;
    // Nothing on the screen is replaced before the server has answered. If it refuses, the
    // coroutine ends here and no board has been made.
    co_await load.Step(answered);
    // Gives the curtain time to cover the menu, which SetNone() hides below.
    if (level->Id != 1) co_await load.Step(Utils::Wait(SecondsUntilCovered));
    MakeBoard();
    // Hides the menu and its location now, because the loading curtain is gone before the board appears.
    Game::PlayField->ShowFade();
    Game::HUD->SetNone();
    co_await load.Step(Game::LocationLoader->ShowEventLocationOnLevelEnter(level->IsBonusLevel()));
}

void LevelRoad::MakeBoard() {
    Game::PlayField = Template("Level/Playfield").Make<PlayfieldView>();
}

void LevelRoad::Play(const Keep<LevelData>& level, const Keep<GameStats>& stats) {
    // Added before StartGame(), so that an end during the start isn't missed.
    Game::PlayField->OnLevelEnd.Add(stats, [played = stats.Get()] { EndLevel(played); });
    Game::PlayField->StartGame(stats);
    Game::CurrentLevelReactive = level;
    if (Game::TutorController) Game::TutorController->FreeLeadingTutors();
    Game::HUD->SetGame();
}

void LevelRoad::PlayLevelTest(const LevelData& level, std::optional<int> moves,
                              std::optional<float> simplification, std::optional<int> mouseBonus) {
    // Leaves a level that may be in play, so that its board is gone before the new one takes its
    // place in Game::PlayField.
    ExitGame(true);
    MakeBoard();
    LevelStart start{.isTest = true};
    // An empty optional compares as less than any number, so the value is read only if there is
    // one and it is above 0.
    if (mouseBonus > 0)
        for (const ItemCount& bonus : Game::Static->WinBonus->GetItems(*mouseBonus))
            if (bonus.Item()) start.mouseBonus.push_back(bonus.Item());
    RenewAfterLevelPromise();
    // The caller only lends the level, while the game holds on to it during play, so it gets a
    // clone.
    Play(level.Clone(),
         Make<GameStats>(UserLevelData::OfTestLevel(level, moves, simplification, {}, 0), start));
}

// --- Out of a level ---

void LevelRoad::DropBoard() {
    // StartLevel() refuses to start while either of these two marks is set.
    Game::LevelStartPromise = nullptr;
    Game::CurrentLevelReactive = nullptr;
    // The pointer is cleared before the board is destroyed, so that nothing reaches the old board
    // through Game. A second call finds null and does nothing.
    if (PlayfieldView* board = std::exchange(Game::PlayField, nullptr)) board->Owner()->Destroy();
}

void LevelRoad::ExitGame(bool needSetMenu) {
    if (needSetMenu && Game::HUD) Game::HUD->SetMenu();
    // Has to stand before DropBoard(), because the board's presence shows that a level is being
    // left.
    if (Game::PlayField && Game::User && Game::User->Wheel) Game::User->Wheel->TriggerUpdate();
    DropBoard();
}

/// Returns to the menu after the start or the end of a level has failed.
void LevelRoad::BackToMenu(const Failure& why) {
    // RestartLevel() passes an empty failure when a start was merely refused, and that gives no
    // warning.
    if (why) LogWarning("The level is left: " + why.Text());
    DropBoard();
    Game::HUD->SetMenu();
    // No AfterLevelChain follows on this way, so whoever waits for the promise is released here.
    Game::AfterLevelStuffPromise.ResolveOnce();
}

void LevelRoad::EndLevel(GameStats* stats) {
    // A test level isn't sent to the server and sets off no chain, so the promise is resolved at
    // once.
    if (stats->IsTest) {
        LogMessage("GameStats.Result = " + EnumText(stats->Result));
        ExitGame(true);
        return Game::AfterLevelStuffPromise.ResolveOnce();
    }
    // The mark is set only when the result is sent. An attempt that went on with added moves can
    // therefore come here again and end properly.
    if (!Game::IsLoaded || ended == stats) return;
    const Promise<> end = stats->IsWin()        ? Win(stats)
                          : stats->IsMovesOut() ? OfferMoreMoves(stats)
                                                : Lose(stats);
    end.Catch(&BackToMenu);
}

Promise<LevelRoad::EndAnswer> LevelRoad::ReportEnd(LevelEndOperation end) {
    // Lives until the coroutine ends, so it spans the answer, the wheel and the money box.
    const SavedTogether allThatItBrings;
    const EndAnswer answer = co_await SendAndApply(end);
    // What follows reads the request and not a GameStats, so an end can also be reported when only
    // its request is left.
    const LevelEndOperation::Request& request = end.RequestObject();
    const bool isWin = request.Result == static_cast<int>(GameResult::WIN);
    // A lost level brings nothing more, and neither does a win that was counted before.
    if (!isWin || !answer->User || !answer->User->LevelData) co_return answer;
    Game::User->Wheel->OnLevelWon();
    if (auto* box = UserOfferMoneyBox::GetOfferByItem(Game::Static->Items->Money1()))
        box->Fill(static_cast<LevelDifficulty>(request.Difficulty), request.IsBonus);
    co_return answer;
}

Promise<LevelRoad::EndAnswer> LevelRoad::SendLevelEnd(Keep<GameStats> stats) {
    // Set before the first wait, so that a second report of this attempt is ignored while the
    // request is under way.
    ended = stats;
    // The chips are saved and the numbers frozen before ToOperation() reads them for the request.
    stats->SaveCollectedChipsForOffer();
    stats->FreezeStatsOnEndLevel();
    const EndAnswer answer = co_await ReportEnd(stats->ToOperation());
    // Reached only after an answer, because a failed request throws in the line above.
    GameStats::ClearStats();
    co_return answer;
}

Promise<> LevelRoad::Win(Keep<GameStats> stats) {
    const ThisLoad load;
    // Set before sending, because the request takes its result from the stats.
    stats->Result = GameResult::WIN;
    const EndAnswer answer = co_await load.Step(SendLevelEnd(stats));
    const Callback<> leave = [] { ExitGame(true); };
    AbstractWinScreen* window = nullptr;
    if (stats->IsBonusLevel())
        window = WinLevelBonusScreen::Of(*answer, stats, leave);
    else
        window = WinLevelScreen::Of(*answer, stats, leave, [] { return ShowEventsBeforeClose(); });
    // A window gets `leave` as a callback. If none could open, it is called here, so that the
    // board doesn't stay.
    if (window)
        co_await load.Step(window->AnimPromise);
    else
        leave();
    // The stats are held by this coroutine, and so outlast the board that `leave` has removed.
    AfterLevelChain::CheckAfterLevelStack(*stats);
}

Promise<> LevelRoad::OfferMoreMoves(Keep<GameStats> stats) {
    const ThisLoad load;
    // Waits until a window can open. If the offer of more moves couldn't open, the level would count as given
    // up.
    while (!MayReplaceWindows()) co_await load.Step(Utils::NextFrame());
    // Without an item the moves are booked as the booster for five moves.
    const auto addMoves = [](const Item* item, int moves) {
        Game::PlayField->BoostUse(item ? item : Game::Static->Items->BoostFiveMoves(), moves);
    };
    const auto goOn = [] {
        if (Game::PlayField) Game::PlayField->OnAddMoves(); // null while the game is being reloaded
    };
    const auto givenUp = AbstractWindow::WhenClosed(TryAgainWindow::Of(stats, addMoves, goOn));
    // Waits for either outcome without throwing, so that a rejection isn't taken for a failure and
    // doesn't lead to the menu. Only if the promise is resolved does the level count as lost;
    // otherwise the board stays as it is.
    co_await load.Step(AllSettled({givenUp}));
    if (givenUp.IsResolved()) co_await load.Step(Lose(stats));
}

Promise<> LevelRoad::Lose(Keep<GameStats> stats) {
    const ThisLoad load;
    // Sent before any window or advert, so that the loss is reported even if the player quits
    // during them.
    co_await load.Step(SendLevelEnd(stats));
    if (!stats->IsBonusLevel()) co_await load.Step(ShowEventsBeforeClose());
    // Shows the menu while the loading curtain still covers the screen.
    if (Game::User->Ads) co_await load.Step(Game::User->Ads->OnLevelEnd([] { ExitGame(true); }).EitherWay());
    // The board is still there if no advert step has removed it. The comparison makes sure that
    // only the board of this attempt goes, not that of a level begun meanwhile.
    if (Game::PlayField && Game::PlayField->Stats() == stats) ExitGame(true);
    if (UserOfferOneTimeAbstract* consolation = UserOfferOneTimeAbstract::AfterLostLevel()) {
        co_await load.Step(
            Game::Windows->WhenAllClosed().Then(consolation, [=] { return consolation->Present(); }));
        // The offer takes the place of the lose screen and of the chain, so nothing else would
        // resolve the promise.
        co_return Game::AfterLevelStuffPromise.ResolveOnce();
    }
    const Callback<> goOn{stats, [lost = stats.Get()] { AfterLevelChain::CheckAfterLevelStack(*lost); }};
    // If the screen can't open, the chain starts at once, so that the promise doesn't stay
    // pending.
    if (!LooseLevelScreen::Of(stats, [](Boosters boosts) { RestartLevel(boosts); }, goOn)) goOn();
}

Promise<> LevelRoad::ShowEventsBeforeClose() {
    UserFireHunger* hunger = UserFireHunger::Current();
    // An undecided round whose time is up can't end without a connection, so its window isn't opened here.
    const bool mayEnd = hunger && (hunger->CanPlay() || hunger->IsDecided() || CanAskServer());
    if (mayEnd && hunger->IsInited() && !hunger->IsEnded()) co_await hunger->ShowMainWindow(false, true);
    // Looked up only after the window above has closed, because the race may have changed while it
    // was open. The two windows thus come one after the other.
    auto* race = GlobalRaces::CurrentRace<UserEventMidnightRace>();
    if (race && race->IsLose() && race->NeedShowEnd && !race->NeedReinit)
        co_await race->ShowMainWindowWaitClose();
}
