#pragma once

#include "core/EventController.h"

#include <string>

enum class AdUpdateStatus { None = 0, Closed = 1, Successed = 2, Failed = 3 };

/// The types of events that `EventController` delivers.
struct GameEvents {
    using Event = EventController::Event;

    /// Raised when buttons for adverts must check again whether an advert is available.
    struct UserAdsUpdated : Event {};
    /// Raised when an advert for a reward was loaded, watched or closed, or couldn't be shown.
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
