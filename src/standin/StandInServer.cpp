#include "standin/StandInServer.h"

#include "config/items/Items.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/device/LastingSecret.h"
#include "engine/time/Clock.h"
#include "net/query/SignedRequest.h"
#include "standin/AccountEndpoints.h"
#include "standin/InventedPlayers.h"
#include "standin/StandInContent.h"

#include <filesystem>
#include <set>

RECORD_FIELDS(StandInServer, KEY("first_start", FirstStart), KEY("former_people", FormerPeopleUntil),
              KEY("hour", _lastHour), KEY("set_back", _setBackBy), KEY("accounts", Accounts),
              KEY("saved", Saved));

namespace {
const std::string TAG = "[StandInServer] ";

/// The functions that features have registered, such as by StandInServer::OnInfo, while the program started.
struct Features {
    struct Row {
        const OperationKind* kind;
        std::function<void(StandInCall&, std::string_view, BaseResponse&)> action;
    };
    OrderedMap<std::string, Row> actions;
    std::vector<void (*)(StandInCall&, BaseApiResponse&)> info, afterJournal;
    std::vector<void (*)(StandInCall&, const Json&, BaseApiResponse&)> journal;
    std::vector<void (*)(StandInCall&)> profile, deletion;
    std::vector<void (*)(StandInServer&)> ticks;
};
Features& Known() {
    static Features features;
    return features;
}

std::string ErrorText(const std::string& error) {
    return Json(Json::Map{{"error", error}}).Print();
}

/// Returns the answer, or an error text if `answer` throws an exception.
std::string AnswerOrError(const std::function<std::string()>& answer) {
    try {
        return answer();
    } catch (const std::exception& error) {
        return ErrorText(error.what());
    }
}

/// The accounts in the file of a former version, which held the server's whole state.
struct FormerState {
    struct Accounts {
        std::deque<StandInAccount> all;
        RECORD(Accounts);
    } accounts;
    RECORD(FormerState);
};
RECORD_FIELDS(FormerState::Accounts, FIELD(all));
RECORD_FIELDS(FormerState, FIELD(accounts));

std::string PathOf(const std::string& folder, const std::string& uid) {
    return folder + "/players/" + uid + ".json";
}

HttpAnswer Status(int status, std::string bytes = "") {
    if (status == 200) return {HttpOutcome::Success, status, std::move(bytes)};
    return {HttpOutcome::ProtocolError, status, std::move(bytes), "HTTP " + std::to_string(status)};
}
} // namespace

bool StandInServer::AddAction(const OperationKind& kind, Action action) {
    Known().actions[kind.Action] = {&kind, std::move(action)};
    return true;
}
bool StandInServer::OnInfo(void (*add)(StandInCall&, BaseApiResponse&)) {
    return Known().info.emplace_back(add);
}
bool StandInServer::OnJournal(void (*hear)(StandInCall&, const Json&, BaseApiResponse&)) {
    return Known().journal.emplace_back(hear);
}
bool StandInServer::AfterJournal(void (*add)(StandInCall&, BaseApiResponse&)) {
    return Known().afterJournal.emplace_back(add);
}
bool StandInServer::OnProfile(void (*hear)(StandInCall&)) {
    return Known().profile.emplace_back(hear);
}
bool StandInServer::BeforeDeletion(void (*hear)(StandInCall&)) {
    return Known().deletion.emplace_back(hear);
}
bool StandInServer::EverySecond(void (*tick)(StandInServer&)) {
    return Known().ticks.emplace_back(tick);
}

void StandInServer::AddToInfo(StandInCall& call, BaseApiResponse& answer) const {
    answer.Version = OldestVersion;
    if (AllowsConsole) answer.DebugConsole = true;
    if (!NewEventVersion.empty()) answer.User.Make().NewEvents.Make()[1].Version = NewEventVersion;
    for (const auto add : Known().info) add(call, answer);
}

void StandInServer::HearJournal(StandInCall& call, const std::vector<Json>& records,
                                BaseApiResponse& answer) const {
    for (const Json& record : records)
        for (const auto hear : Known().journal) hear(call, record, answer);
    for (const auto add : Known().afterJournal) add(call, answer);
}

void StandInServer::HearProfile(StandInCall& call) const {
    for (const auto hear : Known().profile) hear(call);
}

void StandInServer::DeleteAccount(StandInCall& call) {
    for (const auto hear : Known().deletion) hear(call);
    Accounts.Delete(call.Account);
}

// --- Its state ---

StandInServer::StandInServer(const std::string& folder)
    : FirstStart(StandInServer::Now())
    , _folder(folder)
    , _common(folder + "/common.json") {
    if (!_folder.empty()) Load();
    Streams::Interval(1, this, [this] {
        FollowClock();
        for (const auto tick : Known().ticks) tick(*this);
    });
}

std::int64_t StandInServer::Now() {
    return Clock::Utc() - DeviceIsAhead;
}

/// Sums up by how many seconds the clock was set back. `LevelOf` adds the sum to the time, so that invented
/// players lose no levels. A change of three days or more only counts if the clock now shows a time before
/// `FirstStart`.
void StandInServer::FollowClock() {
    constexpr std::int64_t Day = 86400, FarAhead = 3 * Day;
    // A `_setBackBy` above this limit may come from a former version, which also counted clock changes of
    // three days or more.
    constexpr std::int64_t FarAheadInAll = 90 * Day;
    const std::int64_t now = Now(), setBack = std::max<std::int64_t>(0, _lastTime - now);
    const bool wasRightAtFirst = now >= FirstStart;
    if (setBack < FarAhead || !wasRightAtFirst) _setBackBy += setBack;
    if (_setBackBy > FarAheadInAll && wasRightAtFirst) _setBackBy = 0;
    _lastTime = now;
    _lastHour = now / 3600;
    const bool wasFarAhead = _seenUntil > now + 3600;
    _seenUntil = wasFarAhead ? now : std::max(_seenUntil, now);
}

std::string StandInServer::UsualFolder() {
    return Folders::Persistent() + "/stand_in_server";
}

/// Throws a FileError if the folder exists, but can't be opened now: `Files::List` would find no files in it.
static void RequireOpen(const std::string& folder) {
    std::error_code error;
    std::filesystem::directory_iterator(folder, error);
    if (const FileError closed("Can't open " + folder + ": " + error.message(), error.value());
        closed.IsClosed())
        throw closed;
}

/// Reads the saved state. If a file in the folder exists, but can't be opened now, the server writes nothing
/// over it, and tries to read again at the next request.
void StandInServer::Load() {
    Forget();
    Accounts.Secret = LastingSecret::OfDevice("stand-in-server");
    std::string error;
    try {
        const bool isKnown = _common.Load([&](const std::string& text) {
            // This value stays if a former version wrote the file, because such a file lacks it.
            FormerPeopleUntil = Now();
            if (ReadJson(text, *this, error)) return true;
            Forget();
            return false;
        });
        RequireOpen(_folder + "/players");
        std::set<std::string> uids;
        for (const std::string& name : Files::List(_folder + "/players"))
            uids.insert(name.substr(0, name.find('.')));
        for (const std::string& uid : uids) {
            StandInAccount account;
            TextFileWithBackup file(PathOf(_folder, uid));
            if (!file.Load([&](const std::string& text) { return ReadJson(text, account = {}, error); }) ||
                account.Uid != uid)
                continue;
            _players.emplace(uid, std::move(file));
            if (account.LastSeen / 3600 == _lastHour)
                _lastTime = _seenUntil = std::max(_lastTime, account.LastSeen);
            Accounts.All.push_back(std::move(account));
        }
        if (!isKnown && Accounts.All.empty()) LoadFormerFile();
        _isLoaded = true;
    } catch (const FileError& closed) {
        LogWarning(TAG + closed.what());
        Forget();
    }
}

void StandInServer::Forget() {
    const std::string secret = Accounts.Secret;
    Accounts = {.Secret = secret};
    Saved = {};
    FormerPeopleUntil = _lastTime = _seenUntil = _lastHour = _setBackBy = 0;
    _players.clear();
    // Otherwise a repeated request would only get its old answer, though its effect is lost.
    _lastAnswered.clear();
}

void StandInServer::LoadFormerFile() {
    const auto text = Files::TryReadBytes(_folder + ".json");
    FormerState former;
    std::string error;
    if (!text || !ReadJson(*text, former, error) || !ReadJson(*text, *this, error)) return;
    FormerPeopleUntil = Now();
    Accounts.All = std::move(former.accounts.all);
    for (StandInAccount& account : Accounts.All) account.IsTouched = true;
}

/// Makes `Save` write everything anew, because the folder is missing: somebody may have deleted it while the
/// server runs.
void StandInServer::ForgetDisk() {
    _common = TextFileWithBackup(_folder + "/common.json");
    _players.clear();
    for (StandInAccount& account : Accounts.All) account.IsTouched = true;
}

bool StandInServer::Save() {
    if (!_isLoaded) return _folder.empty();
    try {
        if (!Files::FolderExists(_folder + "/players")) ForgetDisk();
        Files::MakeFolder(_folder + "/players");
        for (StandInAccount& account : Accounts.All) {
            if (!account.IsTouched || account.Uid.empty()) continue;
            SaveAccount(account);
            account.IsTouched = false;
        }
        std::erase_if(_players, [this](const auto& player) {
            const bool isGone = !std::as_const(Accounts).Find(player.first);
            if (isGone) player.second.Delete();
            return isGone;
        });
        _common.Save(WriteJson(*this));
        return true;
    } catch (const FileError& error) {
        LogWarning(TAG + error.what());
        return false;
    }
}

/// Writes an account to its file. If the account has become longer than 2 MiB, reads the last saved state
/// back and throws a StandInRefusal, so that one player can't fill the disk. Requests from the game that runs
/// this server have no such limit.
void StandInServer::SaveAccount(StandInAccount& account) {
    constexpr std::size_t MostKept = 2 << 20;
    TextFileWithBackup& file = _players.try_emplace(account.Uid, PathOf(_folder, account.Uid)).first->second;
    const std::string text = WriteJson(account);
    if (Accounts.IsOwnGame || text.size() <= MostKept) return file.Save(text);
    const std::string uid = account.Uid, key = account.AuthKey;
    std::string error;
    if (!file.Load([&](const std::string& before) { return ReadJson(before, account = {}, error); }))
        account = {.Uid = uid, .AuthKey = key};
    std::erase_if(_lastAnswered, [&](const Answered& each) { return each.Uid == uid; });
    throw StandInRefusal("This is too much to keep");
}

// --- Requests ---

HttpAnswer StandInServer::Handle(std::string_view address, std::string_view body, Caller caller) {
    const std::string_view path = address.substr(0, address.find('?'));
    const std::string_view file = path.substr(path.rfind('/') + 1);
    if (file == "gamelog.php" || file == "crash_log.php") return TakeLog(file, body);
    if (const auto content = OffersContent ? StandInContent::Read(path) : std::nullopt)
        return Status(200, *content);
    if (file != "api.php" && !AccountEndpoints::Knows(file)) return Status(404);

    if (!_isLoaded && !_folder.empty()) Load();
    FollowClock();
    Accounts.IsOwnGame = caller == Caller::OwnGame;
    std::string answer = AnswerOrError([&] { return AnswerSigned(file, body); });
    bool isOnDisk = true;
    try {
        isOnDisk = Save();
    } catch (const StandInRefusal& refusal) {
        answer = ErrorText(refusal.what());
    }
    Accounts.IsOwnGame = false;
    // Once another program gets an answer, it may delete what it has sent. So it gets an error if the server
    // couldn't save.
    if (!isOnDisk && caller != Caller::OwnGame) return Status(503);
    return Status(200, std::move(answer));
}

HttpAnswer StandInServer::TakeLog(std::string_view file, std::string_view packed) {
    constexpr std::size_t LongestLog = 4 << 20;
    const std::optional<std::string> text = GzipUnpack(packed, LongestLog);
    if (!text) return Status(400);
    Heard.Raise(std::string(file), *text);
    return Status(200, "{}");
}

std::string StandInServer::AnswerSigned(std::string_view file, std::string_view body) {
    const std::string_view signature = body.substr(0, SignedRequest::SignatureLength);
    const std::string_view json = body.substr(signature.size());
    if (signature != SignedRequest::Signature(json)) throw StandInRefusal("Wrong signature");
    if (file == "api.php") return AnswerApi(json);
    Heard.Raise(std::string(file), json);
    return AccountEndpoints::Answer(*this, file, json);
}

/// Puts the present time into an old answer, because the device sets its clock by the answer's time.
static std::string WithTime(const std::string& answer, std::int64_t now) {
    std::string fault;
    Json record = Json::Parse(answer, fault);
    if (!record.IsMap()) return answer; // an answer with configuration files isn't JSON
    record.Set("tm", now);
    return record.Print();
}

std::string StandInServer::AnswerApi(std::string_view json) {
    const auto envelope = ReadJson<BaseApiRequest>(json);
    StandInCall call{*this, Accounts.Require(envelope.Uid, envelope.AuthKey, envelope.Muid),
                     StandInServer::Now(), envelope.Muid};
    call.Account.LastSeen = call.Now;
    // After the server's files were lost, an account has no session key. Then it takes over the device's.
    if (call.Account.SessionKey == 0) call.Account.SessionKey = envelope.Ssk.value_or(0);
    // A device gets its session key by connecting, so both requests for that may come with an old key.
    const bool connects = envelope.Action == "server" || envelope.Action == "info_server";
    if (!connects && envelope.Ssk && envelope.Ssk != call.Account.SessionKey)
        throw StandInRefusal("Err seq: the game runs on another device");
    if (connects || envelope.Sequence == 0) return AnswerAction(call, envelope.Action, json);

    // When an answer was lost, a device may send its request again, with exactly the same text. The server
    // then sends the old answer again, and doesn't carry out the request twice.
    const std::string digest = Md5Text(json);
    const auto known = std::ranges::find(_lastAnswered, digest, &Answered::Request);
    if (known != _lastAnswered.end()) return WithTime(known->Answer, call.Now);
    std::string answer = AnswerAction(call, envelope.Action, json);
    Remember({envelope.Uid, digest, answer});
    return answer;
}

/// Keeps an answer in case the device repeats the request.
void StandInServer::Remember(Answered answered) {
    constexpr std::ptrdiff_t MostOfEach = 8;
    constexpr std::size_t MostBytes = 32 << 20;
    const auto isOwn = [&](const Answered& other) { return other.Uid == answered.Uid; };
    if (std::ranges::count_if(_lastAnswered, isOwn) >= MostOfEach)
        _lastAnswered.erase(std::ranges::find_if(_lastAnswered, isOwn));
    _lastAnswered.push_back(std::move(answered));
    std::size_t bytes = 0;
    for (const Answered& each : _lastAnswered) bytes += each.Answer.size();
    for (; bytes > MostBytes; _lastAnswered.pop_front()) bytes -= _lastAnswered.front().Answer.size();
}

std::string StandInServer::AnswerAction(StandInCall& call, const std::string& action, std::string_view json) {
    Heard.Raise(action, json);
    if (action == MultiRequestOperation::Kind.Action) return AnswerBatch(call, json);
    const Features::Row* row = Known().actions.Find(action);
    if (!row) throw StandInRefusal("Unknown action \"" + action + "\"");

    const std::shared_ptr<BaseResponse> answer = row->kind->MakeResponse();
    answer->TimeStamp = call.Now;
    row->action(call, json, *answer);
    const auto* raw = dynamic_cast<const NotJsonResponse*>(answer.get());
    return raw ? raw->ResponseText : WriteJson(*answer);
}

std::string StandInServer::AnswerBatch(StandInCall& call, std::string_view json) {
    constexpr std::size_t LongestBatch = 256 << 10, MostAnswered = 1 << 20;
    if (json.size() > LongestBatch) throw StandInRefusal("The batch is too long");
    const std::vector<RawJson> requests = ReadJson<MultiRequestOperation::Request>(json).requests;
    if (requests.size() > MostAtOnce) throw StandInRefusal("The batch has too many requests");
    std::vector<RawJson> answers;
    std::size_t answered = 0;
    for (const RawJson& inner : requests) {
        answers.push_back({AnswerOrError([&] {
            if (answered > MostAnswered) throw StandInRefusal("The batch asks for too much");
            const std::string action = ReadJson<BaseApiRequest>(inner.text).Action;
            if (action == MultiRequestOperation::Kind.Action) throw StandInRefusal("A batch holds no other");
            return AnswerAction(call, action, inner.text);
        })});
        answered += answers.back().text.size();
    }
    return R"({"responses":)" + WriteJson(answers) + R"(,"tm":)" + std::to_string(call.Now) + "}";
}

// --- Pushes and other players ---

std::vector<std::string> StandInServer::ChannelsOf(std::string_view address) {
    constexpr std::string_view mark = "/msub?id=";
    std::vector<std::string> channels;
    const std::size_t found = address.find(mark);
    if (found == address.npos) return channels;
    for (std::size_t start = found + mark.size(), end = 0; start < address.size(); start = end + 1) {
        end = std::min(address.find(',', start), address.size());
        channels.emplace_back(address.substr(start, end - start));
    }
    return channels;
}

bool StandInServer::KnowsChannelOf(std::string_view address) const {
    return std::ranges::any_of(ChannelsOf(address), [this](const std::string& channel) {
        return std::ranges::any_of(Accounts.All, [&](const StandInAccount& account) {
            return !account.Uid.empty() && channel.starts_with(account.ChannelKey);
        });
    });
}

void StandInServer::Push(const std::string& channel, const BaseApiResponse& message) {
    if (Pushed.HasListeners()) Pushed.Raise(channel, WriteJson(message));
}

int StandInServer::WinsBetween(const InventedPlayer& player, std::int64_t from, std::int64_t to) const {
    const std::int64_t change = std::clamp(FormerPeopleUntil, from, std::max(from, to));
    return InventedPlayer::Former::WinsBetween(player, from, change) + player.WinsBetween(change, to);
}

int StandInServer::LevelOf(const InventedPlayer& player, std::int64_t when) const {
    // WinsBetween assumes that people play as much as during an event. Over months, they play less.
    constexpr int winsPerLevel = 4;
    const int first = FormerPeopleUntil > 0 ? InventedPlayer::Former::FirstLevel(player) : player.FirstLevel;
    return first + WinsBetween(player, FirstStart, when + _setBackBy) / winsPerLevel;
}

Maybe<ServerUser> StandInServer::CardOf(std::string_view uid) {
    if (const StandInAccount* account = std::as_const(Accounts).Find(uid)) {
        ServerUser card = account->Card();
        if (!account->Profile || !account->Profile->Items) return card;
        // Other players see a golden name or a timed frame only until its time runs out.
        const ServerItems& owned = *account->Profile->Items;
        const Item* frame = Rules.Items->Get(card.Info->AvatarFrameId.value_or(0));
        card.Info->GoldenNameTime = owned.GetCount(Rules.Items->GoldenName());
        if (frame && frame->IsTimeItem() && owned.GetCount(frame) < Now()) card.Info->AvatarFrameId = 0;
        return card;
    }
    if (const InventedPlayer* player = InventedPlayer::Find(uid))
        return player->Card(LevelOf(*player), StandInServer::Now(), Rules);
    return nullptr;
}
