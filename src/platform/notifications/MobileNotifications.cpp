/*
 * Schedules local reminders on the device while the player is away, and reports those that arrive
 * or are opened. Losing focus or quitting rebuilds the whole schedule from the reminder kinds, and
 * regaining focus cancels it. On the way to the device, times are shifted to its clock, kept a
 * minimum distance from now and moved out of the night. Separately, the push service's token is
 * fetched and stored in the player's registration data.
 */
#include "platform/notifications/MobileNotifications.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/data/NumberText.h"
#include "engine/device/Analytics.h"
#include "engine/device/Notifications.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/ServiceError.h"
#include "engine/time/Clock.h"
#include "foundation/GameTime.h"
#include "net/ServerLogs.h"
#include "platform/GameCloudServices.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"

#include <algorithm>

namespace {
const std::string NOTIFICATIONS_TAG = "[MobileNotifications] ";
constexpr int Minute = 60, Hour = 3600;

Notifications& Centre() {
    return *OutsideServices::All().notifications;
}

std::tm LocalTime(std::int64_t timestamp) {
    // Adding the zone's offset first makes gmtime_r return local fields. With an offset of 120
    // minutes, 7200 seconds are added.
    const std::time_t shifted = timestamp + Clock::ZoneOffsetMinutes(timestamp) * Minute;
    std::tm local{};
    gmtime_r(&shifted, &local);
    return local;
}

std::int64_t ClampNightTime(std::int64_t timestamp, const Settings& settings) {
    const std::tm local = LocalTime(timestamp);
    const int hour = local.tm_hour, start = settings.NotifyStart, end = settings.NotifyEnd;
    // If the end is the smaller hour, the allowed span crosses midnight. Start 9 and end 1 allow
    // the hours 9 to 23 and 0; start 9 and end 21 allow 9 to 20.
    const bool isAllowed = end < start ? hour >= start || hour < end : hour >= start && hour < end;
    if (isAllowed) return timestamp;

    // Goes forward to the next start hour, keeping minutes and seconds for now. With start 9, a
    // reminder at 23:30:15 moves 9 - 23 + 24 = 10 hours, to 09:30:15. The next step takes off 30
    // minutes and 15 seconds, which gives 09:00:00. With NotifyStartSeparate it takes off only 30
    // * 60 / 6 = 300 seconds, which gives 09:25:15.
    std::int64_t moved = timestamp + (start - hour + (start < hour ? 24 : 0)) * Hour;
    // With NotifyStartSeparate, the reminders of a night don't all come at its end, but within the next hour.
    moved -= settings.NotifyStartSeparate ? local.tm_min * Minute / 6 : local.tm_min * Minute + local.tm_sec;
    // Summer time may begin or end between `timestamp` and `moved`.
    return moved + (Clock::ZoneOffsetMinutes(timestamp) - Clock::ZoneOffsetMinutes(moved)) * Minute;
}

void AddNotificationToDeviceSchedule(const MobileNotificationSchedule& schedule) {
    const auto& [id, time, kind] = schedule;
    // A time that isn't in the future is dropped, not shown at once.
    if (time <= Clock::Utc()) return;
    // The data travels with the notification as text. Report() parses it and adds these fields to
    // the server log.
    const Json data = Json::Map{{"lang_key", kind->Key()}, {"type", kind->Name}};
    Centre().Send({id, time, MobileNotifications::Channel, kind->Title(), kind->Text(), kind->SmallIcon,
                   kind->BigIcon, data.Print()});
    LogMessage(NOTIFICATIONS_TAG + "Notification registered: id " + std::to_string(id) + " " + kind->Name +
               " " + DateText(LocalTime(time), "yyyy-MM-dd HH:mm:ss"));
}

/// Waits for a request to the push service, and logs how it ends. False if it fails or is cancelled.
template <class T>
Promise<bool> LogTaskCompletion(Promise<T> task, std::string operation) {
    // Handles service errors only; any other exception rejects the promise. The operation's name
    // is taken by value, since the coroutine may outlive the caller's string.
    try {
        co_await task;
    } catch (const ServiceError& error) {
        LogMessage(NOTIFICATIONS_TAG + operation + (error.cancelled ? " canceled." : " encounted an error."));
        if (!error.cancelled) LogMessage(NOTIFICATIONS_TAG + error.what());
        co_return false;
    }
    LogMessage(NOTIFICATIONS_TAG + operation + " completed");
    co_return true;
}
} // namespace

MobileNotifications::MobileNotifications(GameCloudServices* cloud)
    : _cloud(cloud) {}

MobileNotifications::~MobileNotifications() = default;

void MobileNotifications::Init() {
    _inited = true;
    Game::ApplicationFocus.Add(this, [this] {
        // Focus can change while the game is still loading. The schedule is left alone then, and
        // OnLoaded() clears it afterwards.
        if (Game::IsLoaded) ClearNotifications();
    });
    Game::ApplicationUnFocus.Add(this, [this] {
        if (Game::IsLoaded) RegisterNotifications();
    });
    Game::ApplicationQuit.Add(this, &MobileNotifications::RegisterNotifications);

    // The channel is added before any reminder is sent to it.
    Centre().AddChannel(Channel, Channel, Channel);
    Centre().Received.Add(this, [](const Notification& notification) {
        // A notification counts as opened only if it is the very one that brought the player into
        // the game.
        const auto opener = Centre().OpenedBy();
        Report(notification, opener && opener->id == notification.id);
    });
    StartMessaging();
    Game::IsLoaded.Subscribe(this, [this](bool isLoaded) {
        // The game can be loaded more than once in a session, but the opening notification must be
        // reported just once.
        if (isLoaded && !std::exchange(_wasLoaded, true)) OnLoaded();
    });
}

void MobileNotifications::OnLoaded() {
    ClearNotifications();
    if (const auto opener = Centre().OpenedBy()) Report(*opener, true);
}

void MobileNotifications::ClearNotifications() {
    if (_inited) Centre().CancelAll();
    LogMessage(NOTIFICATIONS_TAG + "Notifications Cleared");
}

void MobileNotifications::RegisterNotifications() {
    if (!_inited) return;
    // Comes before the check of the player's setting, so that switching reminders off also removes
    // those already scheduled.
    ClearNotifications();
    if (Game::User && Game::User->Settings && !Game::User->Settings->IsNotificationsOn) return;

    Schedules due;
    for (const MobileNotification& kind : MobileNotification::All())
        std::ranges::copy(kind.GetSchedules(), std::back_inserter(due));

    // Before the game's settings have arrived, a default Settings object supplies the hours and
    // the minimum delay.
    const Keep<Settings> settings = Game::Settings ? Keep(Game::Settings.Get()) : Make<Settings>();
    std::ranges::for_each(CreateConcreteSchedules(std::move(due), *settings),
                          AddNotificationToDeviceSchedule);
}

MobileNotifications::Schedules MobileNotifications::CreateConcreteSchedules(Schedules schedules,
                                                                            const Settings& settings) {
    // For reminders with the same id the device keeps the last one sent, so after sorting the one
    // due latest wins. The stable sort keeps the order of the kinds for equal times.
    std::ranges::stable_sort(schedules, {}, &MobileNotificationSchedule::Timestamp);
    // The device shows reminders by its own clock, which may be wrong by hours.
    GameTime::MarkNotActual();
    // The difference between the device's clock and the game's time. If the device is two hours
    // fast, ahead is 7200, and a reminder due at game time 1000 is set for 1000 + 7200 = 8200 on
    // the device. The result is then raised to at least NotifyMinSeconds from now, and only after
    // that moved out of the night, so the minimum can't push it back in.
    const std::int64_t now = Clock::Utc(), ahead = now - GameTime::Now();
    for (MobileNotificationSchedule& schedule : schedules)
        schedule.Timestamp =
            ClampNightTime(std::max(schedule.Timestamp + ahead, now + settings.NotifyMinSeconds), settings);
    return schedules;
}

void MobileNotifications::Report(const Notification& notification, bool opened) {
    LogMessage("[LocalNotifications] Received a new message");
    LogMessage("[LocalNotifications] channel_id: " + notification.channel + ", title: " + notification.title +
               ", body: " + notification.text + ", data: " + notification.data +
               ", opened: " + (opened ? "True" : "False"));
    Json::Map values{
        {"notif_type", notification.id}, {"channel_id", notification.channel}, {"opened", opened}};
    if (!notification.data.empty()) {
        std::string error;
        const Json data = Json::Parse(notification.data, error);
        if (!data.IsMap())
            LogWarning(NOTIFICATIONS_TAG + "The data of a notification can't be read. " + error);
        // Fields from the data replace values of the same name set above.
        for (const auto& [key, value] : data.Members()) values[key] = value;
    }
    ServerLogs::SendLog("notif", values);
}

Promise<> MobileNotifications::StartMessaging() {
    co_await _cloud->Init();
    Analytics& service = *OutsideServices::All().analytics;
    // The handler is added before the token is requested, so a change in between isn't lost.
    service.PushTokenChanged.Add(this, SetCloudMessagingToken);
    LogMessage(NOTIFICATIONS_TAG + "Messaging Initialized");
    // Not awaited, so the token is requested without waiting for the player's answer about
    // permission.
    LogTaskCompletion(service.AskPushPermission(), "RequestPermissionAsync");
    ResendCloudMessagingToken();
}

Promise<> MobileNotifications::ResendCloudMessagingToken() {
    co_await _cloud->Init();
    const Promise<std::string> token = OutsideServices::All().analytics->PushToken();
    // The promise is kept because LogTaskCompletion() returns only success or failure. Get() is
    // called only after success.
    if (co_await LogTaskCompletion(token, "GetTokenAsync")) SetCloudMessagingToken(token.Get());
}

void MobileNotifications::SetCloudMessagingToken(const std::string& token) {
    LogMessage(NOTIFICATIONS_TAG + "Received Registration Token");
    // A token that arrives before there is a user isn't stored; ResendCloudMessagingToken() can
    // fetch it again later.
    if (!token.empty() && Game::User) Game::User->RegisterData->SetCloudMessagingToken(token);
}
