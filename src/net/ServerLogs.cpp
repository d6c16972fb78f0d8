/*
 * Turns events of the game into log operations. The methods pack their values into a JSON map with
 * short keys, and SendLog hands it to the service provider without waiting for an answer. The
 * window methods also remember the last opened window in the game's ServerLogs object, where later
 * code can ask for it. The methods for new players check the level first, and nearly all of them
 * the league too, so they send nothing outside levels 1 to 3.
 */
#include "net/ServerLogs.h"

#include "config/StaticData.h"
#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "net/IServiceProvider.h"
#include "net/operations/LogOperations.h"

namespace {
using Map = Json::Map;

bool IsFirstLevel(int level) {
    return level >= 1 && level <= 3;
}
/// True in the first three levels, if the player is known not to be in the league.
bool IsNewcomer(int level) {
    // An unknown league isn't enough here: the player must be known not to have joined.
    return IsFirstLevel(level) && ServerLogs::GetLeague() == ServerLogs::League::NotJoined;
}
/// True in the first three levels, unless the player is known to be in the league.
bool MayBeNewcomer(int level) {
    // Relies on the order of the League values. Those up to NotJoined pass, so a new value placed
    // before it would count as a possible newcomer.
    return IsFirstLevel(level) && ServerLogs::GetLeague() <= ServerLogs::League::NotJoined;
}

void SendClick(const char* event, int level, const std::string& button) {
    ServerLogs::SendLog(event, Map{{"lvl", level}, {"btn", button}});
}
void SendValue(const char* event, const std::string& value) {
    ServerLogs::SendLog(event, Map{{"val", value}});
}
void SendPayment(const char* event, const std::string& productId, int bankPosition) {
    ServerLogs::SendLog(event, Map{{"val", productId}, {"bank", bankPosition}});
}
} // namespace

void ServerLogs::SendLog(String event, Json parameters) {
    // While there is no provider, events are dropped, so callers needn't check for one.
    if (Game::ServiceProvider)
        Game::ServiceProvider->MultiRequest(LogOperation(event, std::move(parameters)));
}

// --- Windows ---

void ServerLogs::OnWindowOpen(String className, const ServerLogsParams& params) {
    const Json parameters = params.Params;
    // Without this object the window isn't remembered, but its events are still sent.
    if (ServerLogs* logs = Game::ServerLogs) {
        logs->_lastWindow = className;
        logs->_lastWindowParams = parameters;
    }
    LogMessage("[winOpen] " + parameters.Print());
    SendLog(WIN_OPEN, parameters);
    // A window with "val" but without "pos" is logged twice, as WIN_OPEN and as "w_show". With
    // both keys, only the first event is sent.
    if (parameters.Has("val") && !parameters.Has("pos")) SendLog("w_show", parameters);
}

void ServerLogs::OnWindowClose(const ServerLogsParams& params) {
    const Json parameters = params.Params;
    LogMessage("[winClose] " + parameters.Print());
    SendLog(WIN_CLOSE, parameters);
}

Json ServerLogs::GetLastWindowParams() {
    return Game::ServerLogs ? Game::ServerLogs->_lastWindowParams : Json();
}

std::string ServerLogs::GetLastWindow() {
    return Game::ServerLogs ? Game::ServerLogs->_lastWindow : "";
}

// --- Loading and connecting ---

void ServerLogs::LoadGame() {
    SendLog(WasRegisteredInThisRun() ? "gl_reg" : "gl");
}

// Gathers the free space and the sizes of the saved files, groups and logs into one event, so that
// they describe the same moment.
void ServerLogs::SavesLogsOccupiedSpace() {
    const FileVersionsByGroup& files = FileResourcesLoader::NoGroup();
    Map sizes{{"free_space", Files::FreeSpace()}};
    for (const char* name : {"register_data", "user_data", "user_data_back", "user_data_last_session"})
        sizes[name] = files.TryGetFileSize(name);
    // Each saved group gets a key of its own: group 2 is sent as "grp_2".
    for (const int group : FileResourcesLoader::GetSavedGroupsNums())
        sizes["grp_" + std::to_string(group)] = FileResourcesLoader::GetGroup(group).GetGroupSize();
    sizes["logs"] = files.TryGetFileSize("logs");
    sizes["engine_logs"] = FileResourcesLoader::GetEngineLogsFolderSize();
    sizes["persistentDataPath"] = Folders::Persistent();
    SendLog(SAVES_LOGS_OCCUPIED_SPACE, std::move(sizes));
}

// The subscription is a side effect of initializing this constant. Removing it would cut the link
// between StepBegins and the "ldpr" events.
static const bool heard = StaticData::StepBegins.Answer(&ServerLogs::LoadGameProgress);
void ServerLogs::LoadGameProgress(String step) {
    SendLog("ldpr", Map{{"action", step}});
}
void ServerLogs::StartLoadingProfile(String path) {
    SendLog("load_udata", Map{{"path", path}});
}
void ServerLogs::CantLoadProfile(String error) {
    SendLog("no_udata", Map{{"error", error}});
}
void ServerLogs::SocketConnect() {
    SendLog(WasRegisteredInThisRun() ? "sr1_reg" : "sr1");
}
void ServerLogs::SocketDisconnect(int reason) {
    // In the run in which the player was registered, the reason is left out of the event.
    if (WasRegisteredInThisRun()) return SendLog("sr0_reg");
    // The reason becomes part of the event's name: 4 gives "sr0_4", and a negative one gives plain
    // "sr0".
    SendLog(reason < 0 ? "sr0" : "sr0_" + std::to_string(reason));
}

// --- Accounts and friends ---

void ServerLogs::SocialConnect(String network) {
    SendValue("sc", network);
}
void ServerLogs::GDPRClick(String button) {
    SendValue("gdpr", button);
}
void ServerLogs::InviteSuccessFromLocation(String place) {
    SendValue("invite_success", place);
}
void ServerLogs::ShareSuccess() {
    SendLog("share_success", Map());
}
void ServerLogs::OnFriendsLoadError(String message) {
    SendLog("fr_error", Map{{"msg", message}});
}

void ServerLogs::SendRatingsTab(String tab, const Json::List& params) {
    Map parameters{{"tab", tab}};
    // An empty list is left out, so the key "params" is there only if it has content.
    if (!params.empty()) parameters["params"] = params;
    SendLog("ratings_screen", std::move(parameters));
}

// Returns the same parameters that it sends. Text that can't be parsed only causes a warning, and
// the event is sent all the same.
Json ServerLogs::SendAttributionConversionData(String conversionJson, String attributionId) {
    std::string error;
    const Json parameters = Map{{"data", Json::Parse(conversionJson, error)}, {"uid", attributionId}};
    if (!error.empty()) LogWarning("[ServerLogs] The conversion data can't be read: " + error);
    SendLog("af", parameters);
    return parameters;
}

// --- The steps of a purchase ---

void ServerLogs::StartBuy(int bankPosition) {
    // The position is sent as a list with one element: 3 becomes [3].
    SendLog(START_BUY, Map{{"pos", Json::List{bankPosition}}});
}
void ServerLogs::PaymentErrorFromAne(String reason, String lastOrderId) {
    // Both values share one text, because SendValue has room for a single "val".
    SendValue("pay_error", reason + "; last orderId = " + lastOrderId);
}
void ServerLogs::PaymentBefore(String productId, int bankPosition) {
    SendPayment("pay_before", productId, bankPosition);
}
void ServerLogs::PaymentGotAlreadyProvidedFromServer(String productId, int bankPosition) {
    SendPayment("pay_doublet", productId, bankPosition);
}
void ServerLogs::PaymentGotGoodAnswerFromServer(String productId, int bankPosition) {
    SendPayment("pay_success", productId, bankPosition);
}
void ServerLogs::PaymentGotBadAnswerFromServer(String productId, int bankPosition) {
    SendPayment("pay_fail", productId, bankPosition);
}
void ServerLogs::PaymentGotGoodAnswerFromLocal(String productId) {
    SendValue("pay_success_local", productId);
}
void ServerLogs::PaymentGotBadAnswerFromLocal(String productId) {
    SendValue("pay_fail_local", productId);
}

// --- What new players do ---

void ServerLogs::StartLevelClick(int level, String button) {
    if (IsNewcomer(level)) SendClick("st_lvl", level, button);
}
void ServerLogs::WinLevelClick(int level, String button) {
    // Closing the window is logged even while the league is unknown. The other buttons need a
    // player who is known not to have joined.
    if (button == Close ? MayBeNewcomer(level) : IsNewcomer(level)) SendClick("bravo", level, button);
}
void ServerLogs::StarsClick(int level, String button) {
    if (IsNewcomer(level)) SendClick("stars", level, button);
}
void ServerLogs::TasksClick(int level, String button) {
    if (IsNewcomer(level)) SendClick("tasks", level, button);
}
void ServerLogs::QuestClick(int level, int locationId, int questId) {
    // Quests count only in the location with the number 1.
    if (IsNewcomer(level) && locationId == 1) SendLog("qst", Map{{"id", questId}});
}
void ServerLogs::ZonesClick(int level) {
    const League league = GetLeague();
    // Wider than IsNewcomer: any known state of the league passes except Running.
    if (IsFirstLevel(level) && league != League::Unknown && league != League::Running)
        SendLog("zn", Map{{"lvl", level}});
}
void ServerLogs::MenuSliderClick(int level, int button) {
    if (IsNewcomer(level)) SendLog("menu", Map{{"btn", button}});
}
void ServerLogs::LevelTutor(int level, int step) {
    // Steps of the tutorial are logged even if the league isn't known yet.
    if (MayBeNewcomer(level)) SendLog("tut", Map{{"lvl", level}, {"stp", step}});
}
void ServerLogs::SkipSuperBoomClick(int level) {
    if (IsNewcomer(level)) SendLog("sbm", Map{{"lvl", level}});
}
void ServerLogs::FieldMove(int level, int movesSpent, int chipType, String combination) {
    // The league plays no part here, so moves of league players in these levels are logged too.
    if (!IsFirstLevel(level)) return;
    // Steps are counted from 1: the move made with 0 moves spent is step 1.
    SendLog("move", Map{{"mv_step", movesSpent + 1}, {"chip", chipType}, {"cmb", combination}});
}
