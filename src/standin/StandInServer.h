#pragma once

#include "engine/core/Event.h"
#include "engine/net/HttpRequest.h"
#include "net/operations/Operation.h"
#include "net/push/WebSocketSettings.h"
#include "standin/StandInAccounts.h"
#include "standin/StandInRules.h"
#include "standin/TextFileWithBackup.h"

#include <deque>
#include <map>

struct InventedPlayer;
class StandInServer;

/// Tells the stand-in server's functions for which player they act, and at what time.
struct StandInCall {
    StandInServer& Server;
    StandInAccount& Account;
    const std::int64_t Now;
    /// The id of the installed game that sends the request; empty for a browser page, and for a call without
    /// a request.
    const std::string Muid{};

    /// True if a saved time stamp lies more than an hour ahead, such as after the clock was set back.
    bool IsOfTheFuture(std::int64_t time) const { return time > Now + 3600; }
};

/// Takes the part of the game's real server, which isn't in this project. The game reaches the stand-in
/// server through an InProcessTransport or a StandInPort.
///
/// The class itself keeps the accounts, and finds the function that answers a request. Features register
/// their functions in the other sources of this folder:
///
///     const bool KNOWN[] = {
///         StandInServer::Answer<CommunityInfoOperation>([](auto& call, auto& request, auto& answer) {
///             const SavedTeam* team = StandInTeams(call.Server).Find(request.Id);
///             if (!team) throw StandInRefusal("No such team");
///             …
///         }),
///         StandInServer::OnInfo(AddTeam),
///     };
class StandInServer : public Counted {
public:
    // --- For features: registering functions ---

    /// Registers the function that answers the operation `Op`.
    template <class Op>
    static bool Answer(void (*action)(StandInCall&, const typename Op::Request&, typename Op::Response&)) {
        return AddAction(Op::Kind, [action](StandInCall& call, std::string_view json, BaseResponse& answer) {
            action(call, ReadJson<typename Op::Request>(json), static_cast<typename Op::Response&>(answer));
        });
    }
    /// Registers a function that adds to the answer to "info_server". A device sends that request when it
    /// connects, and later to get the player's news.
    static bool OnInfo(void (*add)(StandInCall&, BaseApiResponse& answer));
    /// Registers a function that gets each new record of the players' journals: {"req": {"action": "lvlend",
    /// …}, "res": {…}}. If the device has refused the action, "res" has an "error". `answer` is the answer to
    /// the whole upload.
    static bool OnJournal(void (*hear)(StandInCall&, const Json& record, BaseApiResponse& answer));
    /// Registers a function that adds to the answer to an upload of the journal. It is called after the
    /// functions of OnJournal have got all records.
    static bool AfterJournal(void (*add)(StandInCall&, BaseApiResponse& answer));
    /// Registers a function that is called whenever the server has taken an uploaded saved game. An event has
    /// to read the player's points from that game at once, because the next upload may lack the event.
    static bool OnProfile(void (*hear)(StandInCall&));
    /// Registers a function that is called when a player deletes their account. The account still exists
    /// then.
    static bool BeforeDeletion(void (*hear)(StandInCall&));
    /// Registers a function that is called every second. What it changes is saved with a later request.
    static bool EverySecond(void (*tick)(StandInServer&));

    // --- For features: the server's state ---

    const StandInRules Rules;
    StandInAccounts Accounts;
    /// What features save for all players together; for one player, see StandInAccount::Saved.
    SavedPieces Saved;
    std::int64_t FirstStart = 0; ///< when this server was started for the first time
    /// Until this time, invented players win levels by the rules of a former version. 0 if this server's
    /// state doesn't come from such a version.
    std::int64_t FormerPeopleUntil = 0;
    /// The server's time, in seconds since 1970. Tests and automatic play set the device's clock wrong by
    /// `DeviceIsAhead` seconds; the server's stays right.
    static std::int64_t Now();
    static inline std::int64_t DeviceIsAhead = 0;
    /// The latest time that the server's clock has shown. It starts again from `Now()` if the clock was set
    /// back by more than an hour.
    std::int64_t SeenUntil() const { return _seenUntil; }

    /// Sends the message to the devices that listen to the channel.
    void Push(const std::string& channel, const BaseApiResponse& message);
    /// Counts the levels that an invented player wins between two times. InventedPlayer::WinsBetween ignores
    /// `FormerPeopleUntil`, so use this function in its place.
    int WinsBetween(const InventedPlayer& player, std::int64_t from, std::int64_t to) const;
    int LevelOf(const InventedPlayer& player, std::int64_t when = Now()) const;
    /// The data that other players see of a player, real or invented. Null if nobody has this uid.
    Maybe<ServerUser> CardOf(std::string_view uid);

    // --- For the owner of the server ---

    /// Reads the server's state from the folder. Without a folder, the server saves nothing.
    explicit StandInServer(const std::string& folder = "");
    /// The folder for the server's state, inside the game's data folder.
    static std::string UsualFolder();
    /// The most requests in one batch, records in one upload of the journal, and friends in one answer.
    static constexpr std::size_t MostAtOnce = 1000;

    enum class Caller { Stranger, OwnGame };
    /// Answers an HTTP request. The address may be a whole URL, or only its path.
    HttpAnswer Handle(std::string_view address, std::string_view body, Caller caller = Caller::Stranger);
    /// Writes the server's state to the disk, but only those accounts that `IsTouched` marks. False if that
    /// fails. `Handle` calls this itself. Throws a StandInRefusal if a changed account has become too long.
    bool Save();
    /// The names of the push channels that a WebSocket's address subscribes to.
    static std::vector<std::string> ChannelsOf(std::string_view address);
    /// True if one of the push channels in a WebSocket's address belongs to a player.
    bool KnowsChannelOf(std::string_view address) const;
    Event<const std::string& /*channel*/, const std::string& /*text*/> Pushed;

    struct ConfigFile {
        std::int64_t Version;
        std::string Text;
    };
    /// Configuration files, by name, for devices that have older versions of them.
    OrderedMap<std::string, ConfigFile> NewerFiles;
    WebSocketSettings WebSocket{"127.0.0.1", 443, "push"};
    bool AsksForConsent = false; ///< new installs are told to ask the player for consent (GDPR)
    bool AllowsConsole = false;
    bool SendsAdverts = false;  ///< an advert is sent after a level, and shown wherever the player is then
    bool OffersContent = false; ///< devices are told of the catalogue in StandInContent
    /// The oldest version of the game that can still be played. Older ones tell the player to update. Empty
    /// if all versions can be played.
    std::string OldestVersion;
    /// If set, players hear of an event that needs at least this version of the game.
    std::string NewEventVersion;
    /// Raised before a request is carried out, with its endpoint or action and its JSON text. For an uploaded
    /// log, the text is the unpacked log.
    Event<const std::string& /*what*/, std::string_view /*text*/> Heard;

    // --- For the actions in SessionActions.cpp ---

    void AddToInfo(StandInCall& call, BaseApiResponse& answer) const;
    void HearJournal(StandInCall& call, const std::vector<Json>& records, BaseApiResponse& answer) const;
    void HearProfile(StandInCall& call) const;
    void DeleteAccount(StandInCall& call);

    RECORD(StandInServer);

private:
    using Action = std::function<void(StandInCall&, std::string_view json, BaseResponse& answer)>;
    struct Answered {
        std::string Uid, Request, Answer; ///< `Request` is only a digest of the request's text
    };
    static bool AddAction(const OperationKind& kind, Action action);

    std::string AnswerSigned(std::string_view file, std::string_view body);
    std::string AnswerApi(std::string_view json);
    std::string AnswerAction(StandInCall& call, const std::string& action, std::string_view json);
    std::string AnswerBatch(StandInCall& call, std::string_view json);
    HttpAnswer TakeLog(std::string_view file, std::string_view packed);
    void Remember(Answered answered);
    void FollowClock();
    void Load();
    void Forget();
    void ForgetDisk();
    void LoadFormerFile();
    void SaveAccount(StandInAccount& account);

    std::int64_t _lastTime = 0, _seenUntil = 0;
    /// The hour of `_lastTime`. It is saved instead of the exact time, so that the file doesn't change with
    /// each request.
    std::int64_t _lastHour = 0;
    std::int64_t _setBackBy = 0; ///< seconds that `LevelOf` adds to the time, because the clock was set back
    const std::string _folder;
    bool _isLoaded = false;     ///< true once the saved state was read; before that, nothing is written
    TextFileWithBackup _common; ///< the file with everything but the players' accounts
    std::map<std::string, TextFileWithBackup> _players; ///< the files of the players' accounts, by uid
    /// Recent answers, up to eight for each player, the newest at the end.
    std::deque<Answered> _lastAnswered;
};
