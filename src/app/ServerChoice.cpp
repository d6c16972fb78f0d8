#include "app/ServerChoice.h"

#include "config/StaticData.h"
#include "core/BuildSettings.h"
#include "core/Game.h"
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

#include <filesystem>
#include <iostream>
#include <thread>

bool ServerChoice::SetAddress(std::string text) {
    address = text.ends_with('/') ? text : text + "/";
    return ServerAddress::MayFollow("", address);
}

void ServerChoice::UseDataFolder() const {
    if (dataFolder.empty()) return;
    const std::string folder = (std::filesystem::absolute(dataFolder) / "").lexically_normal().parent_path();
    Folders::SetPersistent(folder);
    Folders::SetCache(folder + "/cache");
}

/// A page knows its player before the game starts: here it is who played last, or somebody new.
static void SignInAtPage(StandInAccounts& accounts) {
    const StandInAccount* last = accounts.Find(Preferences::GetText("uid"));
    const StandInAccount& account = last ? *last : accounts.Create();
    GameEntry::HostVariables.Set("viewer_id", account.Uid);
    GameEntry::HostVariables.Set("auth_key", account.AuthKey);
}

void ServerChoice::PlugIn() const {
    if (!address.empty())
        BuildSettings::Instance().releaseServer = BuildSettings::Instance().developServer = address;
    if (inPage) GameEntry::HostVariables = LocalSocialSettings::GetFakeInitData();
    if (offline) return Transport::Use(Make<Transport>());
    if (address.empty()) {
        StandInServer& server = *InProcessTransport::PlugIn()->Server;
        if (inPage && LocalSocialSettings::LocalUid().empty()) SignInAtPage(server.Accounts);
        return;
    }
    if (address.find("://127.0.0.1") != std::string::npos)
        Network::PretendReachable(true); // needs no network
    Transport::Use(Make<NetworkTransport>());
}

void ServerChoice::Serve() const {
    // It checks receipts against the packaged bank.
    Game::Static = Make<StaticData>();
    for (const Promise<> loading = Game::Static->GetStaticData(); loading.IsPending();) Engine::Frame();
    const auto port = Make<StandInPort>(Make<StandInServer>(StandInServer::UsualStateFile()), servePort);
    std::cout << "The stand-in server is listening: ./play --server " << port->Address() << std::endl;
    while (!Engine::Quitting()) {
        Engine::Frame();
        std::this_thread::sleep_for(std::chrono::duration<double>(1.0 / Clock::FrameRate()));
    }
}
