/*
 * Defines the operations that register a guest, fetch a profile, link the player to a social
 * network and ask for the server's address and settings. For an operation, the kind says where it
 * goes, the field tables tie members to JSON keys, and the constructor fills the request from its
 * arguments, the device or the current account keys. Some responses then limit their numbers in
 * `AfterRead`. The key strings are the contract with the server, so a member can be renamed freely
 * but its key can't.
 */
#include "net/operations/AccountOperations.h"

#include "config/StaticData.h"
#include "core/Game.h"
#include "core/SocialNetworkCode.h"
#include "engine/device/Analytics.h"
#include "engine/device/Device.h"
#include "engine/device/OutsideServices.h"
#include "foundation/BoolConverter.h"
#include "net/operations/DeviceInfo.h"
#include "net/operations/NullWhenEmpty.h"

namespace {
constexpr int LongestStart = 30; ///< seconds; a larger `WaitModel` is reduced to this

// Fills the part that both operations on auth.php have in common. The keys are those of the
// account that is current at the time of the call, so a change of account afterwards doesn't reach
// a request that was already built.
SocialAuthRequest SocialAuth(std::string authToken, std::string authSn) {
    const AccountKeys account = AccountKeys::Current();
    return {.AuthToken = std::move(authToken),
            .SocialNetwork = SocialNetworkCode::Network,
            .AuthSn = std::move(authSn),
            .Uid = account.Uid,
            .AuthKey = account.AuthKey,
            .MobileUid = account.MobileUid,
            .MobileAuthKey = account.MobileAuthKey};
}
} // namespace

OPERATION_KIND(RegisterOperation, "", {.File = "reg_guest.php"});
RECORD_FIELDS(RegisterOperation::Request, KEY("af", AttributionData).OmitNull(),
              KEY("af_id", AttributionId).OmitNull(), KEY("sn", SocialNetwork).As(NullWhenEmpty),
              FIELD(advertising_id).OmitNull(), FIELD(fl_uid).OmitNull(), FIELD(fl_auth_key).OmitNull(),
              FIELD(model).OmitNull(), KEY("test", Test).OmitNull(), KEY("ver", Version).As(NullWhenEmpty),
              KEY("grp", Group));
// The mobile uid and key that come back here are the same pair, under the same JSON keys, that
// `GetProfileOperation` sends to identify the player.
RECORD_FIELDS_FROM(RegisterOperation::Response, BaseResponse, KEY("muid", MobileUid),
                   KEY("mauth_key", MobileAuthKey), KEY("wait_model", WaitModel), KEY("gdpr", Gdpr));

void RegisterOperation::Response::AfterRead() {
    // 45 becomes 30 and -5 becomes 0, so a number from the server can neither prolong the start
    // without limit nor be negative.
    WaitModel = std::clamp(WaitModel, 0, LongestStart);
}

// Delegates to the constructor that takes a finished request. The attribution service must exist
// by now, because its device id is read here. Static data may still be absent, and the group is
// then 0. `advertising_id` isn't among the values set here.
RegisterOperation::RegisterOperation(std::string socialNetwork, Json attributionData, std::string accountUid,
                                     std::string accountAuthKey, std::string test)
    : RegisterOperation(Request{.AttributionData = std::move(attributionData),
                                .AttributionId = OutsideServices::All().attribution->DeviceId(),
                                .SocialNetwork = std::move(socialNetwork),
                                .fl_uid = std::move(accountUid),
                                .fl_auth_key = std::move(accountAuthKey),
                                .model = Device::About().model,
                                .Test = std::move(test),
                                .Version = Device::About().version,
                                .Group = Game::Static ? Game::Static->Group : 0}) {}

OPERATION_KIND(GetProfileOperation, "", {.File = "get_profile.php"});
RECORD_FIELDS(GetProfileOperation::Request, KEY("sn", SocialNetwork).As(NullWhenEmpty),
              KEY("muid", MobileUid).As(NullWhenEmpty), KEY("mauth_key", MobileAuthKey).As(NullWhenEmpty),
              KEY("hw", Hardware).OmitNull(), KEY("ver", Version).As(NullWhenEmpty));
// The request carries the mobile keys, and the answer brings the uid and key of the account
// itself.
RECORD_FIELDS_FROM(GetProfileOperation::Response, BaseResponse, KEY("uid", Uid), KEY("auth_key", AuthKey));

GetProfileOperation::GetProfileOperation(std::string socialNetwork, std::string mobileUid,
                                         std::string mobileAuthKey, std::string hardware)
    : GetProfileOperation(Request{.SocialNetwork = std::move(socialNetwork),
                                  .MobileUid = std::move(mobileUid),
                                  .MobileAuthKey = std::move(mobileAuthKey),
                                  .Hardware = std::move(hardware),
                                  .Version = Device::About().version}) {}

// One table serves both operations on auth.php. They fill different members, and `OmitDefault`
// keeps those left at their defaults out of the request.
RECORD_FIELDS(SocialAuthRequest, KEY("code", Code).OmitDefault(), KEY("auth_token", AuthToken).OmitDefault(),
              KEY("sn", SocialNetwork).OmitDefault(), KEY("auth_sn", AuthSn).OmitDefault(),
              KEY("info", Info).OmitDefault(), KEY("uid", Uid).OmitDefault(),
              KEY("auth_key", AuthKey).OmitDefault(), KEY("muid", MobileUid).OmitDefault(),
              KEY("mauth_key", MobileAuthKey).OmitDefault());

// The fields common to both answers from auth.php. The two responses below build on this table and
// add their own keys, so a change here affects both.
RECORD_FIELDS_FROM(SocialAuthResponse, BaseResponse, KEY("uid", Uid), KEY("auth_key", AuthKey),
                   KEY("level", Level), KEY("fn", FirstName), KEY("rt", LastOnline), KEY("exp", Exp),
                   KEY("avatar", Avatar));

OPERATION_KIND(GetSNUserInfoOperation, "", {.File = "auth.php"});
RECORD_FIELDS_FROM(GetSNUserInfoOperation::Response, SocialAuthResponse, KEY("money", Money));

GetSNUserInfoOperation::GetSNUserInfoOperation(std::string authToken, std::string authSn)
    : GetSNUserInfoOperation(SocialAuth(std::move(authToken), std::move(authSn))) {
    // `LinkToSNOperation` sends the same type of request to the same script without setting
    // `Info`, so this value has to be set after the common part is filled.
    RequestObject().Info = 1;
}

OPERATION_KIND(LinkToSNOperation, "", {.File = "auth.php"});
RECORD_FIELDS_FROM(LinkToSNOperation::Response, SocialAuthResponse, KEY("files", Files),
                   KEY("profile", Profile), KEY("serv_global", Global));

LinkToSNOperation::LinkToSNOperation(std::string currentUid, std::string authToken, std::string authSn)
    : LinkToSNOperation(SocialAuth(std::move(authToken), std::move(authSn))) {
    // Replaces the uid that `SocialAuth` has taken from the current account. The auth key and the
    // mobile keys stay as they were filled in there.
    RequestObject().Uid = std::move(currentUid);
}

OPERATION_KIND(UpdateLinkOperation, "", {.File = "update_link.php"});
RECORD_FIELDS(UpdateLinkOperation::Request, KEY("uid", Uid).OmitDefault(),
              KEY("auth_key", AuthKey).OmitDefault(), KEY("muid", MobileUid).OmitDefault(),
              KEY("mauth_key", MobileAuthKey).OmitDefault(), KEY("need_profile", NeedProfile).OmitDefault(),
              KEY("sn", SocialNetwork).OmitDefault());
RECORD_FIELDS_FROM(UpdateLinkOperation::Response, BaseResponse, KEY("profile", Profile).OmitNull(),
                   KEY("serv_global", Global).OmitNull());

// The delegated constructor gets only what doesn't depend on the account. The four keys are then
// copied from a single `AccountKeys::Current()`, so that they belong to the same account.
UpdateLinkOperation::UpdateLinkOperation(bool needProfile)
    : UpdateLinkOperation(Request{.NeedProfile = needProfile, .SocialNetwork = SocialNetworkCode::Network}) {
    const AccountKeys account = AccountKeys::Current();
    Request& request = RequestObject();
    request.Uid = account.Uid;
    request.AuthKey = account.AuthKey;
    request.MobileUid = account.MobileUid;
    request.MobileAuthKey = account.MobileAuthKey;
}

OPERATION_KIND(GetServerOperation, "server", {.Options = {.NeedShowWindowError = true}});
REQUEST_FIELDS(GetServerOperation::Request, KEY("deviceInfo", DeviceInfo),
               KEY("clean_seq", CleanSeq).OmitDefault(), KEY("saves", Saves).OmitDefault());
RESPONSE_FIELDS(GetServerOperation::Response, KEY("server", ServerAddress), KEY("native_quit", NativeQuit),
                KEY("crashlog_tm", CrashlogDelay), KEY("partsurl", PartsUrl),
                KEY("addressables", CatalogsUrl), KEY("preload_catalogs", PreloadCatalogs), KEY("fps", Fps),
                KEY("ping_int", PingInterval), KEY("logs_batch", LogsBatch),
                KEY("req_timeout", RequestTimeout), KEY("profile_update_actions", ProfileUpdateActions),
                KEY("wait_model", WaitModel).OmitDefault(), KEY("langs", Langs).OmitDefault(),
                KEY("fb_delete", FbDelete).OmitDefault().As(BoolConverter), KEY("wss", WebSocket),
                KEY("crash_url", CrashUrl), KEY("max_crash_for_session", MaxCrashForSession));

// Brings the numbers from the server into ranges the game can work with. Optional values that the
// server didn't send stay unset, so users can still tell them from a value that was sent.
void GetServerOperation::Response::AfterRead() {
    const auto keep = [](int& value, int least, int most) {
        // Only positive values are limited: for `Fps`, 10 becomes 20 and 240 becomes 120, but 0
        // and negative numbers pass unchanged. Code that reads these members must therefore expect
        // them.
        if (value > 0) value = std::clamp(value, least, most);
    };
    keep(Fps, 20, 120);
    keep(PingInterval, 5, 3600); // a negative interval stays, and means no pings
    keep(CrashlogDelay, 1, 86400);
    keep(MaxCrashForSession, 1, 100);
    if (LogsBatch) keep(*LogsBatch, 1, 1000);
    if (RequestTimeout) keep(*RequestTimeout, 5, 60);
    // Here `keep` wouldn't do, as it lets negative numbers pass: -5 has to become 0. The upper
    // limit is the same as in the answer to a registration.
    if (WaitModel) WaitModel = std::clamp(*WaitModel, 0, LongestStart);
}

// The device is described when the operation is constructed, so the request shows its state at
// that moment.
GetServerOperation::GetServerOperation(bool cleanSeq, std::vector<std::string> saves)
    : GetServerOperation(
          Request{.DeviceInfo = DeviceInfo::Describe(), .CleanSeq = cleanSeq, .Saves = std::move(saves)}) {}

// Of these four, only `Plain` is left out when it has its default value.
RECORD_FIELDS(WebSocketSettings, KEY("host", Host), KEY("port", Port), KEY("vhost", VirtualHost),
              KEY("plain", Plain).OmitDefault());
