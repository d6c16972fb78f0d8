// The part of MobileServiceProvider that applies the server's settings, such as addresses, limits and the
// frame rate.

#include "core/Game.h"
#include "core/GameLogger.h"
#include "engine/time/Clock.h"
#include "foundation/AssetsManager.h"
#include "net/query/LogUploader.h"
#include "net/query/QueryManager.h"
#include "net/query/QueryManagerAsync.h"
#include "profile/UserData.h"
#include "service/JournalUploader.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "social/push/UserSockets.h"

/// Returns the address `next`, which the server has named, or "" if the program must not change to it from
/// `present`.
static std::string Followed(const std::string& present, const std::string& next) {
    if (next.empty() || ServerAddress::MayFollow(present, next)) return next;
    LogWarning("[MobileServiceProvider] The server's new address is refused: " + next);
    return "";
}

void MobileServiceProvider::ApplyServerSettings(const GetServerOperation::Response& answer) {
    if (Game::GameLogger) {
        const std::string logs = Followed(Server(), answer.CrashUrl);
        Game::GameLogger->Init(answer.MaxCrashForSession, logs.empty() ? nullptr : Make<LogUploader>(logs));
    }
    if (answer.CrashlogDelay > 0) GameLogger::CrashlogDelay = answer.CrashlogDelay;

    AssetsManager::PARTS_URL = answer.PartsUrl;
    AssetsManager::ResourcesLoadServerPath = answer.CatalogsUrl;
    AssetsManager::PreloadCatalogs = answer.PreloadCatalogs;
    // The start doesn't wait for these catalogues.
    if (!answer.PreloadCatalogs.empty())
        AssetsManager::Create()->Loader->LoadAdditionContentCatalog(AssetsManager::PreloadCatalogs);
    if (answer.WaitModel) WaitLoadModelTime = *answer.WaitModel;
    if (answer.Fps > 0) Clock::SetFrameRate(answer.Fps);

    if (const std::string next = Followed(Server(), answer.ServerAddress); !next.empty()) SetServer(next);
    if (answer.RequestTimeout > 0)
        QueryManager->DefaultRequestTimeout = AsyncQueryManager->DefaultRequestTimeout =
            *answer.RequestTimeout;
    if (answer.LogsBatch > 0) Journal->MaxLogsPerReq = *answer.LogsBatch;
    if (!answer.ProfileUpdateActions.empty()) Profile->ProfileUpdateActions = answer.ProfileUpdateActions;

    if (answer.PingInterval != 0 && Game::User && Game::User->Sockets)
        Game::User->Sockets->PingInterval = answer.PingInterval;
    if (answer.WebSocket) UserSockets::Init(*answer.WebSocket);
}
