#include "devtools/wander/RestartComparison.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Locker.h"
#include "core/TextFormatting.h"
#include "devtools/wander/World.h"
#include "engine/core/Random.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Records.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/races/GlobalRaces.h"
#include "events/teams/UserCommunityEvent.h"
#include "events/teams/UserEvents.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "net/operations/EventOperations.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LevelOperations.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PassOperations.h"
#include "net/operations/PaymentOperations.h"
#include "net/operations/TaskOperations.h"
#include "net/operations/TeamOperations.h"
#include "net/records/BaseApiResponse.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "offers/store/AbstractStorePurchases.h"
#include "platform/PlatformMobile.h"
#include "platform/adverts/AdvertisingController.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/PlayerLook.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "profile/rewards/UserMarathonChests.h"
#include "service/Journal.h"
#include "service/MobileServiceProvider.h"
#include "service/SaveChoice.h"
#include "service/local/LocalServiceProvider.h"
#include "standin/InProcessTransport.h"
#include "standin/events/EventCalendar.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/widgets/BonusChestBalloon.h"
#include "ui/windows/menu/account/LoadProfileWindow.h"

namespace {
constexpr std::int64_t LongestAnswer = 61;
constexpr double SecondsToConnect = 7;
constexpr double SecondsToCatchUp = 10;
constexpr std::int64_t SecondsToStart = 60; ///< seconds from a restart until the first screen is recorded
constexpr std::int64_t SecondsForLateWindows = 10;
constexpr std::int64_t SecondsToReopen = 25;
constexpr std::int64_t MostSecondsAway = 600;
constexpr int Excursions = 3;
constexpr int DeepestWindow = 2;
constexpr double SecondsToOpen = 2;
constexpr std::uint64_t TriesToOpen = 4;

constexpr int Restarted = 1, Offline = 2, OtherDevice = 4, Reopened = 8, Always = 15;

constexpr const char* Balloon = "The balloon"; ///< names the gift balloon in a `Look`, whatever the gift is

/// A part of the screen that may look different in the kinds of comparison given by `when`, and the reason.
struct Exception {
    const char* path; ///< part of a Look::Thing's `Path`
    int when;
    const char* reason;
};
constexpr Exception Exceptions[] = {
    {"/FloatingText", Always, "it drifts off"},
    {"/ButtonHint", Always, "it lies at the tapped row, and a list's rows are told apart by nothing else"},
    {"/BoostScroll/", Always, "it turns through all boosters, beginning with any"},
    {"/Front/Loader", Always, "the spinner goes with an answer, such as the store's"},
    {"/CopyUidButton", Offline, "the server may still give the player another number"},
    {"/AdNotify", Restarted | OtherDevice, "adverts get ready in their own time"},
    {"/BankWindow/", Offline, "it waits for prices that the store may not tell"},
    {"/OfferNoAdsWindow/Content/Stage/Btn", Offline, "the same"},
    {"/BankWindow/Content/List/", Restarted | OtherDevice,
     "a pack that an advert pays for comes and goes, and the others move"},
    {"/CollectOfferEnterWindow/Content/Body/StartReward/", Reopened,
     "whoever closes the window has its gift"},
    {"/RacePanels/", Reopened, "a race that begins meanwhile is offered by the next window"},
    {"/RacePanels/", Restarted | OtherDevice,
     "of a race that is over and one that has begun, a start may find the other one first"},
    {"/BonusInfoWindow/Content/Body/Scene/RaceBonus", Reopened,
     "a race that begins meanwhile is shown by the next window"},
    {"/StatsView/", Reopened, "a profile shows the figures of the moment at which it was opened"},
    {"/StatsView/", OtherDevice, "its journal may tell of levels that the server hasn't heard of"},
    {"/CommunityInfoWindow/Content/Content/Loaded/Summary/Object/GridGroup/Score", Reopened,
     "the window about a team shows the points of the moment at which it was opened"},
    {"/FriendsInviteOfferIcon/Button/AlarmPanel", OtherDevice,
     "its journal may tell of friends whom the player has invited"},
    {"/FireHungerWindow/Content/Crowd/", Reopened, "any of the other cooks stand in the crowd"},
    {"/NewBalloon", Reopened, "a card that the player has looked at is no longer new"},
    {"/NewTape", Reopened, "a picture that the player has looked at is no longer new"},
    {"/ItemView", Reopened, "new pictures stand before the others"},
    {"/NewBalloon", OtherDevice, "which cards were looked at travels with the next level"},
    {"/CardsBadge/", OtherDevice, "the same"},
    {"/ProfileButton/GreenNotification", OtherDevice, "so does which avatars and frames were"},
    {"/ProfileButton/RedNotification", OtherDevice, "and that the profile was"},
    {"/RatingsTab/Notification", OtherDevice, "that the rankings were looked at travels with the next level"},
    {"/ChestRewardWindow/", Restarted | OtherDevice, "an advert takes its time, and doubles what is there"},
    {"/ProgressWheelSlider/", Restarted | OtherDevice, "the first start of a day begins to count anew"},
    {"/BtnAds", Offline, "the server names the adverts at each start"},
    {"/TokenTemplate/ButtonChange", Offline, "the same"},
    {"/WheelWindow/Content/Game/SpinButton", Offline, "the same: an advert pays for a spin"},
    {"/TextRewardWindow/ButtonsContainer/", Offline, "the same: an advert doubles the reward"},
    {"/TextRewardWindow/TextCanvas/TextContinue", Offline, "without that advert a tap anywhere goes on"},
    {"/UserProfileWindow/Content/Content/Image/VerticalGroup/Community/Text", Offline,
     "after a change of language the server tells the team's name in the new one"},
    {"/SoftUpdateIcon/", Offline, "the server speaks of an update at each start"},
    {"/BonusChestBalloon/", Always, "it brings what had an advert ready when the balloon came"},
    {Balloon, Offline, "an advert pays for its gift"},
    {Balloon, OtherDevice, "when its gift was taken travels with the next level"},
    {"/NotifyChat/", Offline, "the server tells what the team waits for"},
    {"/NotifyChat/", OtherDevice, "that the invitation to the teams was seen travels with the next level"},
    {"/GreenNotification", Offline, "what was just looked at may not be on the disk yet"},
    {"/BtnUp", Always, "each start begins at the top of the icons"},
    {"/BtnDown", Always, "the same"},
    {"/ChooseSocialWindow/", OtherDevice, "the player signs in on each device"},
    {"/TeamBattleHUDIcon/", Offline, "the server tells of a team's events, also those who are in none"},
    {"/TeamChestIcon/", Offline, "the same"},
    {"/Strip/Ratings/", Offline, "the points of others are as old as the last save"},
    {"/TeamChestWindow/", Offline, "the same"},
    {"/JoinPanel/List/SearchInput/", Restarted | OtherDevice, "a start forgets what was typed there"},
    {"/JoinPanel/List/BtnReset", Restarted | OtherDevice, "there is nothing to delete then"},
};

/// Windows, or parts of them, that may be shown in only one of the two copies of the game. The comparison
/// then ends.
constexpr Exception Interruptions[] = {
    {"/NoConnectionWindow/", Offline, "the running game misses the connection, a new one still waits for it"},
    {"/BtnRefuse", Restarted | OtherDevice, "a pack is offered once after each start"},
    {"/CommunityJoinRewardWindow/", OtherDevice,
     "that the invitation to the teams was seen travels with the next level"},
    {"/CommunityConfirmScreen/Content/EventWarning", Reopened,
     "the question about leaving the team warns of events that were on when it was opened"},
};

bool IsAbout(const Exception& exception, int kind, const Look::Thing& thing) {
    return exception.when & kind && thing.Path.find(exception.path) != thing.Path.npos;
}

bool MayDiffer(const Look::Thing& thing, int kind) {
    return std::ranges::any_of(Exceptions, [&](const Exception& each) { return IsAbout(each, kind, thing); });
}

bool IsOneInterrupted(const Look& one, const Look& other, int kind) {
    return std::ranges::any_of(Interruptions, [&](const Exception& each) {
        const auto isAbout = [&](const Look::Thing& thing) { return IsAbout(each, kind, thing); };
        return std::ranges::any_of(one.Things, isAbout) != std::ranges::any_of(other.Things, isAbout);
    });
}

/// Names of the objects that mark the open tab of a window. If the two copies show different tabs, the
/// comparison ends.
constexpr const char* OpenTabs[] = {"/GraphicOn", "/ActiveContainer"};

std::string OpenTabsOf(const Look& look) {
    std::string open;
    for (const Look::Thing& thing : look.Things)
        if (std::ranges::any_of(OpenTabs, [&](const char* tab) { return thing.Path.ends_with(tab); }))
            open += thing.Path;
    return open;
}

/// `NextControl` chooses no button with one of these words in its name. Most such buttons buy something, or
/// give a prize only once.
constexpr const char* Unpressed[] = {"Buy",   "BtnPlain", "BtnWithReward", "BtnTake",
                                     "Claim", "AutoFind", "Close"};

/// Chooses a control by its path and a random number, so that two copies of the game with the same controls
/// choose the same one.
const Object* NextControl(std::uint64_t luck) {
    std::vector<Object*> controls = Hand::Tappable();
    std::erase_if(controls, [](const Object* each) {
        return std::ranges::any_of(
            Unpressed, [&](const char* part) { return each->Name().find(part) != std::string::npos; });
    });
    const auto rank = [luck](const Object* each) {
        std::uint64_t sum = luck;
        for (const unsigned char letter : Hand::PathOf(each)) sum = (sum ^ letter) * 0x100000001b3;
        return sum ^ sum >> 29;
    };
    const auto found = std::ranges::min_element(controls, {}, rank);
    return found == controls.end() ? nullptr : *found;
}

void Tap(const Object& control, std::uint64_t luck) {
    Random::Seed(luck);
    Hand::TapNow(control);
    Hand::Wait(SecondsToOpen);
}

void WaitUntil(std::int64_t utc) {
    while (Clock::Utc() < utc) Hand::Wait(0.1);
}

Look LookAt(const std::string& where) {
    Look look = Look::Now();
    look.Where = where;
    return look;
}

/// Records the menu's screen, and also the player's items and on/off settings.
Look LookAtMenu(const std::string& where) {
    Look look = LookAt(where);
    // A greater number is the time stamp at which a timed item ends.
    constexpr std::int64_t mostOfAnything = 1'000'000'000;
    for (const auto& [id, item] : Game::Static->Items->All) {
        const std::int64_t count = (*Game::User->Items)[id];
        look.Things.push_back({"Item " + item->ModelId,
                               count < mostOfAnything
                                   ? std::to_string(count)
                                   : TextFormatting::GetNumericTime(GameTime::Until(count), true, true)});
    }
    if (Game::HUD->Content->BonusChestBalloon->IsVisible()) look.Things.push_back({Balloon, "there"});
    for (const auto& [key, isOn] : UserSettings::Switches())
        look.Things.push_back({Format("Switch {}", key), Game::User->Settings->GetFlag(key) ? "on" : "off"});
    return look;
}

/// Returns to the menu. False if a level has begun instead.
bool IsBackInMenu() {
    try {
        Hand::ReachMenu();
    } catch (const HandError&) {
        if (Game::IsInMenu()) throw;
        return false;
    }
    return true;
}

/// Presses random buttons in the menu and in the windows that open, and records the screens. Ends early when
/// `isOver` becomes true.
std::vector<Look> GoAround(std::uint64_t luck, const bool& isOver) {
    std::vector<Look> looks = {LookAtMenu("the menu")};
    for (int excursion = 0; excursion < Excursions; ++excursion) {
        std::string where = "the menu", way;
        for (int deep = 0; deep < DeepestWindow; ++deep) {
            const Object* next = NextControl(++luck);
            if (!next) break;
            where += " > " + next->Name();
            way += Hand::PathOf(next);
            Tap(*next, luck);
            if (isOver || !Game::IsInMenu() || Game::Locker->IsLocked ||
                Game::AdvertisingController->IsAdUnderWay())
                return looks;
            looks.push_back(LookAt(where));
            looks.back().Way = way;
        }
        if (!IsBackInMenu() || isOver) return looks;
        looks.push_back(LookAtMenu("the menu, back from " + where));
    }
    return looks;
}

template <class... Kinds>
bool IsAnyOf(const Operation& operation) {
    return (operation.Is<Kinds>() || ...);
}

/// True for the operations listed here, which begin, pause or end an event or an offer.
bool BringsThings(const Operation& operation) {
    return IsAnyOf<CollectOfferInitOperation, PassStartOperation, LocalEventEndOperation, RaceEndOperation,
                   RaceCooldownOperation, CupEndOperation, LeagueEndOperation, ContestEndOperation,
                   HungerEndOperation, PassEndOperation>(operation);
}

/// True for the operations listed here, by which the player can join a competition or a team. The rivals, or
/// the lines in the team's chat, may differ between the two copies of the game.
bool JoinsOthers(const Operation& operation) {
    return IsAnyOf<RaceStartOperation, CupInitOperation, LeagueInitOperation, ContestStartOperation,
                   CommunityEnterOperation, CommunityInviteAnswerOperation>(operation);
}

struct WayToWindow {
    std::vector<std::string> steps; ///< paths of the buttons that open the window, in this order
    std::string told;
    Ref<AbstractWindow> window; ///< the last window that the buttons have opened
};

/// Presses `depth` buttons, beginning in the menu. The result has no window if one of the buttons opens none.
WayToWindow TryToOpen(std::uint64_t luck, std::uint64_t depth) {
    WayToWindow way;
    for (std::uint64_t deep = 0; deep < depth; ++deep) {
        const Object* next = NextControl(luck + deep);
        if (!next) return {};
        way.steps.push_back(Hand::PathOf(next));
        way.told += (deep ? " > " : "") + next->Name();
        Tap(*next, luck);
        AbstractWindow* opened = Hand::ReadyWindow();
        if (!opened || opened == way.window) return {};
        way.window = opened;
    }
    return way;
}

/// True if this device has a change of the player's name, picture or on/off settings that the server doesn't
/// know yet.
bool HasUnheardLook() {
    Journal journal;
    journal.Read();
    return std::ranges::any_of(journal.Oldest(journal.Count()),
                               [](const RawJson& record) { return !PlayerLook::ChangedBy(record).empty(); });
}

/// The time at which the game was started, moved by each later jump of the clock.
std::int64_t StartOfClock() {
    return Clock::Utc() - static_cast<std::int64_t>(Clock::UnscaledTime());
}

/// A way to end the game before it is started again for the comparison. The last rows of `Starts` are left
/// out if the platform or the server doesn't allow them.
struct Start {
    const char* name;
    int kind;
    void (*end)(Walk& walk, World& world);
};
constexpr Start Starts[] = {
    {"after a restart", Restarted, [](Walk& walk, World&) { walk.Quit(); }},
    {"after a sudden end", Restarted, [](Walk& walk, World&) { walk.Kill(); }},
    {"after a sudden end without a connection", Restarted | Offline, [](Walk& walk, World&) { walk.Kill(); }},
    {"on the player's other device", OtherDevice, [](Walk& walk, World& world) {
         walk.Quit();
         world.ChangeDevice(false);
     }}};

/// What the player does before `CompareStarts` restarts the game; null for nothing. The comparison then shows
/// whether the game has saved the change.
constexpr std::string (World::* Deeds[])() = {nullptr, &World::JoinEvent, &World::TurnSwitch};

/// `AtRest` makes at most so many comparisons in one call.
constexpr int Kinds = 2 * static_cast<int>(std::size(Starts) * std::size(Deeds));
} // namespace

RestartComparison::RestartComparison(Walk& walk, World& world, int tapsBetween)
    : _walk(walk)
    , _world(world)
    , _tapsBetween(tapsBetween)
    , _tapsAtLast(-tapsBetween * 3 / 5) { // so that the first comparison comes after fewer taps
    walk.Launched.Add(this, [this] {
        _clockAtLoad = StartOfClock();
        EventController::AddListener(this, &RestartComparison::OnReload);
    });
}

void RestartComparison::OnReload(const GameEvents::DeleteDataOnGameReload&) {
    _clockAtLoad = StartOfClock();
}

/// True if the clock has jumped far since the last load, or differs from the server's. The game may then look
/// different after a restart.
bool RestartComparison::IsReloadDue() const {
    return std::abs(StartOfClock() - _clockAtLoad) > MostSecondsAway || StandInServer::DeviceIsAhead != 0;
}

void RestartComparison::AtRest() {
    if (Files::IsPretendedToTakeNothing()) return; // a restart would lose what couldn't be saved
    if (!_walk.device.Server().Accounts.Find(Game::User->Uid())) return; // the server doesn't know the player
    if (!SaveChoice::IsSettled()) return;
    const int due = (_walk.diary.Taps() - _tapsAtLast) / _tapsBetween;
    _tapsAtLast += due * _tapsBetween;
    for (int turn = 0; turn < std::min(due, Kinds); ++turn) {
        const std::string difference =
            Difference(_walk.diary.Fingerprint() + static_cast<std::uint64_t>(turn));
        if (!difference.empty()) return _walk.Fail(difference);
    }
}

std::string RestartComparison::Difference(std::uint64_t luck) {
    const std::string told = _walk.device.InCopy([&]() -> std::string {
        _walk.dice = Dice(luck);
        const bool comparesStarts = luck % 2;
        // A start may bring adverts, which `CompareStarts` could report as a difference. So a game without
        // adverts is restarted first.
        const bool lacksAdverts = comparesStarts && !RewardedAdvert::IsOffered(UserAdType::AD_LIVES_REFILL);
        if ((IsReloadDue() || lacksAdverts) && !StartAnew()) return Format("{} ", _looksAlike);
        const std::string difference = comparesStarts ? CompareStarts(luck) : CompareWindows(luck);
        return Format("{} {}", _looksAlike, difference);
    });
    const std::size_t end = told.find(' ');
    _looksAlike = std::stoi(told.substr(0, end));
    return told.substr(end + 1);
}

bool RestartComparison::StartAnew() {
    // At level 1, a start leads into a level and not into the menu.
    if (Game::User->Level() == 1) return false;
    _world.Calm();
    const std::string uid = Game::User->Uid();
    _walk.Quit();
    _walk.Launch();
    // Gives up if the game asks a question first, or goes on with another account.
    if (!Enter(false) || Game::User->Uid() != uid) return false;
    Hand::ReachMenu();
    // The server has sent the dates of team events, which the game doesn't save by itself.
    MobileServiceProvider::Current()->Local->Commit();
    return SaveChoice::IsSettled();
}

/// True if the event is over, and the running game still has it, but a restarted game wouldn't.
template <class Runs>
bool IsForgotten(const UserEventScheduled* event, const Runs& runs) {
    return event && !event->IsAvailable() &&
           std::ranges::none_of(runs, [&](const auto& run) { return run.Id == event->ScheduleId; });
}

/// True if the running game shows a team event that hasn't begun, because the clock was set back during the
/// event. The server doesn't list the event then, so a restarted game may lack it.
static bool HasTeamEventOfFuture() {
    return std::ranges::any_of(Game::User->Events->All, [](const auto& entry) {
        const auto& [type, event] = entry;
        const auto run = EventCalendar::Running(type, StandInServer::Now());
        return event->IsAvailable() && (!run || run->Id != event->EventId);
    });
}

/// True if the next start may change the game by itself, such as by a daily present.
bool RestartComparison::IsAnythingDue() {
    const bool knowsTime = std::abs(GameTime::Now() - StandInServer::Now()) < 5;
    return !knowsTime || Game::IsSskError() || Game::AfterLevelStuffPromise.IsPending() ||
           Game::User->MarathonChests->HaveTodayReward() || HasTeamEventOfFuture() ||
           IsForgotten(GlobalRaces::CurrentRace(), Game::ServiceProvider->Data()->GetRaces().Schedule) ||
           IsForgotten(Game::Global->Cups->Current(), Game::ServiceProvider->Data()->GetCups().Schedule);
}

/// Returns what the server has saved of the player under this key.
Json RestartComparison::KnownToServer(const char* key) const {
    const StandInAccount* account = _walk.device.Server().Accounts.Find(Game::User->Uid());
    return account ? Json::Parse(WriteJson(account->Saved))[key] : Json();
}

/// Returns a time stamp that changes when the server begins an offer. The server may do that at any start of
/// the game.
std::int64_t RestartComparison::LastOffer() const {
    return KnownToServer("offers")["last_tm"].Integer();
}

/// True if the device may lack an offer that the server has begun, or may still have one that has ended.
bool RestartComparison::IsOfferLost() const {
    const Json offers = KnownToServer("offers");
    const UserOffer* noAds = Game::User->Offers->GetByType(UserOfferNoAds::TYPE);
    if (offers["noads"].Flag() && noAds && noAds->IsAvailable()) return true;
    return std::ranges::any_of(offers["runs"].Members(), [](const auto& run) {
        return run.second["told_tm"].Integer() != 0 && run.second["end"].Integer() > StandInServer::Now();
    });
}

/// True if the running game still shows a league that has ended on the player's other device. A league that
/// ends without a prize makes the other device upload nothing.
bool RestartComparison::HasLeagueEndedElsewhere() const {
    const GlobalLeague* league = GlobalLeagues::Joined();
    const Json room = KnownToServer("rooms")["last"]["royal"];
    return league && league->Room.RoomId == room["id"].Integer() && room["left"].Flag() &&
           room["prize"].Elements().empty();
}

/// True if the running game has ended a team event, and the clocks were then set back to before the event's
/// end. The server then lets the player's other device go on with the event.
bool RestartComparison::HasTeamEventEndedOnlyHere() const {
    return std::ranges::any_of(Game::User->Events->All, [this](const auto& entry) {
        const UserCommunityEvent& event = *entry.second;
        return event.EndFlag() && _world.HasJumpedBackOver(event.EndTime);
    });
}

/// Waits until the game has been entered. False if, for example, the player must first choose a saved game.
bool RestartComparison::Enter(bool isSameDevice) const {
    try {
        _walk.device.WaitUntilEntered();
    } catch (const HandError&) {
        const bool isAsked = LoadProfileWindow::Window || (!isSameDevice && Hand::ReadyWindow());
        if (!isAsked) throw;
        return false;
    }
    return true;
}

std::string RestartComparison::CompareStarts(std::uint64_t luck) {
    const bool keepsGames = _walk.device.Connection().Unknown.empty();
    // The third start, without a connection, isn't possible in a web page. The fourth one, on another device,
    // needs a server that stores saved games.
    const int possible = _walk.device.IsInPage ? 2 : keepsGames ? 4 : 3;
    const Start& start = Starts[luck / 2 % possible];
    std::string deed;
    if (const auto act = Deeds[luck / 2 / std::size(Starts) % std::size(Deeds)]) {
        CatchUp();
        deed = (_world.*act)();
    }
    if (!(start.kind & Offline)) {
        CatchUp();
        if (keepsGames && IsOfferLost()) {
            if (!StartAnew()) return "";
            CatchUp();
            if (IsOfferLost()) return "";
        }
    }
    if (IsAnythingDue()) return "";
    // If the store hasn't answered yet, perhaps only the restarted game will be able to open the shop.
    if (!_walk.device.IsInPage && !Game::Mobile->Purchases->IsInitedAndRefreshed()) return "";
    const std::int64_t end = Clock::Utc() + SecondsToStart;
    _walk.device.SetOnline(!(start.kind & Offline));
    const std::string uid = Game::User->Uid(), language = GameLocalization::Locale;
    const std::int64_t lastOffer = LastOffer();
    const auto groups = [] { return std::pair(Game::Static->Group, Game::Static->LoadedGroup()); };
    const auto groupsBefore = groups();
    const auto live = [&](bool isStartedAnew) {
        // Ends the recording when something happens that may differ in the other copy of the game, such as a
        // reward.
        bool brings = false;
        OperationWatch::Answered.Add(this, [&](const Operation& operation, const BaseResponse& response) {
            const auto* answer = dynamic_cast<const BaseApiResponse*>(&response);
            brings |= BringsThings(operation) || JoinsOthers(operation) ||
                      (answer && !answer->GetDrop().empty()) || !response.ChangeItems.Empty() ||
                      (start.kind == OtherDevice && operation.Is<LevelEndOperation>());
        });
        if (isStartedAnew) {
            start.end(_walk, _world);
            if (start.kind == OtherDevice && HasUnheardLook()) return Looks();
            Preferences::SetText("locale", language);
            _walk.Launch();
            if (!Enter(start.kind & Restarted)) return Looks();
            // The other device may have another account.
            if (start.kind == OtherDevice && Game::User->Uid() != uid) return Looks();
        }
        Streams::EveryFrame(this, [&] { brings |= Hand::IsLed(); });
        Hand::ReachMenu();
        Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN);
        WaitUntil(end - SecondsForLateWindows);
        Game::GetServerUserInfo(); // the server tells whether an event has begun
        Hand::ReachMenu();         // closes windows that have opened late
        WaitUntil(end);
        if (brings || IsAnythingDue() || LastOffer() != lastOffer) return Looks();
        // If the player's group has changed, a restarted game loads other tables, and can't be compared.
        if (groups() != groupsBefore) return Looks();
        if (start.kind == OtherDevice && (HasLeagueEndedElsewhere() || HasTeamEventEndedOnlyHere()))
            return Looks();
        return GoAround(luck, brings);
    };
    const std::string difference =
        Compare([&] { return live(false); }, [&] { return live(true); }, start.kind);
    return difference.empty() ? ""
                              : Format("The game differs {}{}: {}", start.name,
                                       deed.empty() ? deed : " that follows " + deed, difference);
}

std::string RestartComparison::CompareWindows(std::uint64_t luck) {
    CatchUp();
    if (IsAnythingDue()) return "";
    WayToWindow way;
    for (std::uint64_t turn = 0; turn < TriesToOpen && !way.window; ++turn) {
        if (!IsBackInMenu()) return "";
        way = TryToOpen(luck + turn * DeepestWindow, 1 + luck / 2 % DeepestWindow);
    }
    const Ref<AbstractWindow> window = way.window;
    if (!window) return "";
    const std::string kind = window->ClassName();
    const std::string event = _world.LetSomethingHappen();
    Hand::Wait(SecondsToOpen);
    if (!window || Hand::ReadyWindow() != window) return "";

    const std::int64_t end = Clock::Utc() + SecondsToReopen;
    bool joins = false;
    const auto look = [&](bool isOpenedAnew) -> Looks {
        if (isOpenedAnew) {
            OperationWatch::Asked.Add(this, [&](const Operation& operation) {
                joins |= operation.Is<CommunityEventStartOperation>();
            });
            if (!IsBackInMenu()) return {};
            for (const std::string& step : way.steps) {
                const std::vector<Object*> controls = Hand::Tappable();
                const auto next =
                    std::ranges::find_if(controls, [&](Object* each) { return Hand::PathOf(each) == step; });
                if (next == controls.end()) return {};
                Tap(**next, luck);
            }
            const AbstractWindow* same = Hand::ReadyWindow();
            // Without a window of this kind, there is nothing to compare.
            if (!same || same->ClassName() != kind) return {};
            // The buttons have just joined a team event. The other copy of the game doesn't take part in it.
            if (joins) return {};
        }
        WaitUntil(end);
        Look look = LookAt(way.told);
        // Only the top window is compared.
        const AbstractWindow* top = Hand::ReadyWindow();
        const std::string own = top ? Hand::PathOf(top->Owner()) : "";
        std::erase_if(look.Things,
                      [&](const Look::Thing& thing) { return !top || !thing.Path.starts_with(own); });
        return {look};
    };
    const std::string difference = Compare([&] { return look(false); }, [&] { return look(true); }, Reopened);
    return difference.empty() ? "" : Format("A window has missed that {}: {}", event, difference);
}

std::string RestartComparison::Compare(const std::function<Looks()>& one, const std::function<Looks()>& other,
                                       int kind) {
    const auto live = [&](const std::function<Looks()>& life) {
        Looks looks = ReadJson<Looks>(_walk.device.InCopy([&] {
            const std::string seen = WriteJson(life());
            _walk.ThrowIfFailed(); // reports faults that were found in this copied process
            return seen;
        }));
        for (Look& look : looks)
            std::erase_if(look.Things, [kind](const Look::Thing& thing) { return MayDiffer(thing, kind); });
        return looks;
    };
    const Looks before = live(one), after = live(other);
    for (std::size_t i = 0; i < std::min(before.size(), after.size()); ++i) {
        // The two copies may have pressed different buttons. From then on, their screens can't be compared.
        if (before[i].Way != after[i].Way || OpenTabsOf(before[i]) != OpenTabsOf(after[i])) break;
        if (IsOneInterrupted(before[i], after[i], kind)) break;
        // Positions aren't compared without a connection, because some icons are missing then.
        const std::string difference = before[i].Difference(after[i], !(kind & Offline));
        if (!difference.empty()) return before[i].Where + difference;
        ++_looksAlike;
    }
    return "";
}

/// Ends mishaps such as a lost connection, and gives the game time to receive the player's present data.
void RestartComparison::CatchUp() {
    _world.Calm();
    Hand::Wait(SecondsToConnect);
    _walk.device.Pass(LongestAnswer); // the server repeats a lost offer only after a minute
    Game::GetServerUserInfo();
    Hand::Wait(SecondsToCatchUp);
}
