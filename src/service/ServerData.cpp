#include "service/ServerData.h"

#include "core/GameLogger.h"
#include "core/Screens.h"
#include "core/Settings.h"
#include "core/SoundManager.h"
#include "events/GlobalData.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/OfferOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"
#include "service/local/LocalServiceProvider.h"

namespace {
/// The time of the last session belongs to the profile that is going.
struct SessionTimePause {
    SessionTimePause() { LocalServiceProvider::SaveLastSessionTimeAvailable = false; }
    ~SessionTimePause() { LocalServiceProvider::SaveLastSessionTimeAvailable = true; }
};
} // namespace

void ServerData::Update(const OrderedMap<std::string, ServerServer>& serverData, bool byServer, bool isSync) {
    const ServerServer* own = Game::User ? serverData.Find(Game::User->Uid()) : nullptr;
    if (!own) return;
    if (own->Drop) Game::User->OnServerDrop(own->Drop);
    if (own->Profile) TakeProfile(own->Profile, own->ServerGlobal, isSync).Close();
    for (const auto& message : own->ServerMessages)
        if (message.Get("action") == "gamelogs") SendGameLogs();
    if (own->Offers && byServer) UpdateOffers(own->Offers);
}

Promise<> ServerData::TakeProfile(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global, bool isSync) {
    std::optional<SessionTimePause> pause(std::in_place);
    const auto answer = co_await Game::ServiceProvider->RequestPromise(
        LocalSaveServerProfileOperation(std::move(profile), std::move(global), isSync));
    if (!answer->Error.empty())
        throw std::runtime_error("The server's profile was refused: " + answer->Error);
    if (!Game::IsLoaded) co_return; // the load that runs reads the new one
    if (answer->IsSyncProfile()) {
        pause.reset();
        co_await Screens::ShowInfo("Update", "Profile Updated!", Game::Localize("ok"));
        if (Game::Server.Get() != this || !Game::IsLoaded) co_return;
        ClearAndApply(*answer);
        ProfileUpdated.Raise();
        co_return;
    }
    if (Game::Global) Game::Global->Dispose();
    Game::Global = Make<GlobalData>();
    ClearAndApply(*answer);
    Game::Reload(true, true);
}

void ServerData::ClearAndApply(const BaseApiResponse& answer) {
    if (Game::User->Settings) Game::User->Settings->Clear();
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
