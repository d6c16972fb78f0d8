#include "app/ServerChoice.h"

#include "config/StaticData.h"
#include "core/BuildSettings.h"
#include "core/Game.h"
#include "devtools/HostingPage.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "engine/net/Network.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "flow/start/DataLoaderSocial.h"
#include "flow/start/GameEntry.h"
#include "net/query/ServerAddress.h"
#include "standin/InProcessTransport.h"
#include "standin/StandInPort.h"

#include <cerrno>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <iostream>
#include <thread>
#include <unistd.h>

// The text is stored even if the result is false. A missing final slash is added.
bool ServerChoice::SetAddress(std::string text) {
    address = text.ends_with('/') ? text : text + "/";
    return ServerAddress::MayFollow("", address);
}

bool ServerChoice::AddOrder(std::string_view word) {
    static constexpr const char* FutureVersion = "99.0";
    static constexpr std::pair<std::string_view, void (*)(StandInServer&)> known[] = {
        {"console", [](StandInServer& server) { server.AllowsConsole = true; }},
        {"advert", [](StandInServer& server) { server.SendsAdverts = true; }},
        {"catalogue", [](StandInServer& server) { server.OffersContent = true; }},
        {"consent", [](StandInServer& server) { server.AsksForConsent = true; }},
        {"update", [](StandInServer& server) { server.OldestVersion = FutureVersion; }},
        {"event-update", [](StandInServer& server) { server.NewEventVersion = FutureVersion; }},
    };
    // `emplace_back` returns the new element, a function pointer that isn't null, so a known word
    // gives true.
    for (const auto& [name, order] : known)
        if (name == word) return orders.emplace_back(order);
    return false;
}

// Offline or with a server's address, another transport is in use; the cast then gives null, and
// the orders have no effect.
void ServerChoice::GiveOrders() const {
    if (const auto* way = dynamic_cast<InProcessTransport*>(&Transport::Current()))
        for (const auto order : orders) order(*way->Server);
}

void ServerChoice::UseDataFolder() const {
    if (dataFolder.empty()) return;
    // Adding an empty name ends the path with a slash, which `parent_path` removes again after the
    // path is normalized. So "data", "data/" and "old/../data" all give the same folder.
    const std::string folder = (std::filesystem::absolute(dataFolder) / "").lexically_normal().parent_path();
    Files::MakeFolder(folder);
    // Opening files in a folder takes the right to enter it as well as the right to write.
    if (access(folder.c_str(), W_OK | X_OK) != 0)
        throw FileError("Can't write into " + folder + ": " + std::strerror(errno));
    Folders::SetPersistent(folder);
    Folders::SetCache(folder + "/cache");
}

/// Throws if another stand-in server uses the same folder, because each would overwrite what the other has
/// saved.
static void ClaimServerState() {
    Files::MakeFolder(Folders::Persistent());
    // Static, so the lock is held until the program ends, and a second call in the same process
    // finds its own claim.
    static const auto claim = Files::Claim(StandInServer::UsualFolder() + ".lock");
    if (!claim)
        throw std::runtime_error("Another stand-in server is running on " + Folders::Persistent() +
                                 "; --data FOLDER gives this one a folder of its own");
}

void ServerChoice::PlugIn() const {
    if (!address.empty())
        BuildSettings::Instance().releaseServer = BuildSettings::Instance().developServer = address;
    if (inPage) GameEntry::HostVariables = LocalSocialSettings::GetFakeInitData();
    // `HostingPage::Open` is reached only with the server inside this process. In the other two
    // cases, the player's id must come from the environment.
    if (inPage && (offline || !address.empty()) && LocalSocialSettings::LocalUid().empty())
        throw std::runtime_error("No page names the player here: GAME_LOCAL_UID has to");
    if (offline) return Transport::Use(Make<Transport>());
    if (address.empty()) {
        ClaimServerState();
        StandInServer& server = *InProcessTransport::PlugIn()->Server;
        if (!inPage) return;
        GameEntry::HostVariables.Set("viewer_id", Preferences::GetText("uid")); // the player of the last run
        HostingPage::Open(server.Accounts, GameEntry::HostVariables);
        return;
    }
    if (address.find("://127.0.0.1") != std::string::npos)
        Network::PretendReachable(true); // this computer can be reached without a network
    Transport::Use(Make<NetworkTransport>());
}

// Runs until `Engine::Quit` is called, or an exception ends it. The folder is claimed first, so a
// second server fails before it loads anything.
void ServerChoice::Serve() const {
    ClaimServerState();
    // Loads the configuration, in which the server looks up a pack's rewards when it checks a purchase.
    Game::Static = Make<StaticData>();
    for (const Promise<> loading = Game::Static->GetStaticData(); loading.IsPending();) Engine::Frame();
    const auto server = Make<StandInServer>(StandInServer::UsualFolder());
    // The orders are carried out before the port exists, so they hold from the first request on.
    for (const auto order : orders) order(*server);
    const auto port = Make<StandInPort>(server, servePort);
    std::cout << "The stand-in server is listening: ./play --server " << port->Address() << std::endl;
    while (!Engine::Quitting()) {
        Engine::Frame();
        // Without this pause, the loop would keep a processor core busy while no request arrives.
        std::this_thread::sleep_for(std::chrono::duration<double>(1.0 / Clock::FrameRate()));
    }
}
