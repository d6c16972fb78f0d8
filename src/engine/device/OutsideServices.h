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

/// The services that the device or other companies offer the game, such as the app store. No service is null:
/// one that the device doesn't have is an object of the service's base class.
struct OutsideServices {
    Keep<Store> store;
    Keep<Adverts> adverts;
    Keep<Notifications> notifications;
    Keep<Analytics> analytics;
    Keep<Analytics> socialAnalytics; ///< gets the events for a social network
    Keep<Attribution> attribution;
    Keep<Sharing> sharing;
    Keep<ReviewPrompt> review;
    Keep<HostPage> page;
    Keep<ScreenKeyboard> keyboard;

    /// The sign-in of a social network, by the network's short name, such as "vk".
    Keep<SignIn> Accounts(const std::string& network);
    std::map<std::string, Keep<SignIn>> accounts;
    /// Makes the sign-in of a social network that isn't in `accounts` yet.
    Keep<SignIn> (*newAccounts)();

    OutsideServices();
    ~OutsideServices();

    static OutsideServices& All();
    /// Replaces all services by objects of their base classes, as on a device without any services.
    static void Reset();
    /// Replaces the services by simulated ones, for the desktop and for tests. `page`, `keyboard` and the
    /// sign-ins in `accounts` stay as they are.
    static void Simulate();
};
