#pragma once

#include "engine/core/Promise.h"
#include "platform/notifications/MobileNotification.h"

#include <string>

class GameCloudServices;
class Settings;
struct Notification;

/// Schedules the reminders on the device when the player leaves the game, and cancels them when the player
/// comes back. This class also fetches the token that the server needs to send push messages.
class MobileNotifications : public Counted {
public:
    static constexpr const char* Channel = "General";

    explicit MobileNotifications(GameCloudServices* cloud);
    ~MobileNotifications() override;

    void Init();
    void RegisterNotifications();
    void ClearNotifications();
    /// Fetches the push token, which a new `Game::User` doesn't have yet.
    Promise<> ResendCloudMessagingToken();

    using Schedules = std::vector<MobileNotificationSchedule>;
    /// Returns the reminders with their final times by the device's clock, in the order of their original
    /// times. Reminders that are due too soon or at night are moved to a later time.
    static Schedules CreateConcreteSchedules(Schedules schedules, const Settings& settings);

private:
    void OnLoaded();
    Promise<> StartMessaging();
    static void SetCloudMessagingToken(const std::string& token);
    static void Report(const Notification& notification, bool opened);

    Keep<GameCloudServices> _cloud;
    bool _inited = false;
    bool _wasLoaded = false;
};
