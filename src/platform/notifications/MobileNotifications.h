#pragma once

#include "engine/core/Promise.h"
#include "platform/notifications/MobileNotification.h"

#include <string>

class GameCloudServices;
class Settings;
struct Notification;

/// Leaves the reminders with the device when the player goes, and takes them back at the return. It also
/// fetches the token with which the server sends its own messages.
class MobileNotifications : public Counted {
public:
    static constexpr const char* Channel = "General";

    explicit MobileNotifications(GameCloudServices* cloud);
    ~MobileNotifications() override;

    void Init();
    void RegisterNotifications();
    void ClearNotifications();
    /// Each load has a player who doesn't know it yet.
    Promise<> ResendCloudMessagingToken();

    using Schedules = std::vector<MobileNotificationSchedule>;
    /// The earliest first, each moved to when it may come, by the device's clock: not too soon, and not in
    /// the night.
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
