#pragma once

#include "engine/core/Counted.h"

#include <map>
#include <string>

class Adverts;
class Analytics;
class Attribution;
class HostPage;
class Notifications;
class ReviewPrompt;
class ScreenKeyboard;
class Sharing;
class SignIn;
class Store;

/// The one place where the game finds what other companies run. Each member is always there: as long as
/// nothing else is put in, it is the honest "nothing there" of its class.
struct OutsideServices {
    Keep<Store> store;
    Keep<Adverts> adverts;
    Keep<Notifications> notifications;
    Keep<Analytics> analytics;
    Keep<Analytics> socialAnalytics; ///< events for the network that shows the game's adverts
    Keep<Attribution> attribution;
    Keep<Sharing> sharing;
    Keep<ReviewPrompt> review;
    Keep<HostPage> page;
    Keep<ScreenKeyboard> keyboard;

    /// By the network's short name, "vk".
    Keep<SignIn> Accounts(const std::string& network);
    std::map<std::string, Keep<SignIn>> accounts;
    /// Makes those that are asked for and not among them yet.
    Keep<SignIn> (*newAccounts)();

    OutsideServices();
    ~OutsideServices();

    static OutsideServices& All();
    /// All absent again; also at every Engine::Reset.
    static void Reset();
    /// All simulated: for the desktop and for tests.
    static void Simulate();
};
