#pragma once

#include "core/EventController.h"

#include <string>

enum class AdUpdateStatus { None = 0, Closed = 1, Successed = 2, Failed = 3 };

/// The types of events that `EventController` delivers.
struct GameEvents {
    using Event = EventController::Event;

    /// Raised when buttons for adverts must check again whether an advert is available.
    struct UserAdsUpdated : Event {};
    /// Raised for example when an advert for a reward was loaded or closed.
    struct UserAdsWatchStatusUpdate : Event {
        AdUpdateStatus Status = AdUpdateStatus::None;

        UserAdsWatchStatusUpdate() = default;
        explicit UserAdsWatchStatusUpdate(AdUpdateStatus status)
            : Status(status) {}
    };
    struct SomeProductInintedEvent : Event {
        std::string ProductId;
    };
    /// Raised by `Game::Reload`, before the player's old data is destroyed.
    struct DeleteDataOnGameReload : Event {};
    struct UserCommunityMembershipUpdated : Event {};
    struct UserDataUpdateEvent : Event {};
};
