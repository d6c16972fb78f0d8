/*
 * Takes a snapshot of what the screen shows and tells how two snapshots differ. `Now` notes each
 * visible text and picture, and the state of each button, under the object's path. `Difference`
 * groups both snapshots by path and compares the groups, whatever the order within them. Small
 * shifts and countdowns that have run on a little don't count as differences.
 */
#include "devtools/wander/Look.h"

#include "core/Utils.h"
#include "devtools/hand/Hand.h"
#include "engine/data/Records.h"
#include "engine/data/Regex.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"

#include <map>

// RestartComparison passes looks between copied processes as JSON. A field that isn't listed here
// would be lost on the way.
RECORD_FIELDS(Look::Thing, KEY("path", Path), KEY("says", Says), KEY("x", X), KEY("y", Y));
RECORD_FIELDS(Look, KEY("things", Things), KEY("where", Where), KEY("way", Way));

namespace {
/// Seconds by which two countdowns may differ, apart from rounding.
constexpr int MostSecondsApart = 20;
/// Pixels by which two positions may differ, because floating and pulsating objects never rest.
constexpr int MostPixelsApart = 12;
constexpr std::size_t MostTold = 12;

/// True if the object has a transparent CanvasGraphic, or if its scale is 0.
bool IsGone(const Object& object) {
    // Looks only at the object's own graphic, not at those of its parents. The scale is measured
    // along the x axis, as the length of a unit vector in the world.
    const auto* graphic = object.Get<CanvasGraphic>();
    return (graphic && graphic->color.a < 0.05f) ||
           (object.ToWorld({1, 0, 0}) - object.Position()).Length() < 1e-5f;
}

// The first that applies counts: text, image, sprite. An empty result means that there is nothing
// to record. The quotes tell a text from a picture's path.
std::string WhatItSays(const Object& object) {
    if (const Text* text = object.Get<Text>(); text && text->Enabled() && !text->Get().empty())
        return "\"" + text->Get() + "\"";
    if (const Image* image = object.Get<Image>();
        image && image->Enabled() && !image->GetPicture().Path().empty())
        return image->GetPicture().Path();
    const auto* sprite = object.Get<SpriteRenderer>();
    return sprite && sprite->Enabled() ? sprite->picture.Path() : "";
}

// Within a list, scrolling moves an object and the content alike, so their distance stays the
// same: a row at y 300 in content at 500 gives -200, and after scrolling by 50, 350 - 550 is still
// -200. Parts of a list outside its content, such as a frame, keep their place on the screen.
Vector2 PlaceOf(const Object& object) {
    const auto pixel = [](const Object& each) { return Camera::Main().WorldToScreen(each.Position()); };
    const auto* list = object.NearestAbove<ScrollRect>();
    const Object* content = list ? list->Content() : nullptr;
    return content && object.IsBelow(content) ? pixel(object) - pixel(*content) : pixel(object);
}

struct ShownTime {
    int seconds;
    int exactness; ///< seconds in the smallest unit that is shown
};

/// The words that stand behind a number of days, hours, minutes and seconds in the player's language, such as
/// " min", with the seconds in each unit.
std::map<std::string, int> UnitsOfTime() {
    std::map<std::string, int> units;
    for (const auto& [key, seconds] : {std::pair("d", 86400), {"h", 3600}, {"m", 60}, {"s", 1}})
        units[Utils::Localize(key, "7").substr(1)] = seconds;
    return units;
}

/// Takes the times out of the text, and adds them to `times`.
std::string WithoutTimes(const std::string& text, std::vector<ShownTime>& times) {
    // Clocks are replaced first, so that `part` can't take their digits. "4:05" gives 4 * 60 + 5 =
    // 245 seconds, and "1:02:03" gives 62 * 60 + 3 = 3723.
    static const Regex clock(R"((\d{1,4}):(\d\d)(?::(\d\d))?)"), part(R"(\s*(\d{1,4})(\s?[^\d\s"]+))");
    const std::string rest = clock.Replace(text, [&](const Regex::Match& match) {
        const int first = std::stoi(match.groups[1]) * 60 + std::stoi(match.groups[2]);
        times.push_back({match.groups[3].empty() ? first : first * 60 + std::stoi(match.groups[3]), 1});
        return std::string("TIME");
    });
    // Unlike a clock, a part leaves no mark, because the number of parts changes as time runs: "1h
    // 0m" and "59m" must leave the same rest. A number before any other word, such as "5 coins",
    // stays and must match exactly.
    return part.Replace(rest, [&, units = UnitsOfTime()](const Regex::Match& match) {
        const auto unit = units.find(match.groups[2]);
        if (unit == units.end()) return match.Text();
        times.push_back({std::stoi(match.groups[1]) * unit->second, unit->second});
        return std::string();
    });
}

/// Adds up a time that is shown in several parts, such as "1d 4h".
ShownTime Sum(const std::vector<ShownTime>& parts) {
    // The last part sets the exactness: "1d 4h" gives 86400 + 14400 = 100800 seconds, exact to
    // 3600.
    ShownTime sum{0, MostSecondsApart};
    for (const auto& [seconds, exactness] : parts) sum = {sum.seconds + seconds, exactness};
    return sum;
}

bool SayTheSame(const std::string& one, const std::string& other) {
    if (one == other) return true;
    std::vector<ShownTime> times, otherTimes;
    if (WithoutTimes(one, times) != WithoutTimes(other, otherTimes)) return false;
    const ShownTime time = Sum(times), otherTime = Sum(otherTimes);
    // "1h 0m" and "59m" are 60 seconds apart. 60 + 20 are allowed, so they say the same.
    return std::abs(time.seconds - otherTime.seconds) <=
           std::max(time.exactness, otherTime.exactness) + MostSecondsApart;
}

using ByPath = std::map<std::string, std::vector<const Look::Thing*>>;
// The result points into `look.Things`, so the look must outlive it unchanged.
ByPath Sorted(const Look& look) {
    ByPath sorted;
    for (const Look::Thing& thing : look.Things) sorted[thing.Path].push_back(&thing);
    return sorted;
}

std::string Tell(const std::vector<const Look::Thing*>& things) {
    std::string told;
    for (const Look::Thing* thing : things)
        told += Format("{}{} at {}, {}", told.empty() ? "" : " and ", thing->Says, thing->X, thing->Y);
    return told;
}

/// True if both lists contain the same things, in any order.
bool AreAlike(const std::vector<const Look::Thing*>& one, std::vector<const Look::Thing*> other,
              bool comparesPlaces) {
    if (one.size() != other.size()) return false;
    return std::ranges::all_of(one, [&](const Look::Thing* thing) {
        const auto same = std::ranges::find_if(other, [&](const Look::Thing* each) {
            const int apart = std::max(std::abs(each->X - thing->X), std::abs(each->Y - thing->Y));
            return (!comparesPlaces || apart <= MostPixelsApart) && SayTheSame(each->Says, thing->Says);
        });
        if (same == other.end()) return false;
        // Each thing can be matched only once. Otherwise two equal rows would both match the same
        // row, and hide that another one has changed.
        other.erase(same);
        return true;
    });
}
} // namespace

Look Look::Now() {
    Look look;
    const auto note = [&](const Object& object, const std::string& says) {
        const Vector2 place = PlaceOf(object);
        look.Things.push_back(
            {Hand::PathOf(&object), says, static_cast<int>(place.x), static_cast<int>(place.y)});
    };
    for (const Object* object : Hand::AllShown([](const Object& each) { return !WhatItSays(each).empty(); }))
        if (!IsGone(*object)) note(*object, WhatItSays(*object));
    // A button with a picture is noted twice under the same path, once for each fact.
    for (const Object* control : Hand::Controls())
        if (const auto* button = control->Get<Button>())
            note(*control, button->CanBeUsed() ? "can be pressed" : "can't be pressed");
    return look;
}

std::string Look::Difference(const Look& other, bool comparesPlaces) const {
    const ByPath here = Sorted(*this), there = Sorted(other);
    // Missing things are listed first, because they may be why others have moved.
    std::vector<std::string> missing, changed;
    for (const auto& [path, things] : here) {
        const auto same = there.find(path);
        if (same == there.end())
            missing.push_back(Format("{}: {}, and nothing", path, Tell(things)));
        else if (!AreAlike(things, same->second, comparesPlaces))
            changed.push_back(Format("{}: {}, and {}", path, Tell(things), Tell(same->second)));
    }
    for (const auto& [path, things] : there)
        if (!here.contains(path)) missing.push_back(Format("{}: nothing, and {}", path, Tell(things)));
    missing.insert(missing.end(), changed.begin(), changed.end());
    std::string told;
    // With 15 differences, 12 are listed, followed by "and 3 more". Each line begins with a line
    // break, so callers can append the result to a title.
    for (std::size_t i = 0; i < std::min(missing.size(), MostTold); ++i) told += "\n  " + missing[i];
    return missing.size() > MostTold ? told + Format("\n  and {} more", missing.size() - MostTold) : told;
}
