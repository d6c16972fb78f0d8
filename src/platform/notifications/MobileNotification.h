#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct MobileNotification;

/// One reminder for one point in time.
struct MobileNotificationSchedule {
    /// Of several reminders with the same id, the device keeps the one that was scheduled last.
    int NotificationId;
    std::int64_t Timestamp;
    const MobileNotification* Kind;
};

/// One kind of reminder that the device shows while the player isn't in the game.
struct MobileNotification {
    static constexpr int ID_MULTIPLIER = 1000;

    int Id;
    std::string Name;
    /// Returns the time at which the reminder is due; 0 if there is nothing to remind the player of.
    std::function<std::int64_t()> Time;
    int TextNumber = 1;
    int RepeatCount = 0;        ///< how often the reminder is repeated
    int RepeatInterval = 86400; ///< seconds between two repetitions
    std::string SmallIcon = "general_small";
    std::string BigIcon = "general";
    /// Gives the title, such as an offer's name, if the kind has no title text of its own.
    std::function<std::string()> Subject = {};

    /// Returns the device's ids for the reminder and its repetitions.
    std::vector<int> GetIds() const;
    std::vector<MobileNotificationSchedule> GetSchedules() const;
    std::string Key() const { return Name + "_title_1"; }
    /// Returns the reminder's own title, or else its subject, or else the game's name.
    std::string Title() const;
    std::string Text() const;

    static const std::vector<MobileNotification>& All();
    /// Returns a reminder for testing the notifications of a device.
    static MobileNotification Test(int id);
};
