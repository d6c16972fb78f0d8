#include "devtools/wander/watches/GrowthWatch.h"

#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/Game.h"
#include "engine/device/SimulatedStore.h"
#include "engine/scene/Scene.h"
#include "foundation/Format.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/UserLevelData.h"
#include "net/query/QueryManager.h"
#include "offers/payments/MetaPayment.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "social/chat/UserChat.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/windows/AbstractWindow.h"

#include <ranges>

namespace {
/// If each of so many periods in a row has left the same kind of object in memory, that is a leak. A period
/// lasts from one rest in the menu to the next.
constexpr std::size_t StretchesInARow = 12;

const Object* PlaceOf(const Counted& thing) {
    if (const auto* component = dynamic_cast<const Component*>(&thing)) return component->Owner();
    return dynamic_cast<const Object*>(&thing);
}

bool IsInChat(const Counted& thing) {
    const UserChat& chat = *Game::User->Community->Chat.Get();
    const auto isIt = [&](const auto& each) { return each.Get() == &thing; };
    return std::ranges::any_of(chat.AllMessages, isIt) || std::ranges::any_of(chat.AllNotice, isIt);
}

/// True for objects that stay in memory on purpose, such as the chat's messages, unfinished purchases and the
/// data of levels.
bool IsKeptOnPurpose(const Counted& thing) {
    if (IsInChat(thing) || dynamic_cast<const UserLevelData*>(&thing)) return true;
    if (const auto* purchase = dynamic_cast<const MetaPayment*>(&thing))
        return SimulatedStore::IsOpen(purchase->ProductId);
    const auto* level = dynamic_cast<const LevelData*>(&thing);
    return level && Game::Static->Levels->Get(level->Id).Get() == level;
}

/// The object's class and its path in the scene; for a destroyed object, "ended" and its class. Empty for
/// objects that stay in memory on purpose, such as templates.
std::string KindOf(const Counted& thing) {
    if (IsKeptOnPurpose(thing)) return "";
    const std::string type = TypeName(typeid(thing));
    if (!thing.Exists()) return "ended " + type;
    std::string path;
    for (const Object* place = PlaceOf(thing); place; place = place->Parent())
        path = "/" + place->Name() + path;
    if (path.starts_with("/Templates/")) return "";
    return path.empty() ? type : type + " at " + path;
}

std::string Listed(const std::set<std::string>& kinds) {
    std::string text;
    for (const std::string& kind : kinds | std::views::take(8)) text += (text.empty() ? "" : ", ") + kind;
    return text;
}
} // namespace

GrowthWatch::GrowthWatch(Walk& walk)
    : Watch(walk) {}

// --- Openings of windows, levels and loads ---

void GrowthWatch::AfterStep() {
    for (AbstractWindow* window : Scene::All<AbstractWindow>())
        Follow(Format("openings of {}", window->ClassName()), window);
    Follow("levels", Game::PlayField);
    Follow("loads", Game::ServiceProvider);
    _stepBegin = _census.Now();
    for (auto& [name, series] : _series) {
        if (!series.underWay.WasSet()) continue;
        series.last.back().end = _stepBegin;
        if (!series.underWay) series.underWay = nullptr;
    }
}

void GrowthWatch::Follow(const std::string& name, Counted* current) {
    if (!current) return;
    Series& series = _series[name];
    if (series.underWay) return;
    series.underWay = current;
    series.last.push_back({_stepBegin, _stepBegin});
    if (series.last.size() > TimesInARow) series.last.pop_front();
}

// --- Objects that stay in memory ---

void GrowthWatch::AtRest() {
    // An unanswered request keeps the objects that wait for its answer in memory.
    if (!MobileServiceProvider::Current()->QueryManager->IsLastSequenceGot()) return;
    const std::vector<Survivor> all = Survivors();
    for (const auto& [name, series] : _series)
        if (series.last.size() == TimesInARow) LookForLeftovers(all, name, series.last);

    _rests.push_back(_census.Now());
    std::deque<Span> stretches;
    for (std::size_t i = _rests.size() - 1; i > 0 && stretches.size() < StretchesInARow; --i)
        stretches.push_front({_rests[i - 1], _rests[i]});
    if (stretches.size() == StretchesInARow) LookForLeftovers(all, "stretches between rests", stretches);
    LookForRemains(all);
}

std::string GrowthWatch::Survivor::Kind() const {
    const std::string kind = object ? KindOf(*object) : "nobody";
    return isSubscription && !kind.empty() ? "a subscription of " + kind : kind;
}

std::vector<GrowthWatch::Survivor> GrowthWatch::Survivors() const {
    std::vector<Survivor> all;
    for (const auto& [object, born] : _census.Objects()) all.push_back({born, object});
    for (const auto& [listener, born] : _census.Listeners())
        if (listener->Alive()) all.push_back({born, listener->owner, true});
    std::ranges::sort(all, {}, &Survivor::born);
    return all;
}

void GrowthWatch::LookForLeftovers(const std::vector<Survivor>& all, const std::string& name,
                                   const std::deque<Span>& spans) {
    std::set<std::string> inEach;
    for (const Span& span : spans) {
        std::set<std::string> inThis;
        for (auto left = std::ranges::lower_bound(all, span.begin, {}, &Survivor::born);
             left != all.end() && left->born < span.end; ++left)
            if (std::string kind = left->Kind(); &span == &spans.front() || inEach.contains(kind))
                inThis.insert(std::move(kind));
        inEach = std::move(inThis);
        inEach.erase("");
        if (inEach.empty()) return;
    }
    _walk.Fail(Format("Each of the last {} {} has left behind: {}", spans.size(), name, Listed(inEach)));
}

/// Reports a leak if several periods have each left destroyed objects of the same class in memory. A period
/// lasts from one rest in the menu to the next.
void GrowthWatch::LookForRemains(const std::vector<Survivor>& all) {
    std::map<std::string, std::set<std::ptrdiff_t>> stretchesOf;
    for (const auto& [born, object, isSubscription] : all)
        if (!isSubscription && !object->Exists())
            stretchesOf[KindOf(*object)].insert(std::ranges::upper_bound(_rests, born) - _rests.begin());
    for (const auto& [kind, stretches] : stretchesOf)
        if (stretches.size() >= TimesInARow) _walk.Fail("More and more is kept in memory: " + kind);
}
