/*
 * Owns the one running game that the moments work on. A start destroys the old device, makes a new
 * one and brings the game to the wanted level; `WithAdvert` then changes the game that is running,
 * so it needs an earlier start.
 */
#include "devtools/moments/PlayerMoment.h"

#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/time/Clock.h"
#include "net/records/BaseApiResponse.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/ServerDataUpdater.h"
#include "ui/framework/windows/WindowsQueueController.h"

#include <random>

// References returned by `AtLevel` stay valid until the next start or `End`.
static std::unique_ptr<Hand> hand;

/// Replaces the device by a new one, but keeps the screen's size, which the command line may have set.
template <class... Args>
static void NewDevice(Args... args) {
    const Vector2Int screen{Screen::Width(), Screen::Height()};
    // Destroys the old device first; assigning alone would build the new one while the old one
    // still lives.
    hand.reset();
    hand = std::make_unique<Hand>(args...);
    Screen::SetSize(screen.x, screen.y);
}

Hand& PlayerMoment::AtLevel(int level) {
    NewDevice();
    hand->StartAt(std::max(level, 2));
    Game::WindowsQueueController->Free();
    Hand::ReachMenu();
    // Calling an empty `std::function` throws, so an unset callback is skipped.
    if (WhenInMenu) WhenInMenu();
    return *hand;
}

void PlayerMoment::LaunchAt(int level) {
    NewDevice(std::random_device()(), Clock::Utc());
    hand->SkipTo(level);
    hand->Launch();
}

UserAdType PlayerMoment::WithAdvert(UserAdType point) {
    OutsideServices::Simulate();
    Game::AdvertisingController->DestroyPartners();
    BaseApiResponse answer;
    ServerUser& user = answer.User.Make();
    user.AdvertisingPartners["mediation"] = {{"is_rwrd", "rewarded"}};
    ServerAd& record = user.Ads[static_cast<int>(point)];
    record.AdvertType = ServerAd::REWARD;
    record.Partners.push_back({.Name = "mediation", .Available = true});
    Game::ServerDataUpdater->Update(answer);
    Hand::WaitUntil("an advert", [point] { return RewardedAdvert::IsOffered(point); });
    return point;
}

void PlayerMoment::End() {
    hand.reset();
}
