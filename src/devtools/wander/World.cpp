#include "devtools/wander/World.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Locker.h"
#include "devtools/hand/Competitor.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Unicode.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/device/SimulatedAdverts.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/dig/GlobalTemples.h"
#include "events/hunger/UserFireHunger.h"
#include "events/passes/GlobalPasses.h"
#include "events/races/GlobalRaces.h"
#include "events/ratings/GlobalContests.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "net/operations/BankOperations.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PaymentOperations.h"
#include "net/operations/UserOperations.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/kinds/UserOfferPack.h"
#include "offers/payments/BankPayments.h"
#include "platform/adverts/AbstractMobileAdvertising.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "service/AccountDeletion.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "social/MobileSocialConnector.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "social/teams/GlobalCommunity.h"
#include "standin/InProcessTransport.h"
#include "standin/InventedPlayers.h"
#include "standin/OfferPlans.h"
#include "standin/teams/TeamChanges.h"

#include <cerrno>
#include <cstring>
#include <set>

namespace {
constexpr int LongestTimeOut = ExcusedRefusals::LongestTimeOut;
constexpr int StepsPerTeamDeed = 120;
constexpr double MostSecondsToJoin = 5;

constexpr std::pair<Mischief, const char*> Mischiefs[] = {
    {Mischief::Late, "late"},          {Mischief::Silent, "never given"}, {Mischief::Refusing, "a refusal"},
    {Mischief::Failing, "a failure"},  {Mischief::Garbling, "garbled"},   {Mischief::LosingAnswer, "lost"},
    {Mischief::Overtaken, "overtaken"}};

/// Part of the error that the game logs if it can't remove the saved attempt at a level.
constexpr const char* Unwritten = "Can't remove";

/// Mishaps that last for some time, and affect either all requests or those to one service.
constexpr std::pair<Mischief, const char*> Troubles[] = {{Mischief::Late, "the connection is slow"},
                                                         {Mischief::Silent, "the network leads nowhere"},
                                                         {Mischief::Failing, "the server is down"}};

constexpr std::pair<SimulatedAnswer::Ending, const char*> Endings[] = {
    {SimulatedAnswer::Ending::Success, "succeeds"},
    {SimulatedAnswer::Ending::Failure, "fails"},
    {SimulatedAnswer::Ending::Cancel, "is cancelled"},
    {SimulatedAnswer::Ending::Never, "never ends"},
    {SimulatedAnswer::Ending::Mistaken, "fails, and is done all the same"}};

/// Errors that the game may log when a simulated service has failed, by the name of the service's request.
constexpr std::pair<std::string_view, const char*> Complaints[] = {
    {"store start", "FetchAdditionalProducts fail"},
    {"tracking consent", "No token"},
    {"review prepare", "Cant load requestInfo"},
    {"review", "Cant load requestInfo"}};

/// Parts that a real server may add to its answers, each with the name of the request.
constexpr std::pair<const char*, const char*> RareWords[] = {
    {R"({"reset_moves":1})", "info_server"},
    {R"({"need_grp":1})", "info_server"},
    {R"({"need_grp":2})", "info_server"},
    {R"({"message":"The kitchen closes at midnight"})", "info_server"},
    {R"({"admin":{"level_result":true}})", "info_server"},
    {R"({"admin":{"level_result":false}})", "info_server"},
    {R"({"user":{"bank":{},"advert_data":{},"user_state":{"dif":1}}})", "info_server"},
    {R"({"fb_delete":1})", "server"}};

constexpr std::int64_t Absences[] = {20,
                                     Hand::Minutes(7),
                                     Hand::Minutes(40),
                                     Hand::Hours(2),
                                     Hand::Hours(5),
                                     Hand::Hours(20),
                                     Hand::Days(1),
                                     Hand::Days(3),
                                     Hand::Days(16)};

bool IsPlayerThere() {
    return Game::IsLoaded && Game::ServiceProvider->IsValid();
}

/// The actions of requests that may fail alone, as if a separate service behind the server had failed.
const std::vector<std::string>& Services() {
    static const std::vector<std::string> services = [] {
        std::set<std::string> actions; // sorted, so that the order is the same in every build
        for (const OperationKind* kind : OperationKind::All())
            if (*kind->Action && !LocalServiceProvider::Knows(*kind)) actions.insert(kind->Action);
        return std::vector(actions.begin(), actions.end());
    }();
    return services;
}

bool IsOfPurchase(const Operation& operation) {
    return operation.Is<CheckPaymentOperation>() || operation.Is<PaymentOperation>() ||
           operation.Is<GetMetaPaymentOperation>() || operation.Is<DeleteMetaPaymentOperation>() ||
           operation.Is<BankItemBuyOperation>();
}
} // namespace

World::World(Walk& walk, const RunSettings& temper)
    : _walk(walk)
    , _dice(walk.dice)
    , _temper(temper) {
    walk.Launched.Add(this, &World::OnLaunched);
    OperationWatch::Asked.Add(this, &World::OnAsked);
    // In a web page, the game can't start for another player while the disk refuses saved games. Then a
    // screen that stays still is no fault.
    LogLines().Add(this, [this](const LogLine& line) {
        if (_diskIsFullUntil && line.text.find("player's game can't be stored") != line.text.npos)
            _walk.ExcuseWait(0);
    });
}

World::~World() {
    Files::PretendFreeSpace({});
    Files::PretendRefusal({});
}

void World::Step() {
    _oldNews->Step();
    // In a web page, the game can't load without the server.
    const bool needsServer = _temper.isInPage && !Game::IsLoaded;
    if (!_isOnline && _dice.OneIn(needsServer ? 4 : 40)) SetOnline(true);
    if (_patienceEnds && _walk.Seconds() > *_patienceEnds) return _walk.KillAfter(0);
    if (_walk.Seconds() > _troubleEnds) _walk.device.Connection().FromNowOn(Mischief::None);
    if (_diskIsFullUntil && _walk.Seconds() > *_diskIsFullUntil) MakeRoom();
    if (std::exchange(_isCovered, false)) Leave();
    if (_walk.IsSuspect || _isCalm) return;
    if (_dice.OneIn(_temper.stepsPerMishap))
        OneOf({{120, &World::SpoilAnswer},
               {20, &World::SwitchConnection},
               {8, &World::BreakPushLink},
               {4, &World::BeginTrouble},
               {4, &World::FillDisk},
               {2, &World::ProtectFolder},
               {8, &World::SetClockWrong},
               {6, &World::TurnScreen},
               {2, &World::PlayElsewhere},
               {1, &World::AskForUpdate},
               {8, &World::SpeakUp}});
    // While the input is locked, time jumps more often, to test that the lock ends all the same.
    const bool isLocked = Game::Locker && Game::Locker->IsLocked;
    if (_dice.OneIn(_temper.stepsPerAbsence / (isLocked ? 8 : 1)))
        OneOf({{2, &World::Jump}, {3, &World::Leave}, {1, &World::Linger}});
    if (_dice.OneIn(_temper.stepsPerGift) && IsPlayerThere())
        OneOf({{1, &World::GiveCoins},
               {1, &World::PushCoins},
               {3, &World::GiveItems},
               {2, &World::BeginOffer},
               {3, &World::NearFinish}});
    if (_dice.OneIn(StepsPerTeamDeed) && IsPlayerThere()) MeetTeammates();
    if (_dice.OneIn(_temper.stepsPerRestart))
        OneOf({{10, &World::QuitAndStart},
               {25, &World::KillSoon},
               {2, &World::StartInMaintenance},
               {3, &World::Reinstall},
               {10, &World::SwitchDevice},
               {4, &World::SignIn},
               {1, &World::DeleteAccount}});
}

void World::OneOf(std::initializer_list<Happening> happenings) {
    (this->*_dice.Weighted(happenings)->happen)();
}

void World::Calm() {
    _isCalm = true;
    _maintenanceEnds = 0;
    if (_diskIsFullUntil) MakeRoom();
    if (_walk.device.IsRunning()) _walk.device.Connection().Behave();
    _walk.device.SetClockAhead(0);
    SetOnline(true);
}

std::string World::LetSomethingHappen() {
    switch (_dice.Below(6)) {
    case 0:
        GiveCoins();
        return "coins were given";
    case 1:
        GiveItems();
        return "items were given";
    case 2:
        BeginOffer();
        return "an offer has begun";
    case 3:
        MeetTeammates();
        return "a team mate has acted";
    case 4:
        _walk.device.LeaveFor(_dice.OneOf(std::span(Absences, 2)));
        return "the player was away";
    default:
        const std::int64_t seconds = _dice.OneOf(std::span(Absences, 3));
        _walk.device.Pass(seconds);
        return Format("{} s have passed", seconds);
    }
}

std::string World::JoinEvent() {
    std::vector<UserEvent*> events = {GlobalRaces::CurrentRace(),
                                      Game::Global->Cups->Current(),
                                      GlobalContests::Weekly(),
                                      UserFireHunger::Current(),
                                      Game::Global->Temples->Current(),
                                      GlobalPasses::CurrentCafe(),
                                      UserEvents::CommunityEventTeamChest(),
                                      UserEvents::CommunityEventTeamBattle()};
    std::erase_if(events, [](const UserEvent* event) {
        return !event || !event->AwaitsPlay() || !event->IsAvailable() || !event->HaveLevel();
    });
    if (events.empty()) return "";
    UserEvent* event = _dice.OneOf(events);
    const std::string type = event->Type();
    const Promise<> joined = event->StartEvent();
    const double end = Clock::UnscaledTime() + MostSecondsToJoin;
    while (joined.IsPending() && Clock::UnscaledTime() < end) Hand::Wait(0.1);
    Hand::Wait(0.1);
    return joined.IsResolved() ? Format("joining {}", type) : "";
}

std::string World::TurnSwitch() {
    const Json::Map& switches = UserSettings::Switches();
    const std::string key = switches.At(_dice.Below(switches.Count())).first;
    const bool isOn = !Game::User->Settings->GetFlag(key);
    Game::User->Settings->Set(key, isOn ? 1 : 0);
    return Format("turning {} {}", key, isOn ? "on" : "off");
}

/// Prepares the simulated services for a new start of the game, and sometimes plans mishaps for it.
void World::OnLaunched() {
    _walk.device.Server().AsksForConsent = _temper.isAskedForConsent;
    _walk.device.Server().NewEventVersion = _versionOfEvents;
    InProcessTransport& connection = _walk.device.Connection();
    if (_temper.server == RunSettings::Server::Unheeding) connection.Unknown = {"online", "profile"};
    connection.IsPlainSpoken = _temper.server == RunSettings::Server::PlainSpoken;
    if (auto* attribution = dynamic_cast<SimulatedAttribution*>(OutsideServices::All().attribution.Get()))
        attribution->advertisingId = _isOnTablet ? "tablet" : "phone";
    _patienceEnds.reset();
    _troubleEnds = 0;
    if (_walk.Seconds() < _maintenanceEnds) RefuseAll();
    _isCovered = false;
    if (_diskIsFullUntil) ExcuseDisk();
    if (!_temper.isInPage) OutsideServices::All().keyboard = Make<SimulatedKeyboard>();
    if (_isCalm) return;
    if (auto* adverts = dynamic_cast<SimulatedAdverts*>(OutsideServices::All().adverts.Get()))
        adverts->rewardAfterClose = _dice.OneOf<std::optional<float>>({std::nullopt, 0.f, 1.f});
    Simulation::SetPerson([this](const Simulation::Question& question) {
        return Promise<SimulatedAnswer>::Resolved(AnswerTo(question.kind));
    });
    if (_dice.OneIn(5))
        SpoilAnswerTo(_dice.OneOf(
            {"reg_guest.php", "get_profile.php", "server", "info_server", "getrawfiles", "fllogs2"}));
    if (_dice.OneIn(8)) _walk.KillAfter(_dice.Below(80));
}

/// Called when an operation is handed to the MobileServiceProvider. Sometimes spoils the answer or ends the
/// game, above all during purchases. Also excuses the errors that the present situation explains.
void World::OnAsked(const Operation& operation) {
    const OperationKind& kind = operation.GetKind();
    _hasDeletedAccount = _hasDeletedAccount || AccountDeletion::WasAsked();
    // An event may end while a request for it is on its way.
    _walk.Excuse("This event has just ended");
    // The store reports an unfinished purchase on both of the player's devices, even if they have different
    // accounts.
    _walk.Excuse("Another player is getting it");
    if (_hasDeletedAccount)
        for (const char* words : {"Wrong uid or key", "SSK Error"}) _walk.Excuse(words);
    // The server may refuse a team event's prize if it has ignored the uploads of the player's points, or if
    // the device repeats its request after the event's next run has begun.
    if (_temper.server == RunSettings::Server::Unheeding || _mayHavePrizeUnheard)
        _walk.Excuse("You have not taken part");
    // A server that takes no saved games learns of new levels by the journal, which may come later.
    if (_temper.server == RunSettings::Server::Unheeding) _walk.Excuse("The level is too low");
    // After the clock has jumped back, the game may still show an event or a team mate's request that isn't
    // open on the server.
    if (StandInServer::Now() < _jumpedBackFrom)
        for (const char* words : {"This event is over", "The request is over"}) _walk.Excuse(words);
    // After its clock was changed, the device may send a request too early or too late, until the server has
    // sent the time.
    if (GameTime::Now() > StandInServer::Now()) _walk.Excuse("Asked too soon");
    if (GameTime::Now() + 60 < StandInServer::Now()) _walk.Excuse("The request is over");
    if (_isCalm || _walk.IsSuspect || !_walk.Counts() || !Game::IsLoaded ||
        std::string_view(kind.Action) == "fllogs")
        return;
    const bool isOfPurchase = IsOfPurchase(operation);
    if (!LocalServiceProvider::Knows(kind) && _dice.OneIn(isOfPurchase ? 4 : _temper.stepsPerMishap / 2))
        SpoilAnswerTo(*kind.Action ? kind.Action : kind.Way.File);
    if (!_dice.OneIn(_temper.stepsPerRestart / (isOfPurchase ? 4 : 1) * 2)) return;
    _walk.diary.Note(Format("the end comes around {}", kind.Name));
    _dice.OneIn(2) ? _walk.PullPlug() : _walk.KillAfter(_dice.Below(3));
}

// --- Mishaps ---

void World::SpoilAnswer() {
    SpoilAnswerTo("");
}

void World::SpoilAnswerTo(const std::string& action) {
    const auto [mischief, name] = _dice.OneOf(Mischiefs);
    _walk.diary.Note(Format("the next answer to {} is {}", action.empty() ? "anything" : action, name));
    _walk.device.Connection().Once(mischief, action);
    if (mischief == Mischief::Silent || mischief == Mischief::Late || mischief == Mischief::Overtaken)
        _walk.ExcuseWait(LongestTimeOut);
    if (mischief == Mischief::Refusing)
        _walk.Excuse("SSK Error"); // the game may log this if the server refuses the account
    _mayHavePrizeUnheard = _mayHavePrizeUnheard || action == "cmmnt_event_reward";
    ExcuseServer();
}

/// Ignores the errors that a failed answer may cause.
void World::ExcuseServer() {
    for (const char* words : {"The answer to ", "Query Error [GameLogic]: Refused",
                              "Query Error [GameLogic]: 1:", "[PurchaseHandler] Exception"})
        _walk.Excuse(words);
    // A team may refuse the player, because the server hasn't received the last won level.
    _walk.Excuse("The level is too low");
    ExcusePage();
}

/// In a web page, ignores errors about a failed load, and gives the game more time.
void World::ExcusePage() {
    if (!_temper.isInPage) return;
    _walk.Excuse("The game can't be loaded");
    _walk.ExcuseWait(LongestTimeOut);
}

SimulatedAnswer World::AnswerTo(const std::string& question) {
    if (_isCalm) return {};
    constexpr std::string_view fullScreen[] = {"advert", "buy", "sign in", "share", "review"};
    if (std::ranges::count(fullScreen, question) && _dice.OneIn(2)) _isCovered = true;
    if (!_dice.OneIn(question == "buy" || question == "advert" ? 3 : _temper.stepsPerMishap)) return {};
    auto [ending, name] = _dice.OneOf(Endings);
    if (question == "advert" && ending == SimulatedAnswer::Ending::Never) HangAdvert();
    const int delay = _dice.OneIn(12) ? 70 : _dice.OneOf({0, 0, 1, 3, 8});
    _walk.diary.Note(Format("\"{}\" {} after {} s", question, name, delay));
    if (question == "advert" || question == "buy") _walk.ExcuseWait(delay);
    for (const auto& [kind, words] : Complaints)
        if (kind == question) _walk.Excuse(words);
    return {ending, "", static_cast<float>(delay)};
}

/// Allows the game to wait for an advert that never closes. Sometimes the player ends the game meanwhile.
void World::HangAdvert() {
    _walk.ExcuseWait(AbstractMobileAdvertising::LongestShow);
    if (_dice.OneIn(3)) _patienceEnds = _walk.Seconds() + _dice.Below(60);
}

void World::SwitchConnection() {
    SetOnline(!_isOnline);
}

void World::SetOnline(bool online) {
    _walk.diary.Note(online ? "online" : "offline");
    _oldNews->Excuse();
    ExcusePage();
    _walk.device.SetOnline(_isOnline = online);
}

void World::BreakPushLink() {
    _walk.diary.Note("the push link breaks");
    _oldNews->Excuse();
    _walk.device.Connection().BreakSockets();
}

void World::BeginTrouble() {
    const auto [mischief, name] = _dice.OneOf(Troubles);
    const int seconds = _dice.OneOf({10, 40, 120});
    const std::string service = _dice.OneIn(2) ? _dice.OneOf(Services()) : "";
    _walk.diary.Note(
        Format("{}{} for {} s", name, service.empty() ? service : " for " + service + " alone", seconds));
    _walk.device.Connection().FromNowOn(mischief, service);
    _troubleEnds = _walk.Seconds() + seconds;
    _walk.ExcuseWait(seconds + LongestTimeOut);
    ExcuseServer();
}

void World::FillDisk() {
    _walk.diary.Note("the disk is full");
    Files::PretendFreeSpace(0);
    CloseDisk();
}

/// Pretends that the game's folder is read-only. The stand-in server can still write its own files there.
void World::ProtectFolder() {
    _walk.diary.Note("the folder is write-protected");
    Files::PretendRefusal([own = StandInServer::UsualFolder()](const std::string& path, bool isToBeWritten) {
        return isToBeWritten && path.starts_with(Folders::Persistent() + "/") && !path.starts_with(own)
                   ? EROFS
                   : 0;
    });
    CloseDisk();
}

void World::ExcuseDisk() {
    ExcusePage(); // in a web page, the game may fail to load while the disk is full
    _walk.Excuse(Unwritten);
    _walk.Excuse(std::strerror(EROFS));
}

void World::CloseDisk() {
    ExcuseDisk();
    // A prize that has come is perhaps not saved. After a restart, the game may ask for it again.
    _mayHavePrizeUnheard = true;
    _diskIsFullUntil = _walk.Seconds() + _dice.OneOf({5, 30, 300});
}

void World::MakeRoom() {
    _walk.diary.Note("the disk takes files again");
    Files::PretendFreeSpace({});
    Files::PretendRefusal({});
    _diskIsFullUntil.reset();
    // Saves the profile at once if the disk has refused it.
    MobileServiceProvider::WaitForDisk();
}

/// Changes the device's clock, but not the server's.
void World::SetClockWrong() {
    const std::int64_t seconds = _dice.OneIn(3) ? 0 : _dice.OneOf(Absences) * (_dice.OneIn(2) ? 1 : -1);
    _walk.diary.Note(Format("the device's clock is set {} s ahead", seconds));
    _oldNews->ExcuseRequestUnderWay();
    // If the clock is set back, an event that is over may seem to run again until the server sends the time.
    if (seconds < StandInServer::DeviceIsAhead) _walk.Excuse("This event is over");
    _walk.device.SetClockAhead(seconds);
}

void World::TurnScreen() {
    _walk.diary.Note("the screen is turned");
    Screen::SetSize(Screen::Height(), Screen::Width());
}

void World::PlayElsewhere() {
    StandInAccount* account =
        IsPlayerThere() ? _walk.device.Server().Accounts.Find(Game::User->Uid()) : nullptr;
    if (!account || !account->Profile) return;
    _walk.diary.Note("the game is played on another device");
    for (const char* words : {"Err seq", "SSK Error"}) _walk.Excuse(words);
    if (_dice.OneIn(2))
        ++account->SessionKey;
    else
        _walk.device.Connection().AnswerOnce(
            Format(R"({"profile_changed":true,"remote_profile":{"level":{},"money":50}})", account->Level),
            "info_server");
}

void World::AskForUpdate() {
    _walk.diary.Note("the server knows of a newer game");
    _walk.Excuse("SSK Error");
    if (_dice.OneIn(2))
        _walk.device.Connection().AnswerOnce(R"({"fv":"999.0.0"})", "info_server");
    else
        _walk.device.Server().NewEventVersion = _versionOfEvents = "999.0.0";
}

void World::SpeakUp() {
    const auto [words, action] = _dice.OneOf(RareWords);
    _walk.diary.Note(Format("the next answer to {} also says {}", action, words));
    _walk.device.Connection().AddOnce(words, action);
}

// --- Time ---

void World::Jump() {
    JumpBy(_dice.OneIn(6) ? -_dice.OneOf(std::span(Absences, 5)) : _dice.OneOf(Absences));
}

void World::JumpBy(std::int64_t seconds) {
    _walk.diary.Note(Format("the clock jumps by {} s", seconds));
    if (seconds < 0) _jumpedBackFrom = std::max(_jumpedBackFrom, StandInServer::Now());
    _oldNews->ExcuseRequestUnderWay();
    _walk.device.Pass(seconds);
}

bool World::HasJumpedBackOver(std::int64_t time) const {
    return StandInServer::Now() < time && time <= _jumpedBackFrom;
}

void World::Leave() {
    if (_dice.OneIn(8)) return LeaveForGood();
    const std::int64_t seconds = _dice.OneIn(3) ? _dice.Below(4) : _dice.OneOf(Absences);
    _walk.diary.Note(Format("away for {} s", seconds));
    _oldNews->ExcuseRequestUnderWay();
    // The game notices an event's end within a second, but a tap may come earlier.
    _walk.Excuse("This event is over");
    _walk.device.LeaveFor(seconds);
}

/// Ends the game while it is in the background, as a phone does when it needs the memory.
void World::LeaveForGood() {
    _walk.diary.Note("away, and ended in the background");
    Scene::ApplicationPause(true);
    _walk.Kill();
    _walk.device.Pass(_dice.OneOf(Absences));
    _walk.Launch();
}

void World::Linger() {
    const int seconds = _dice.OneOf({5, 12, 30});
    _walk.diary.Note(Format("nothing is touched for {} s", seconds));
    _walk.ExcuseWait(seconds);
    _walk.Wait(seconds);
}

// --- Gifts ---

/// Credits one coin like a gift from the server, because the device then uploads its saved game. The upload
/// also contains the items that `Hand::Give` has added.
void World::LetGiftTravel() {
    SendAndApply(AddServerDropOperation(ServerDrop{.Items = {{1, 1}}}));
}

void World::GiveCoins() {
    _walk.diary.Note("a gift of coins");
    Hand::Give(Item::MONEY1, 3000);
    LetGiftTravel();
}

/// Sends a gift of coins from the server by a push message.
void World::PushCoins() {
    StandInAccount* account = _walk.device.Server().Accounts.Find(Game::User->Uid());
    if (!account) return;
    _walk.diary.Note("the server pushes a gift");
    BaseApiResponse news;
    const ServerDrop gift{.Action = "gift", .Items = {ItemCount(1, 50)}, .NeedAddToUserItems = true};
    news.Server[account->Uid].Drop.push_back(gift);
    _walk.device.Server().Push(account->Channel().Name, news);
}

/// Gives the player some items of a random kind, such as boosters.
void World::GiveItems() {
    const std::string kind =
        _dice.OneOf({ItemType::COLLECTION, ItemType::VIRTUAL_COLLECTION, ItemType::CARD_COLLECTION,
                     ItemType::BOOST_INGAME, Item::WHEEL_TOKEN, Item::CARIBBEAN_PICKAXE, Item::WILD_CARD,
                     Item::TOKEN, Item::LIVE_ADD, Item::STAR, Item::ETERNAL_LIVES, Item::ETERNAL_TNT});
    const bool isUsedByTheDozen = kind == Item::TOKEN || kind == Item::CARIBBEAN_PICKAXE;
    _walk.diary.Note("a gift of " + kind);
    for (const auto& [id, item] : Game::Static->Items->All) {
        if (item->ModelId == kind) Hand::Give(item->ModelId, isUsedByTheDozen ? 100 : 1 + _dice.Below(8));
        if (item->Type == kind && _dice.OneIn(3)) Hand::Give(item->ModelId, 1 + _dice.Below(3));
    }
    LetGiftTravel();
}

void World::BeginOffer() {
    const char* type = _dice.OneOf(OfferPlan::All()).type;
    if (!_walk.device.Server().Accounts.Find(Game::User->Uid())) return;
    _walk.diary.Note(Format("the offer {} begins", type));
    _walk.device.Offer(type);
}

/// Gives the player all but one of the points that win the running race, because few random runs would get
/// there by themselves.
void World::NearFinish() {
    UserRaceBase* race = GlobalRaces::CurrentRace();
    if (!race || !race->IsInited() || !race->IsActive() || race->Room.Scores() >= race->NeedScores - 1)
        return;
    // The running game may still show a race that the saved game no longer has.
    if (!Competitor::IsInSavedGame(race->Type())) return;
    _walk.diary.Note("one point is missing in the race " + race->Type());
    Competitor::SetScore(race->Type(), race->NeedScores - 1);
    // This operation makes the device upload the saved game, as it does after a level.
    Game::ServiceProvider->RequestPromise(UserNameOperation(UserNameOperation::Request()));
}

// --- Other players ---

/// Lets another player invite the player to a team. If the player is in a team already, somebody else tries
/// to join it, or its leader changes the player's role.
void World::MeetTeammates() {
    StandInServer& server = _walk.device.Server();
    const StandInAccount* account = server.Accounts.Find(Game::User->Uid());
    if (!account || account->Level < Game::Settings->LEVEL_NEED_COMMUNITY) return;
    try {
        if (SavedTeam* team = StandInTeams(server).Of(account->Uid)) {
            TeamChanges life(server, *team, StandInServer::Now());
            BeTreatedBy(life);
        } else {
            BeRecruited();
        }
        server.Save();
    } catch (const StandInRefusal& refusal) {
        _walk.diary.Note(Format("the server refuses that: {}", refusal.what()));
    }
}

void World::BeRecruited() {
    StandInServer& server = _walk.device.Server();
    std::vector<SavedTeam>& teams = StandInTeams(server).All();
    TeamChanges life(server, teams[static_cast<std::size_t>(_dice.Below(static_cast<int>(teams.size())))],
                     StandInServer::Now());
    const std::string member = life.Team.Members.At(0).first;
    _walk.diary.Note(Format("the team {} invites", life.Team.Id));
    life.Invite(member, Game::User->Uid());
    if (!_dice.OneIn(3)) return;
    _walk.diary.Note("the invitation is followed on another device");
    _oldNews->Excuse(LongestTimeOut);
    life.FollowInvitation(Game::User->Uid(), member);
}

void World::BeTreatedBy(TeamChanges& team) {
    using Roles = TeamChanges::Roles;
    const std::string player = Game::User->Uid();
    const std::string leader =
        std::ranges::min(team.Team.Members, {}, [](const auto& each) { return each.second.Role; }).first;
    const std::string stranger = _dice.OneOf(InventedPlayer::All()).Uid;
    if (leader == player || _dice.OneIn(2)) {
        _walk.diary.Note("somebody comes to the team's door");
        return team.Team.Type == GlobalCommunity::COMMUNITY_TYPE_REQUEST ? team.Apply(stranger)
                                                                         : team.Enter(stranger);
    }
    const Roles role = _dice.OneOf(
        {Roles::COLEADER, Roles::COLEADER, Roles::COLEADER, Roles::ELDER, Roles::PAWN, Roles::REMOVED});
    _walk.diary.Note(Format("the leader gives the player the role {}", static_cast<int>(role)));
    // An open window, or a request that is on its way, may still rely on the former role.
    if (role == Roles::REMOVED || role > team.Team.Members.Get(player).Role) _oldNews->Excuse(LongestTimeOut);
    team.SetRole(leader, player, role);
}

// --- Accounts ---

void World::SignIn() {
    if (!IsPlayerThere() || _temper.isInPage || !Game::IsInMenu()) return;
    _walk.diary.Note("the player signs in");
    Game::Social->Adapter->ChangeAdapter(SocialNetwork::GOOGLE_SIGN_IN).Then([] {
        MobileSocialConnector::Connect(SocialNetwork::GOOGLE_SIGN_IN);
    });
}

void World::DeleteAccount() {
    if (!IsPlayerThere()) return;
    _walk.diary.Note("the player deletes the account");
    Game::User->RemoveProfile(
        ToLower(Game::Settings->GetDeleteConfirmStringForLang(GameLocalization::Locale)));
}

// --- Restarts, and other devices ---

void World::QuitAndStart() {
    _walk.Quit();
    if (_dice.OneIn(2)) _walk.device.Pass(_dice.OneOf(Absences));
    _walk.Launch();
}

void World::KillSoon() {
    _walk.KillAfter(_dice.Below(60));
}

/// Restarts the game while the server refuses everybody, as during its maintenance.
void World::StartInMaintenance() {
    const int seconds = _dice.OneOf({20, 60, 200});
    _walk.diary.Note(Format("the server is in maintenance for {} s", seconds));
    _walk.Quit();
    _maintenanceEnds = _walk.Seconds() + seconds;
    _walk.Launch();
}

void World::RefuseAll() {
    _walk.device.Connection().FromNowOn(Mischief::Refusing);
    _troubleEnds = _maintenanceEnds;
    _walk.Excuse("SSK Error");
    _walk.ExcuseWait(_maintenanceEnds - _walk.Seconds());
    ExcuseServer();
}

/// Buys something right before the game is ended. So the goods may come only on the next device, or after a
/// new installation.
void World::BuyAtTheLastMoment() {
    if (!IsPlayerThere() || !_walk.device.Server().Accounts.Find(Game::User->Uid())) return;
    if (const char* type = _dice.OneOf({"", UserOfferStarterKit::TYPE, UserOfferCaribbean::TYPE}); *type) {
        _walk.device.Offer(type);
        const auto* pack = dynamic_cast<UserOfferPack*>(Game::User->Offers->GetByType(type));
        if (!pack || !pack->IsAvailable()) return;
        pack->Buy();
    } else {
        const UserBankItem* coins = UserBank::Position(1 + _dice.Below(3));
        Game::User->Bank->Buy(coins, Make<ShopMetaPayment>(coins, true));
    }
    _walk.diary.Note("something is bought at the last moment");
    try {
        _walk.Frames(_dice.OneOf({3, 6, 12, 60, 300}));
    } catch (const Walk::CutOff&) {
        // If the game is killed during the purchase, nothing is left to do: the caller ends the game anyway.
    }
}

/// Ends the game, and starts it on the player's other device.
void World::SwitchDevice() {
    if (_temper.isInPage) return;
    if (!_dice.OneIn(3)) BuyAtTheLastMoment();
    _dice.OneIn(2) ? _walk.Quit() : _walk.Kill();
    ChangeDevice(_dice.OneIn(4));
    if (_dice.OneIn(2)) _walk.device.Pass(_dice.OneOf(Absences));
    _walk.Launch();
}

void World::ChangeDevice(bool isGuest) {
    _isOnTablet = !_isOnTablet;
    _walk.diary.Note(Format("the player goes on with the {}{}", _isOnTablet ? "tablet" : "phone",
                            isGuest ? ", as a guest if it is new" : ""));
    _walk.SwitchTo(_isOnTablet ? "tablet" : "phone", !isGuest);
}

void World::Reinstall() {
    if (_temper.isInPage) return; // a game in a web page isn't installed
    if (!_dice.OneIn(3)) BuyAtTheLastMoment();
    _dice.OneIn(2) ? _walk.Quit() : _walk.Kill();
    _walk.diary.Note("the game is installed anew");
    _walk.device.ForgetAllButServer();
    _walk.Wiped.Raise();
    _walk.Launch();
}
