#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct MobileNotification;

/// One reminder, for one moment.
struct MobileNotificationSchedule {
    int NotificationId; ///< of reminders with the same id the device keeps the one that is due last
    std::int64_t Timestamp;
    const MobileNotification* Kind;
};

/// One kind of reminder that the device shows while the game isn't running.
struct MobileNotification {
    static constexpr int ID_MULTIPLIER = 1000;

    int Id;
    std::string Name;
    /// When it is due, as the game stands now; 0 when there is nothing to tell.
    std::function<std::int64_t()> Time;
    int TextNumber = 1;
    int RepeatCount = 0;        ///< how often it comes again
    int RepeatInterval = 86400; ///< seconds
    std::string SmallIcon = "general_small";
    std::string BigIcon = "general";
    /// Gives the title, such as an offer's name, if the kind has no title text of its own.
    std::function<std::string()> Subject = {};

    /// As the device knows it and its repeats.
    std::vector<int> GetIds() const;
    std::vector<MobileNotificationSchedule> GetSchedules() const;
    std::string Key() const { return Name + "_title_1"; }
    /// The game's name when the kind has neither a title of its own nor a subject.
    std::string Title() const;
    std::string Text() const;

    static const std::vector<MobileNotification>& All();
    /// For trying a device out: due in a few seconds, and not among those that the game leaves.
    static MobileNotification Test(int id);
};
