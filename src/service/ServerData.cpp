#include "service/ServerData.h"

#include "config/Settings.h"
#include "config/SoundManager.h"
#include "core/GameLogger.h"
#include "core/Screens.h"
#include "engine/time/Streams.h"
#include "events/GlobalData.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/OfferOperations.h"
#include "offers/store/SocialPurchase.h"
#include "platform/PlatformMobile.h"
#include "profile/PlayerLook.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "service/JournalUploader.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"

namespace {
/// While an object of this class exists, saving the profile leaves the time of the player's last action as it
/// is.
struct SessionTimePause {
    SessionTimePause() { LocalServiceProvider::SaveLastSessionTimeAvailable = false; }
    ~SessionTimePause() { LocalServiceProvider::SaveLastSessionTimeAvailable = true; }
};
} // namespace

void ServerData::Update(const OrderedMap<std::string, ServerServer>& serverData, bool byServer, bool isSync) {
    const ServerServer* own = Game::User ? serverData.Find(Game::User->Uid()) : nullptr;
    if (!own) return;
    if (own->Drop) Game::User->OnServerDrop(own->Drop);
    // The profile is usually saved when these rewards are credited. While the game loads, the crediting has
    // to wait, so the profile is saved here.
    if (own->Drop && !byServer && !Game::IsLoaded && MobileServiceProvider::Current())
        MobileServiceProvider::Current()->Local->Commit();
    if (own->Profile)
        TakeProfile(own->Profile, own->ServerGlobal, isSync);
    else if (own->Look && byServer)
        TakeLook(own->Look);
    for (const auto& message : own->ServerMessages)
        if (message.Get("action") == "gamelogs") SendGameLogs();
    if (own->Offers && byServer) UpdateOffers(own->Offers);
    if (own->Transactions && byServer && Game::Mobile && Game::Mobile->SocialPurchase)
        Game::Mobile->SocialPurchase->OnServerPaymentTransaction(own->Transactions);
}

Promise<> ServerData::TakeProfile(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global, bool isSync) {
    std::optional<SessionTimePause> pause(std::in_place);
    const ServerItems formerItems = Game::ServiceProvider->Data()->GetItems();
    PlayerLook::Save(UnheardLook(), *profile);
    if (const MobileServiceProvider* gateway = MobileServiceProvider::Current()) {
        SaveHistory history = SaveHistory::Of(*profile);
        history.AddFormer(gateway->Local->History());
        history.WriteTo(*profile);
    }
    const auto answer = co_await Game::ServiceProvider->RequestPromise(
        LocalSaveServerProfileOperation(std::move(profile), std::move(global), isSync));
    if (!answer->Error.empty())
        throw std::runtime_error("The server's profile was refused: " + answer->Error);
    if (!Game::User->Items) co_return; // the running load has yet to read the profile

    if (!Game::IsLoaded) {
        // The game is still loading, and has already read the former profile. It gets the new profile now,
        // because the next steps of the load depend on the player's level.
        ClearAndApply(formerItems);
        co_await Game::GameLoadingPromise.EitherWay();
        co_await Streams::NextFrame();
        if (IsReplaced()) co_return;
    }
    if (answer->IsSyncProfile()) {
        pause.reset();
        co_await Screens::ShowInfo("Update", "Profile Updated!", Game::Localize("ok"));
        if (IsReplaced()) co_return;
        ClearAndApply(formerItems);
        ProfileUpdated.Raise();
        co_return;
    }
    if (Game::Global) Game::Global->Dispose();
    Game::Global = Make<GlobalData>();
    ClearAndApply(formerItems);
    Game::Reload(true, true);
}

Json::Map ServerData::UnheardLook() {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    const ServerUser* saved = gateway ? gateway->Data()->User.Get() : nullptr;
    if (!ProfileStore::IsUsable(saved)) return {};
    const Json::Map own = PlayerLook::Of(*saved);
    Json::Map unheard;
    for (const RawJson& record : gateway->Journal->Waiting())
        for (const std::string& key : PlayerLook::ChangedBy(record))
            if (const Json* value = own.Find(key)) unheard[key] = *value;
    return unheard;
}

/// Takes over the name, picture and on/off settings that the player has changed on another device.
void ServerData::TakeLook(const Json::Map& look) {
    const MobileServiceProvider* gateway = MobileServiceProvider::Current();
    const ServerUser* saved = gateway ? gateway->Data()->User.Get() : nullptr;
    if (!ProfileStore::IsUsable(saved)) return;
    const Json::Map own = PlayerLook::Of(*saved), unheard = UnheardLook();
    Json::Map news;
    for (const auto& [key, value] : look)
        if (value != own.Get(key) && !unheard.Find(key)) news[key] = value;
    if (news.Empty()) return;
    const SessionTimePause pause;
    const LocalSaveServerLookOperation operation(news);
    // The running load reads the saved profile later, so nothing has to be applied here.
    if (!Game::User->Items) return void(Game::ServiceProvider->RequestPromise(operation));
    SendAndApply(operation);
    if (Game::Sound) Game::Sound->OnActivate();
}

/// True if the game isn't loaded, or was loaded anew. A new load reads the profile by itself.
bool ServerData::IsReplaced() const {
    return Game::Server.Get() != this || !Game::IsLoaded;
}

/// Applies the device's saved profile to the running game, because that profile may be newer than the one in
/// the server's answer.
void ServerData::ClearAndApply(const ServerItems& formerItems) {
    BaseApiResponse answer;
    answer.IsLocal = true;
    answer.User = Game::ServiceProvider->Data()->User;
    // Sets former items to 0 if the saved profile lacks them. Otherwise `Game::User` would keep them.
    ServerItems& items = answer.GetItems();
    for (const auto& [id, count] : formerItems)
        if (!items.Find(id)) items[id] = 0;

    Game::User->Settings->Clear();
    ApplyOrThrow(answer);
    if (Game::Sound) Game::Sound->OnActivate();
}

void ServerData::SendGameLogs() {
    if (Game::PlayField) Game::PlayField->LogAllForDebug();
    if (Game::User->Items) Game::User->Items->LogAllForDebug();
    if (Game::GameLogger) Game::GameLogger->SendLogs(false, LogType::COMMON, true);
}

void ServerData::UpdateOffers(const OrderedMap<int, Json>& offers) {
    if (Game::Settings && Game::Settings->USE_MULTI_OFFERS_UPDATER) {
        Game::ServiceProvider->RequestPromise(OfferMultiUpdateOperation(offers));
        return;
    }
    for (const auto& [id, offer] : offers)
        Game::ServiceProvider->RequestPromise(OfferUpdateOperation(id, offer));
}
