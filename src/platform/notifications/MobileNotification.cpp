/*
 * Expands one kind of reminder into its device ids, due times and texts. GetSchedules() pairs each
 * id from GetIds() with a time.
 */
#include "platform/notifications/MobileNotification.h"

#include "core/Game.h"
#include "core/GameLocalization.h"

std::vector<int> MobileNotification::GetIds() const {
    std::vector<int> ids;
    // The loop includes RepeatCount, so 0 still gives one id. Id 7 with two repetitions gives
    // 7000, 7001 and 7002. RepeatCount must stay below ID_MULTIPLIER, or the ids would run into
    // those of the next kind.
    for (int repeat = 0; repeat <= RepeatCount; ++repeat) ids.push_back(Id * ID_MULTIPLIER + repeat);
    return ids;
}

std::vector<MobileNotificationSchedule> MobileNotification::GetSchedules() const {
    std::vector<MobileNotificationSchedule> schedules;
    // The list's size serves as the repetition's number: with an interval of 86400, the times are
    // first, first + 86400, first + 172800. Each entry points to this object, which must outlive
    // it.
    if (const std::int64_t first = Time())
        for (const int id : GetIds())
            schedules.push_back({id, first + std::ssize(schedules) * RepeatInterval, this});
    return schedules;
}

std::string MobileNotification::Title() const {
    const bool hasOwn =
        Game::Localization && Game::Localization->ContainsKey(Key()) && !Game::Localize(Key()).empty();
    if (hasOwn) return Game::Localize(Key());
    const std::string subject = Subject ? Subject() : "";
    return subject.empty() ? Game::Localize("game_name") : subject;
}

std::string MobileNotification::Text() const {
    return Game::Localize(Name + "_desc_" + std::to_string(TextNumber));
}
