// The stand-in server's basic actions, such as connecting, uploading the journal or the saved game, and
// updating configuration files.

#include "engine/data/Unicode.h"
#include "foundation/Format.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/ActionOf.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/LogOperations.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/UserOperations.h"
#include "net/operations/WheelOperations.h"
#include "net/rules/SaveHistory.h"
#include "net/rules/SavedGameComparison.h"
#include "profile/PlayerLook.h"
#include "profile/UserSettings.h"
#include "service/StaticDataUpdater.h"
#include "standin/StandInContent.h"
#include "standin/StandInServer.h"
#include "standin/UploadActions.h"
#include "standin/events/EventCalendar.h"

namespace {
void TellOfOtherSave(StandInCall& call, BaseApiResponse& answer) {
    const SaveHistory history = SaveHistory::Of(*call.Account.Profile);
    answer.ProfileChanged = true;
    answer.RemoteProfile = ServerRemoteUser{.level = std::max(call.Account.SavedLevel(), 1),
                                            .fn = call.Account.Name,
                                            .rt = static_cast<int>(call.Account.Profile->LastActionTime),
                                            .money = call.Account.Money(*call.Server.Rules.Items),
                                            .saves = history.Saves,
                                            .played_save = history.PlayedSave};
}

/// Sends the server's whole saved game, which is newer than the device's.
void SendNewerSave(StandInCall& call, BaseApiResponse& answer) {
    ServerServer& own = answer.Server[call.Account.Uid];
    own.Profile = call.Account.Profile;
    own.ServerGlobal = EventCalendar::SavedGame(call.Account, call.Now);
    TellOfOtherSave(call, answer);
}

void TellSettings(StandInCall& call, const GetServerOperation::Request& request,
                  GetServerOperation::Response& answer) {
    // The device's journal was empty at the start, so its records may be numbered from 1 again.
    if (request.CleanSeq) {
        call.Account.LastSequences[request.Muid] = 0;
        if (call.Account.HasNewerProfileThan(request.Saves)) SendNewerSave(call, answer);
    }
    if (call.Account.Profile) answer.Server[call.Account.Uid].Look = PlayerLook::Of(*call.Account.Profile);
    answer.WebSocket = call.Server.WebSocket;
    if (call.Server.OffersContent) {
        const WebSocketSettings& own = call.Server.WebSocket;
        answer.CatalogsUrl = Format("http://{}:{}{}", own.Host, own.Port, StandInContent::Folder);
        answer.PreloadCatalogs = {StandInContent::Catalogue};
    }
    answer.LogsBatch = 50;
    answer.MaxCrashForSession = 20;
    answer.ProfileUpdateActions = UploadActions;
}

void BeginSession(StandInCall& call, const ServerUserInfoOperation::Request& request,
                  BaseApiResponse& answer) {
    if (!request.Relogin || !request.Ssk) {
        answer.Fstssk = ++call.Account.SessionKey;
    } else if (request.Ssk != call.Account.SessionKey) {
        answer.Ssk = call.Account.SessionKey; // tells this device that the game now runs on another one
        return;
    }
    // A browser page, whose social network has signed the player in.
    if (request.Muid.empty()) call.Account.HasSignIn = true;
    if (call.Account.HasNewerProfileThan(request.Saves)) TellOfOtherSave(call, answer);
    answer.User.Make().SocketChannels["user"] = call.Account.Channel();
    call.Server.AddToInfo(call, answer);
}

void TakeJournal(StandInCall& call, const LogQueriesOperation::Request& request, BaseApiResponse& answer) {
    if (request.Logs.size() > StandInServer::MostAtOnce)
        throw StandInRefusal("The journal has too many records");
    std::vector<Json> news;
    for (const RawJson& text : request.Logs) {
        Json record = Json::Parse(text.text);
        if (const std::int64_t sequence = record["req"]["seq"].Integer();
            !request.Muid.empty() && sequence > 0) {
            std::int64_t& last = call.Account.LastSequences[request.Muid];
            if (sequence <= last) continue; // the server already has this record
            last = sequence;
        }
        ServerUser user;
        std::string error;
        // A device that was offline may send old records, whose level is lower than the account's.
        const int level = call.Account.Level;
        if (record["res"]["user"] && ReadJson(record["res"]["user"].Print(), user, error))
            call.Account.Learn(user);
        call.Account.Level = std::max(call.Account.Level, level);
        news.push_back(std::move(record));
    }
    call.Server.HearJournal(call, news, answer);
}

/// Takes a new name, picture, frame or on/off setting from the journal into the server's saved game, because
/// uploaded games may still have the old ones.
void HearLook(StandInCall& call, const Json& record, BaseApiResponse&) {
    const Json& request = record["req"];
    StandInAccount& account = call.Account;
    if (request["action"].Text() == SettingsSetOperation::Kind.Action) {
        for (const auto& [key, isOn] : UserSettings::Switches())
            if (const Json& chosen = request["sett"][key]; chosen.IsInteger()) account.Switches[key] = chosen;
    } else if (request["action"].Text() == UserNameOperation::Kind.Action) {
        UserNameOperation::Request look;
        if (std::string error; !ReadJson(request.Print(), look, error)) return;
        if (!look.FirstName.empty()) account.Rename(look.FirstName);
        if (look.AvatarId) account.AvatarId = look.AvatarId;
        if (look.AvatarFrameId) account.FrameId = look.AvatarFrameId;
    } else {
        return;
    }
    account.SaveLook();
}

/// Replaces the server's saved game by an uploaded one. An uploaded game that lacks the id of the server's
/// newest upload isn't taken: the answer then describes the server's game.
void KeepProfile(StandInCall& call, const Maybe<ServerUser>& user, const Maybe<ServerGlobalData>& global,
                 BaseApiResponse& answer) {
    StandInAccount& account = call.Account;
    if (!user) throw StandInRefusal("No profile");
    // A former version uploaded saved games without an upload id. If such a game has progress or purchases
    // that the new upload lacks, the game gets an id here, so that the new upload doesn't replace it.
    if (account.Profile && SaveHistory::Of(*account.Profile).Saves.empty() &&
        SavedGameComparison::IsFurther(*account.Profile, *user))
        account.AddSaveId();
    if (account.HasNewerProfileThan(SaveHistory::Of(*user).Saves)) return TellOfOtherSave(call, answer);
    account.Profile = user;
    account.Global = global;
    account.Learn(*user);
    account.SaveLook();
    call.Server.HearProfile(call);
}

void SendFiles(StandInCall& call, const UpdateStaticDataOperation::Request& request,
               NotJsonResponse& answer) {
    std::int64_t model = 1;
    std::string files;
    for (const FileWithVersion& has : request.Files) {
        const StandInServer::ConfigFile* file = call.Server.NewerFiles.Find(has.Name);
        if (!file || file->Version <= has.Ver) continue;
        model = std::max(model, file->Version);
        files += has.Name + ";" + std::to_string(file->Version) + ";" +
                 std::to_string(Utf16Length(file->Text)) + "\n" + file->Text;
    }
    answer.ResponseText = std::to_string(model) + ";" + std::to_string(call.Server.FirstStart) + "\n" + files;
}

/// Answers a request that tells the server something it has no use for. Such a request still counts as a sign
/// that the player is online.
constexpr auto Acknowledge = [](StandInCall&, const auto&, auto&) {};

const bool KNOWN[] = {
    StandInServer::Answer<GetServerOperation>(TellSettings),
    StandInServer::Answer<ServerUserInfoOperation>(BeginSession),
    StandInServer::Answer<LogQueriesOperation>(TakeJournal),
    StandInServer::OnJournal(HearLook),
    StandInServer::Answer<UpdateStaticDataOperation>(SendFiles),
    StandInServer::Answer<SendUserProfileToServerOperation>(
        [](StandInCall& call, const auto& request, auto& answer) {
            KeepProfile(call, request.User, request.Global, answer);
        }),
    StandInServer::Answer<SaveUserInfoOperation>([](StandInCall& call, const auto& request, auto& answer) {
        if (request.Data && request.Data->User) // a new player has no saved game yet
            KeepProfile(call, request.Data->User, request.Data->Global, answer);
    }),
    StandInServer::Answer<LoadUserOperation>([](StandInCall& call, const auto&, auto& answer) {
        answer.User = call.Account.Profile;
        answer.Global = EventCalendar::SavedGame(call.Account, call.Now);
    }),
    StandInServer::Answer<DeleteProfileOperation>([](StandInCall& call, const auto&, auto& answer) {
        call.Server.DeleteAccount(call);
        answer.Success = true;
    }),
    StandInServer::Answer<OnlineOperation>(Acknowledge),
    StandInServer::Answer<FBDeleteConfirmOperation>(Acknowledge),
    StandInServer::Answer<InitOfferOperation>(Acknowledge),
    StandInServer::Answer<GashaponWinOperation>(
        [](StandInCall&, const auto&, auto& answer) { answer.rs = 1; }),
};
} // namespace
