/*
 * Fills the data that goes with every action and lays out its JSON. FillEnvelope takes a snapshot
 * of the account, the clocks and the session, UpdateByAdOptions adds a watched advert,
 * PrepareToSend adds the last window, and SetAsMulti empties what a batch states once.
 */
#include "net/operations/BaseApiRequest.h"

#include "config/StaticData.h"
#include "core/Game.h"
#include "core/SocialNetworkCode.h"
#include "engine/device/Device.h"
#include "engine/time/Clock.h"
#include "foundation/GameTime.h"
#include "net/ServerLogs.h"
#include "net/operations/AdOptions.h"

FieldTable BaseApiRequest::Table(const char* name, FieldRows own, FieldRows late) {
    static constexpr FieldRows situation = {
        FIELD(tp).OmitDefault(),
        FIELD(adp_id).OmitDefault(),
        KEY("stm", AdShowTime).OmitDefault(),
        KEY("loc", CurrentLocation).OmitDefault(),
        KEY("ssk", Ssk).OmitDefault(),
        KEY("ad_params", AdvertParams).OmitDefault(),
    };
    static constexpr FieldRows sender = {
        KEY("seq", Sequence).OmitDefault(),   KEY("uid", Uid).OmitDefault(),
        KEY("muid", Muid).OmitDefault(),      KEY("auth_key", AuthKey).OmitDefault(),
        KEY("action", Action).OmitDefault(),  KEY("sn", SocialNetwork).OmitDefault(),
        KEY("tm", Time).OmitDefault(),        KEY("srv_tm", ServerTime).OmitDefault(),
        KEY("grp", Group).OmitDefault(),      KEY("ver", Version).OmitDefault(),
        KEY("win", LastWindow).OmitDefault(), KEY("user_state", UserState).OmitDefault(),
    };
    // Each round of the loop builds a new table on top of the former one, so the order in the JSON
    // is own, situation, late, sender. A request whose only own row is `id` thus begins with id,
    // tp, adp_id and has seq, uid and the rest of the sender after ad_params.
    FieldTable table(name, nullptr, 0, own);
    for (const FieldRows rows : {situation, late, sender}) table = FieldTable(name, &table, 0, rows);
    return table;
}

REQUEST_FIELDS(BaseApiRequest);

BaseApiRequest::BaseApiRequest() = default;

void BaseApiRequest::FillEnvelope(std::string action) {
    AccountKeys account = AccountKeys::Current();
    Action = std::move(action);
    Version = Device::About().version;
    Uid = std::move(account.Uid);
    Muid = std::move(account.MobileUid);
    AuthKey = std::move(account.AuthKey);
    SocialNetwork = SocialNetworkCode::Network;
    Time = Clock::Utc();
    // The group is 0 as long as there is no static data.
    Group = Game::Static ? Game::Static->LoadedGroup() : 0;
    ServerTime = GameTime::ServerTime();
    Ssk = Game::SessionKey;
    CurrentLocation = GetCurrentLocation();
    UserState = GetUserState();
}

void BaseApiRequest::UpdateByAdOptions(const AdOptions* adOptions) {
    if (!adOptions) return;
    adp_id = adOptions->Adp_id;
    AdShowTime = adOptions->Stm;
    tp = adOptions->Tp;
    AdvertParams = adOptions->AdvertParams;
}

void BaseApiRequest::PrepareToSend() {
    // If no window is known, LastWindow keeps the value it had.
    if (std::string window = ServerLogs::GetLastWindow(); !window.empty()) LastWindow = std::move(window);
}

void BaseApiRequest::SetAsMulti() {
    // The rows of these four have OmitDefault, so once they are empty they drop out of the JSON.
    // Muid is kept.
    Version = Uid = AuthKey = SocialNetwork = "";
}
