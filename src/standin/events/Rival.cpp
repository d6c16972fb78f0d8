/*
 * Works out an invented player's points at a given time from the levels they win, without storing
 * anything. Wins before the room's start give a capped lead, later wins add to it, and a search
 * then finds when the present score was reached.
 */
#include "standin/events/Rival.h"

#include "standin/InventedPlayers.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"

#include <cmath>
#include <numeric>

Rival Rival::At(std::int64_t time, const InventedPlayer& player, const StandInServer& server,
                const RoomKind& kind, Beginnings beginnings) {
    const std::int64_t start = beginnings.Room;
    const double luck = player.Luck(static_cast<std::uint64_t>(start));
    // With a luck of 0.5 and 24 hours, the rival has scored for 12 hours before the room's start,
    // but never since before the run began.
    const std::int64_t from = std::max(
        beginnings.Run, start - static_cast<std::int64_t>(luck * kind.HeadStartHours * CalendarRow::Hour));
    // In a race without stages, most rivals score slowly, and a few much faster. No rival has finished when
    // the player joins.
    const bool isRace = kind.HeadStartHours > 0 && kind.Finish > 0 && beginnings.Run > 0;
    // The sixth power keeps most factors near 0.8: a luck of 0.5 gives about 0.86, and 0.9 gives
    // about 2.93.
    const double pace =
        std::min<double>(kind.MostAtOnce, kind.Pace * (isRace ? 0.8 + 4 * std::pow(luck, 6) : 1));
    double ahead = server.WinsBetween(player, from, start) * pace;
    if (kind.Finish > 0) ahead = std::min(ahead, (kind.Finish - 1) * (isRace ? 0.7 + 0.3 * luck : 1));
    const auto scoreAt = [&](std::int64_t moment) {
        // Rounding down comes after the sum, so fractions of the lead count towards the next
        // point.
        const int score = static_cast<int>(ahead + server.WinsBetween(player, start, moment) * pace);
        return kind.Finish > 0 ? std::min(score, kind.Finish) : score;
    };
    const int score = scoreAt(time);
    std::int64_t reached = time;
    // Halves the span until the earliest second with the present score is left. This relies on the
    // score never falling as time passes.
    for (std::int64_t early = start; early < reached;) {
        const std::int64_t middle = std::midpoint(early, reached);
        scoreAt(middle) < score ? early = middle + 1 : reached = middle;
    }
    // With a finish of 5 and a luck of 0.25, the limit is 2.5, so the rival is out on reaching 3
    // points.
    const bool hasLost = kind.HasStages() && score > luck * 2 * kind.Finish && luck < 0.4;
    return {player.Uid, hasLost ? -1 : score, reached};
}
