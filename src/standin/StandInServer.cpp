#include "standin/StandInServer.h"

#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/time/Clock.h"
#include "net/query/SignedRequest.h"
#include "standin/AccountEndpoints.h"
#include "standin/InventedPlayers.h"
#include "standin/StandInContent.h"

#include <filesystem>

RECORD_FIELDS(StandInServer, KEY("first_start", FirstStart), KEY("accounts", Accounts), KEY("saved", Saved));

namespace {
const std::string TAG = "[StandInServer] ";

/// Filled while the program starts.
struct Features {
    struct Row {
        const OperationKind* kind;
        std::function<void(StandInCall&, std::string_view, BaseResponse&)> action;
    };
    OrderedMap<std::string, Row> actions;
    std::vector<void (*)(StandInCall&, BaseApiResponse&)> info, afterJournal;
    std::vector<void (*)(StandInCall&, const Json&, BaseApiResponse&)> journal;
    std::vector<void (*)(StandInServer&)> ticks;
};
Features& Known() {
    static Features features;
    return features;
}

/// What goes wrong becomes the answer's error text.
std::string AnswerOrError(const std::function<std::string()>& answer) {
    try {
        return answer();
    } catch (const std::exception& error) {
        return Json(Json::Map{{"error", error.what()}}).Print();
    }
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

// --- Its state ---

StandInServer::StandInServer(std::string stateFile)
    : FirstStart(StandInServer::Now())
    , _stateFile(std::move(stateFile)) {
    Load();
    Streams::Interval(1, this, [this] {
        for (const auto tick : Known().ticks) tick(*this);
    });
}

std::int64_t StandInServer::Now() {
    return Clock::Utc() - DeviceIsAhead;
}

std::string StandInServer::UsualStateFile() {
    return Folders::Persistent() + "/stand_in_server.json";
}

void StandInServer::Load() {
    const auto text = _stateFile.empty() ? std::nullopt : Files::TryReadBytes(_stateFile);
    std::string error;
    if (!text || ReadJson(*text, *this, error)) return;
    LogWarning(TAG + "Its state can't be read, so it begins anew: " + error);
    Accounts = {};
    Saved = {};
}

void StandInServer::Save() {
    if (_stateFile.empty()) return;
    std::string state = WriteJson(*this);
    if (state == _savedState) return;
    try {
        Files::MakeFolder(std::filesystem::path(_stateFile).parent_path());
        Files::WriteBytes(_stateFile, state);
        _savedState = std::move(state);
    } catch (const FileError& error) {
        LogWarning(TAG + error.what());
    }
}

// --- Requests ---

HttpAnswer StandInServer::Handle(std::string_view address, std::string_view body) {
    const std::string_view path = address.substr(0, address.find('?'));
    const std::string_view file = path.substr(path.rfind('/') + 1);
    if (file == "gamelog.php" || file == "crash_log.php") return TakeLog(file, body);
    if (const auto content = OffersContent ? StandInContent::Read(path) : std::nullopt)
        return Status(200, *content);
    if (file != "api.php" && !AccountEndpoints::Knows(file)) return Status(404);

    std::string answer = AnswerOrError([&] { return AnswerSigned(file, body); });
    Save();
    return Status(200, std::move(answer));
}

HttpAnswer StandInServer::TakeLog(std::string_view file, std::string_view packed) {
    const std::optional<std::string> text = GzipUnpack(packed);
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

/// The device sets its clock by it.
static std::string WithTime(const std::string& answer, std::int64_t now) {
    std::string fault;
    Json record = Json::Parse(answer, fault);
    if (!record.IsMap()) return answer; // a file
    record.Set("tm", now);
    return record.Print();
}

std::string StandInServer::AnswerApi(std::string_view json) {
    const auto envelope = ReadJson<BaseApiRequest>(json);
    StandInCall call{*this, Accounts.Require(envelope.Uid, envelope.AuthKey), StandInServer::Now()};
    call.Account.LastSeen = call.Now;
    // Connecting is how a device gets a session, so those two actions look at it themselves.
    const bool connects = envelope.Action == "server" || envelope.Action == "info_server";
    if (!connects && envelope.Ssk && envelope.Ssk != call.Account.SessionKey)
        throw StandInRefusal("Err seq: the game runs on another device");
    if (connects || envelope.Sequence == 0) return AnswerAction(call, envelope.Action, json);

    // The same request to the letter is one whose answer was lost: it isn't carried out again.
    Answered& last = _lastAnswered[envelope.Uid];
    if (last.Request == json) return WithTime(last.Answer, call.Now);
    last = {std::string(json), AnswerAction(call, envelope.Action, json)};
    return last.Answer;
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
    std::vector<RawJson> answers;
    for (const RawJson& inner : ReadJson<MultiRequestOperation::Request>(json).requests)
        answers.push_back({AnswerOrError(
            [&] { return AnswerAction(call, ReadJson<BaseApiRequest>(inner.text).Action, inner.text); })});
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

void StandInServer::Push(const std::string& channel, const BaseApiResponse& message) {
    Pushed.Raise(channel, WriteJson(message));
}

int StandInServer::LevelOf(const InventedPlayer& player) const {
    return player.FirstLevel + player.WinsBetween(FirstStart, StandInServer::Now());
}

Maybe<ServerUser> StandInServer::CardOf(std::string_view uid) {
    if (const StandInAccount* account = Accounts.Find(uid)) return account->Card();
    if (const InventedPlayer* player = InventedPlayer::Find(uid))
        return player->Card(LevelOf(*player), StandInServer::Now(), Rules);
    return nullptr;
}
