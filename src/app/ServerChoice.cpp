#include "app/ServerChoice.h"

#include "config/StaticData.h"
#include "core/BuildSettings.h"
#include "core/Game.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/net/Network.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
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

void ServerChoice::PlugIn() const {
    if (offline) return Transport::Use(Make<Transport>());
    if (address.empty()) {
        InProcessTransport::PlugIn();
        return;
    }
    BuildSettings::Instance().releaseServer = BuildSettings::Instance().developServer = address;
    if (address.find("://127.0.0.1") != std::string::npos)
        Network::PretendReachable(true); // needs no network
    Transport::Use(Make<NetworkTransport>());
}

void ServerChoice::Serve() const {
    // Its rules are those of the packaged configuration.
    Game::Static = Make<StaticData>();
    for (const Promise<> loading = Game::Static->GetStaticData(); loading.IsPending();) Engine::Frame();
    const auto port = Make<StandInPort>(Make<StandInServer>(StandInServer::UsualStateFile()), servePort);
    std::cout << "The stand-in server is listening: ./play --server " << port->Address() << std::endl;
    while (!Engine::Quitting()) {
        Engine::Frame();
        std::this_thread::sleep_for(std::chrono::duration<double>(1.0 / Clock::FrameRate()));
    }
}
