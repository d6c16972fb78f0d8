/*
 * Posts a packed log to the server, with the account, network and game version in the address, and
 * notes the result only in the local log.
 */
#include "net/query/LogUploader.h"

#include "core/SocialNetworkCode.h"
#include "engine/data/Encoding.h"
#include "engine/device/Device.h"
#include "net/Transport.h"
#include "net/operations/BaseApiRequest.h"
#include "net/query/ServerAddress.h"

void LogUploader::SendLog(LogType type, const std::string& logText, const std::string& name) {
    if (logText.empty() || _server.empty()) return;
    ServerAddress::Query query{{"uid", AccountKeys::Current().Uid},
                               {"sn", SocialNetworkCode::Network},
                               {"ver", Device::About().version}};
    if (!name.empty()) query.emplace_back("name", name);
    query.push_back(ServerAddress::Rnd());

    // Only `CRASH` goes to the crash script; every other type goes to the game log.
    const HttpRequest request{.address = ServerAddress::Of(
                                  _server, type == LogType::CRASH ? "crash_log.php" : "gamelog.php", query),
                              .method = "POST",
                              .body = GzipPack(logText),
                              .contentType = "application/octet-stream"};
    LogMessage("[QueryManager] Send Log " + (name.empty() ? "" : name + " ") + "-> " + request.address);
    // The callback captures nothing, because the uploader may be gone when the answer comes:
    // `QueryManager::SendLog` makes one for a single call.
    Transport::Current().Send(request).Then([](const HttpAnswer& answer) {
        LogMessage("[QueryManager] SendLog Completed with: " +
                   (answer.error.empty() ? "OK" : "Error " + answer.error));
    });
}
