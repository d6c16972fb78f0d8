#pragma once

#include "core/EventController.h"

#include <string>

enum class AdUpdateStatus { None = 0, Closed = 1, Successed = 2, Failed = 3 };

/// The types of events that `EventController` delivers.
struct GameEvents {
    using Event = EventController::Event;

    /// Raised when the player's adverts have changed, or when it has changed whether an advert can be shown.
    struct UserAdsUpdated : Event {};
    /// Raised when an advert for a reward was loaded, watched or closed, or brought no reward.
    struct UserAdsWatchStatusUpdate : Event {
        AdUpdateStatus Status = AdUpdateStatus::None;

        UserAdsWatchStatusUpdate() = default;
        explicit UserAdsWatchStatusUpdate(AdUpdateStatus status)
            : Status(status) {}
    };
    struct SomeProductInintedEvent : Event {
        std::string ProductId;
    };
    /// Raised when the game is loaded again, before the player's old data is destroyed.
    struct DeleteDataOnGameReload : Event {};
    struct UserCommunityMembershipUpdated : Event {};
    struct UserDataUpdateEvent : Event {};
};
