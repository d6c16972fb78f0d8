#pragma once

#include "core/EventController.h"

#include <string>

enum class AdUpdateStatus { None = 0, Closed = 1, Successed = 2, Failed = 3 };

/// The events that the core's bus carries.
struct GameEvents {
    using Event = EventController::Event;

    /// The player's adverts, or whether any can be had, changed.
    struct UserAdsUpdated : Event {};
    /// A rewarded advert was loaded, seen, closed, or failed.
    struct UserAdsWatchStatusUpdate : Event {
        AdUpdateStatus Status = AdUpdateStatus::None;

        UserAdsWatchStatusUpdate() = default;
        explicit UserAdsWatchStatusUpdate(AdUpdateStatus status)
            : Status(status) {}
    };
    struct SomeProductInintedEvent : Event {
        std::string ProductId;
    };
    /// A soft reload begins.
    struct DeleteDataOnGameReload : Event {};
    struct UserCommunityMembershipUpdated : Event {};
    struct UserDataUpdateEvent : Event {};
};
