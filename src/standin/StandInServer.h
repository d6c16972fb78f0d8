#pragma once

#include "engine/core/Event.h"
#include "engine/net/HttpRequest.h"
#include "net/operations/Operation.h"
#include "net/push/WebSocketSettings.h"
#include "standin/KeptText.h"
#include "standin/StandInAccounts.h"
#include "standin/StandInRules.h"

#include <deque>
#include <map>

struct InventedPlayer;
class StandInServer;

/// One request of a player whose keys were found right.
struct StandInCall {
    StandInServer& Server;
    StandInAccount& Account;
    const std::int64_t Now;
    const std::string Muid{}; ///< the install that asks; empty for a page, and when nobody has asked

    /// The clock was far ahead when this was noted, and has been set right since.
    bool IsOfTheFuture(std::int64_t time) const { return time > Now + 3600; }
};

/// Stands where the game's own server would, as the simulated store stands for the real one. It takes the
/// same bytes, checks signature, keys and session, and keeps its state in one folder. The game never includes
/// it: the program and the tests plug it in with an InProcessTransport, or offer it on a port.
///
/// It knows accounts and the journal. Each feature adds its own actions from its own source in this folder:
///
///     const bool KNOWN[] = {
///         StandInServer::Answer<CommunityExitOperation>([](auto& call, auto& request, auto& answer) {
///             SavedTeams& teams = call.Server.Saved.Get<SavedTeams>();
///             if (!teams.Has(request.Id)) throw StandInRefusal("No such team");
///             …
///         }),
///         StandInServer::OnInfo(AddTeam),
///     };
class StandInServer : public Counted {
public:
    // --- What features add ---

    template <class Op>
    static bool Answer(void (*action)(StandInCall&, const typename Op::Request&, typename Op::Response&)) {
        return AddAction(Op::Kind, [action](StandInCall& call, std::string_view json, BaseResponse& answer) {
            action(call, ReadJson<typename Op::Request>(json), static_cast<typename Op::Response&>(answer));
        });
    }
    /// Adds to the answer to "info_server": at every start, and when the player comes back.
    static bool OnInfo(void (*add)(StandInCall&, BaseApiResponse& answer));
    /// Hears each record of the journal once: {"req": {"action": "lvlend", …}, "res": {…}}. Also of what the
    /// device has refused, and then "res" has an "error". The answer is that of the whole upload.
    static bool OnJournal(void (*hear)(StandInCall&, const Json& record, BaseApiResponse& answer));
    /// Adds to the answer to an upload of the journal, after its records were heard.
    static bool AfterJournal(void (*add)(StandInCall&, BaseApiResponse& answer));
    /// Hears of each saved game that a device has uploaded. Points are learned here and not later: the next
    /// one may come at once, and lack an event that is over.
    static bool OnProfile(void (*hear)(StandInCall&));
    /// Hears of a player who is about to delete the account.
    static bool BeforeDeletion(void (*hear)(StandInCall&));
    /// For what happens by itself. It is saved with the next request.
    static bool EverySecond(void (*tick)(StandInServer&));

    // --- What they use ---

    const StandInRules Rules;
    StandInAccounts Accounts;
    SavedPieces Saved;           ///< of all players together; each account has its own too
    std::int64_t FirstStart = 0; ///< schedules count from here
    /// Until then this game was played with a former version, whose invented players had other habits and
    /// other levels. What has been seen of them holds.
    std::int64_t FormerPeopleUntil = 0;
    /// Seconds since 1970. The device's clock may be wrong by DeviceIsAhead.
    static std::int64_t Now();
    static inline std::int64_t DeviceIsAhead = 0;
    /// A little later than now while a clock that was set back has yet to come so far again.
    std::int64_t SeenUntil() const { return _seenUntil; }

    /// To whoever listens to the channel now.
    void Push(const std::string& channel, const BaseApiResponse& message);
    /// Of an invented player; use this in place of their own, which knows nothing of former versions.
    int WinsBetween(const InventedPlayer& player, std::int64_t from, std::int64_t to) const;
    int LevelOf(const InventedPlayer& player, std::int64_t when = Now()) const;
    /// What others see of a player, real or invented; none for a uid that nobody has.
    Maybe<ServerUser> CardOf(std::string_view uid);

    // --- Running it ---

    /// Without a folder nothing outlasts it.
    explicit StandInServer(const std::string& folder = "");
    /// In the game's data folder.
    static std::string UsualFolder();
    /// Requests of a batch, records of a journal, friends: no game sends more of them at once.
    static constexpr std::size_t MostAtOnce = 1000;

    enum class Caller { Stranger, OwnGame };
    /// The address may be whole, or begin at its path.
    HttpAnswer Handle(std::string_view address, std::string_view body, Caller caller = Caller::Stranger);
    /// Writes what has changed to the disk, as Handle does after each request. Whoever changes the server's
    /// records without a request calls this, or the next start may not know of the change. False when the
    /// disk doesn't take it. What a stranger may not have kept is a StandInRefusal.
    bool Save();
    /// The channels that a WebSocket's address asks for.
    static std::vector<std::string> ChannelsOf(std::string_view address);
    /// Any of them is a player's.
    bool KnowsChannelOf(std::string_view address) const;
    Event<const std::string& /*channel*/, const std::string& /*text*/> Pushed;

    struct ConfigFile {
        std::int64_t Version;
        std::string Text;
    };
    OrderedMap<std::string, ConfigFile> NewerFiles; ///< offered to devices that have older ones
    WebSocketSettings WebSocket{"127.0.0.1", 443, "push"};
    bool AsksForConsent = false; ///< of every new install
    bool AllowsConsole = false;
    bool SendsAdverts = false;   ///< one after each level, wherever the player is by then
    bool OffersContent = false;  ///< see StandInContent
    std::string OldestVersion;   ///< an application before it is told to update, and can't go on
    std::string NewEventVersion; ///< when set, all are told of an event that needs this version
    /// The endpoint or action of each request, and what it said or, unpacked, uploaded.
    Event<const std::string& /*what*/, std::string_view /*text*/> Heard;

    // --- For its own actions ---

    void AddToInfo(StandInCall& call, BaseApiResponse& answer) const;
    void HearJournal(StandInCall& call, const std::vector<Json>& records, BaseApiResponse& answer) const;
    void HearProfile(StandInCall& call) const;
    void DeleteAccount(StandInCall& call);

    RECORD(StandInServer);

private:
    using Action = std::function<void(StandInCall&, std::string_view json, BaseResponse& answer)>;
    struct Answered {
        std::string Uid, Request, Answer; ///< of the request only its digest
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
    std::int64_t _lastHour = 0; ///< is saved, and the accounts know the second: it would be written each time
    std::int64_t _setBackBy = 0; ///< the clock, in all
    const std::string _folder;
    bool _isLoaded = false;                   ///< else nothing is written
    KeptText _common;                         ///< all but the accounts
    std::map<std::string, KeptText> _players; ///< the accounts, by uid
    std::deque<Answered> _lastAnswered;       ///< the last few of each player, the newest at the end
};
