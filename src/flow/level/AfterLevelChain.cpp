/*
 * Turns the result of a level into a row of steps in the menu, each of which waits for the one
 * before. Both CheckAfterLevelStack() overloads fill an Outcome, and Begin() starts Run() with it.
 * After a win the drops are started first and kept in members, so that they fly at the same time
 * and Run() can wait for them later. Run() passes its waits through Step(), which ends the chain
 * when the game reloads or another level has begun.
 */
#include "flow/level/AfterLevelChain.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "core/ChipType.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/UserFireHunger.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferCollect.h"
#include "offers/kinds/UserOfferMoneyBox.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "profile/locations/UserLocations.h"
#include "profile/rewards/UserBonusChestData.h"
#include "social/MobileSocialConnector.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/RateUsController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/hud/profile/UserProfileButton.h"
#include "ui/windows/menu/profile/ChangeProfileWindow.h"
#include "ui/windows/menu/profile/UserProfileWindow.h"

void AfterLevelChain::CheckAfterLevelStack(const GameStats& stats) {
    if (!Game::IsLoaded) return;
    MobileSocialConnector::CheckAdvertProfile();
    Begin({.isWin = stats.Result == GameResult::WIN,
           .levelDifficultyMultiplier = stats.LevelData->GameDifficultyFactors().X,
           .isBonusLevel = stats.IsBonusLevel(),
           .collectedChips = stats.GetLastCollectedChips(),
           .levelId = stats.LevelId()});
}

void AfterLevelChain::CheckAfterLevelStack(const LevelEndOperation::Request& request, bool hasCostLife) {
    if (!Game::IsLoaded) return;
    // Any result but a win counts as cut off here, and Run() then tells the player of the loss.
    Outcome outcome{.isWin = request.Result == static_cast<int>(GameResult::WIN),
                    .levelDifficultyMultiplier = request.X,
                    .isBonusLevel = request.IsBonus,
                    .levelId = request.Level,
                    .wasCutOff = request.Result != static_cast<int>(GameResult::WIN),
                    .hasCostLife = hasCostLife};
    // The request holds only a count for each offer. The kind of chip can stay undefined, because
    // StartPointDrops() reads nothing but the count.
    for (const auto& [offerId, count] : request.CollectedForOffer)
        outcome.collectedChips[offerId] = {ChipType::UNDEFINED, count};
    Begin(std::move(outcome));
}

void AfterLevelChain::Begin(Outcome outcome) {
    const auto chain = Make<AfterLevelChain>(std::move(outcome));
    // Catch() stands before Then(), so the promise is resolved after a failure too. The last
    // callback holds the promise of this attempt, so an old chain can't resolve the one that a new
    // level has put in its place.
    chain->Run()
        .Catch([](const Failure& failure) {
            // The bare Rejection that Step() throws when another level has begun is no error, and
            // isn't logged.
            if (failure) LogWarning("What follows the level was cut short: " + failure.Text());
        })
        .Then(chain, [end = Game::AfterLevelStuffPromise] { end.ResolveOnce(); });
}

Promise<> AfterLevelChain::Run() {
    // Started but not awaited: the drops fly while the next steps run, and WaitFor() picks them up
    // below.
    if (_outcome.isWin) StartDrops();
    if (_outcome.wasCutOff) co_await Step(TellOfCutOff());

    if (auto* noAds = Game::User->Offers->GetByType<UserOfferNoAds>())
        co_await Step(noAds->ShowOfferWindowIfNeed());
    co_await Step(Game::User->Locations->TryEndLocation(false));
    // First waits until these drops have landed. After that, their icons can open windows.
    const Drop* const drops[] = {&_collectOffer, &_moneyBox, &_royalCup, &_teamChest, &_teamBattle, &_race};
    // As the drops fly at the same time, waiting for them one by one takes about as long as the
    // slowest, not the sum of all.
    for (const Drop* drop : drops) co_await Step(WaitFor(*drop));
    for (const Drop* drop : drops) co_await Step(AfterDrop(*drop));

    if (Game::TutorController) {
        co_await Step(Game::TutorController->OnLevelEnd(_outcome.isWin));
        co_await Step(Game::TutorController->OnInMenu());
    }
    co_await Step(Game::HUD->WhenMainScreenOpened());
    co_await Step(Game::User->Items->WhenAllLanded()); // a window would cover the rewards that still fly
    co_await Step(CheckUserProfile());
    Game::User->BonusChest->TryShowBalloonView();
    // The pass and the events below are looked up only when their turn comes, because the steps
    // before can last long enough for an event to end.
    if (UserPassCafe* pass = GlobalPasses::CurrentCafe()) co_await Step(pass->OnLevelEnd());
    if (UserRaceBase* race = GlobalRaces::CurrentRace()) co_await Step(race->OnLevelEnd());
    co_await Step(Game::WindowsQueueController->Check());
    if (Game::RateUsController) Game::RateUsController->OnLevelEnd(_outcome.isWin, _outcome.levelId);
    if (UserFireHunger* hunger = UserFireHunger::Current(); hunger && hunger->NeedWindowShow())
        co_await Step(hunger->ShowWindowOnIconClick());
    if (UserTempleBase* dig = Game::Global->Temples->Current(); dig && dig->NeedWindowShowAfterLevel())
        co_await Step(dig->ShowWindowOnIconClick());
}

Promise<> AfterLevelChain::Step(Promise<> step) const {
    co_await _load.Step(step);
    // Comes after the step, so that it also covers windows which the step itself has opened.
    co_await _load.Step(WindowsController::WhenAtRest());
    // LevelRoad puts a new promise into Game::AfterLevelStuffPromise for each new level, so a
    // difference means that this chain is out of date.
    if (Game::AfterLevelStuffPromise != _attempt) throw Rejection();
}

/// Tells the player that the interrupted level is lost. Resolved when that text is gone.
Promise<> AfterLevelChain::TellOfCutOff() const {
    const LeagueState league = LeagueState::Now();
    std::string text = league.IsInLeague ? Utils::Localize("round_cut_off", std::to_string(league.NextRound))
                                         : Utils::Localize("level_cut_off", std::to_string(_outcome.levelId));
    if (_outcome.hasCostLife) text += "\n" + Game::Localize("life_gone");
    const FloatingText* word = FloatingText::SpawnFloatingText({}, text);
    // If no text could be shown, the wait is 0 and the chain goes on.
    return Utils::Wait(word ? word->TWEEN_DURATION : 0);
}

void AfterLevelChain::StartDrops() {
    // A bonus level brings no points, but the coins for the money box below fly after it too. A
    // difficulty of 3 with a reward multiplier of 2 makes 6 points.
    if (!_outcome.isBonusLevel)
        StartPointDrops(_outcome.levelDifficultyMultiplier * Game::Static->Items->RewardMultiplier());
    if (UserOfferMoneyBox* box = UserOfferMoneyBox::GetOfferByItem(Game::Static->Items->Money1()))
        _moneyBox = {box, Utils::Wait(1).Then(box, [box] { return box->ShowDrop(); })};
}

void AfterLevelChain::StartPointDrops(int points) {
    for (const auto& [offerId, chips] : _outcome.collectedChips) {
        // The offer may be gone by now, or be of another kind. The cast then gives null, and its
        // chips are passed over.
        auto* offer = dynamic_cast<UserOfferCollectBase*>(Game::User->Offers->GetById(offerId));
        // With 6 points and 4 chips collected, 24 fly to the offer.
        if (offer && offer->CanShowDrop(points * chips.second))
            _collectOffer = {offer, offer->ShowDrop(points * chips.second)};
    }
    // Held by a Keep, which the callback copies, so that the cup still exists when its drop starts
    // half a second later.
    if (const Keep cup = dynamic_cast<UserRoyalCup*>(Game::Global->Cups->HasActiveCup());
        cup && cup->IsActive())
        _royalCup = {cup.Get(), Utils::Wait(0.5f).Then(cup, [cup, points] { return cup->ShowDrop(points); })};
    // Returns an empty Drop if there is nothing to show. WaitFor() and AfterDrop() both pass over
    // such a one.
    const auto dropOfTeam = [points](UserCommunityEvent* event) -> Drop {
        if (!event || !event->IsNeedShowDrop()) return {};
        return {event, Utils::Wait(1).Then(event, [event, points] { return event->ShowDrop(points); })};
    };
    _teamBattle = dropOfTeam(UserEvents::CommunityEventTeamBattle());
    _teamChest = dropOfTeam(UserEvents::CommunityEventTeamChest());
    if (const Keep race = GlobalRaces::CurrentRace(); race && race->NeedShowDrop())
        _race = {race.Get(), Utils::Wait(1.1f).Then(race, [race] { return race->ShowDrop(); })};
    // This drop isn't kept in a member, so Run() doesn't wait for it to land. The delay is tied to
    // the event, and lapses with it.
    if (UserTempleBase* dig = Game::Global->Temples->Current(); dig && dig->NeedShowDrop())
        DelayedCall::Tied(dig, 1.1f, [dig, points] { dig->ShowDrop(points); });
}

Promise<> AfterLevelChain::WaitFor(Drop drop) {
    // Returns before the lock is taken, so that an empty drop doesn't block the player.
    if (!drop.landed || !drop.receiver) co_return;
    // Held until this coroutine ends, that is, as long as the drop flies.
    const LockHold lock = Locker::Hold(CHECK_AFTER_LEVEL_LOCK);
    // Goes on after a failed drop as well, so that one failure doesn't cost the player the
    // remaining steps.
    co_await drop.landed.EitherWay();
}

Promise<> AfterLevelChain::AfterDrop(const Drop& drop) {
    // An offer that is gone or has no icon in the menu leads to a resolved promise, and the chain
    // moves on.
    OfferIconBase* icon = drop.receiver ? OffersController::GetOfferIcon(drop.receiver) : nullptr;
    return icon ? icon->AfterDrop() : Promise<>::Resolved();
}

Promise<> AfterLevelChain::CheckUserProfile() {
    UserSettings& settings = *Game::User->Settings;
    // Without unseen items the flag stays off, so that a later level can still bring up the
    // profile.
    if (settings.IsWasProfileTutor || UserProfileButton::UnseenItemsCount() == 0) co_return;
    // Set before the profile opens, so that it isn't brought up a second time if this step is
    // interrupted.
    settings.IsWasProfileTutor = true;
    const Promise<> closed = UserProfileButton::ShowProfile(false);
    // The profile closes together with the window above it, so that one tap closes both.
    if (const auto* news = Game::Windows->GetOpenWindow<ChangeProfileWindow>())
        news->ClosePromise.Then(Game::Windows, [] {
            // Looked up again at this moment, because the profile may have been closed already.
            if (auto* profile = Game::Windows->GetOpenWindow<UserProfileWindow>()) profile->Close();
        });
    co_await closed;
}
