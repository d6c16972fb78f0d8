/*
 * Lays out marked objects in rounds. Each round climbs from the active marks to the highest
 * objects that no group places, and rebuilds those tops from the highest down. A rebuild arranges
 * the horizontal axis and then the vertical one: a fitter sets the object's own size, then its
 * group places the children through Place. A shared record of the object being placed lets other
 * code tell the layout's own changes from outside ones. Marks made during a round wait for the
 * next one.
 */
#include "engine/ui/Layouts.h"

#include "engine/core/Log.h"
#include "engine/scene/Object.h"
#include "engine/time/Engine.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/SizeFitter.h"

#include <algorithm>

namespace {
/// The greatest number of layout rounds in a row. One layout can cause another, and some would go on for
/// ever.
constexpr int MostRounds = 20;

// Can hold dead references and duplicates; TakeTops drops the former and merges the latter.
std::vector<Ref<Object>> marked;
// The tops being rebuilt, the innermost last. Rebuild uses it to refuse re-entry, Turn to detect a
// running pass.
std::vector<const Object*> rebuilding;
const Object* placing = nullptr;
unsigned lastTurn = 0;

// Restores the previous object instead of null, because placing one object can lead to placing
// another before the first is done.
struct Placed {
    const Object* before = placing;
    explicit Placed(const Object& object) { placing = &object; }
    ~Placed() { placing = before; }
};

template <class T>
T* Live(const Object& object) {
    T* component = object.Get<T>();
    return component && component->ActiveAndEnabled() ? component : nullptr;
}

bool IsPlacedByParent(const Object& object) {
    if (!object.Parent() || !Live<LayoutGroup>(*object.Parent())) return false;
    const auto* element = object.Get<LayoutElement>();
    return !element || !element->Enabled() || !element->IgnoresLayout();
}

/// The first object, from `object` upwards, that no layout group places.
Object& TopOf(Object& object) {
    Object* top = &object;
    while (IsPlacedByParent(*top)) top = top->Parent();
    return *top;
}

int DepthOf(const Object* object) {
    int depth = 0;
    for (; object; object = object->Parent()) ++depth;
    return depth;
}

/// Returns the top objects (see TopOf) of the active marked objects, the highest in the tree first. A top
/// object for which `wanted` is false is left for a later call.
template <class F>
std::vector<Ref<Object>> TakeTops(F&& wanted) {
    std::vector<std::pair<int, Object*>> tops;
    std::erase_if(marked, [&](const Ref<Object>& ref) {
        Object* object = ref;
        if (!object || !object->Active()) return true;
        Object& top = TopOf(*object);
        if (!wanted(top)) return false;
        tops.emplace_back(DepthOf(&top), &top);
        return true;
    });
    // Pairs sort by depth and then by pointer, so that equal tops become neighbours, as
    // std::unique needs.
    std::ranges::sort(tops);
    tops.erase(std::unique(tops.begin(), tops.end()), tops.end());
    // References, because rebuilding one top may destroy another; the callers test for null.
    std::vector<Ref<Object>> refs;
    for (const auto& [depth, top] : tops) refs.emplace_back(top);
    return refs;
}

void Forget() {
    marked.clear();
}
const bool KNOWN[] = {
    RegisterStep(Engine::Phase::Layout, &Layouts::RebuildAllNow),
    RegisterReset(&Forget),
};
} // namespace

void Layouts::Mark(Object* object) {
    // Compares with the last mark only: that cheaply stops runs of the same object, and TakeTops
    // merges other repeats.
    if (!object || !object->Active() || (!marked.empty() && marked.back() == object)) return;
    marked.emplace_back(object);
}

bool Layouts::Placing(const Object* object) {
    return placing && placing == object;
}
bool Layouts::PlacingChildOf(const Object* parent) {
    return placing && placing->Parent() == parent;
}
unsigned Layouts::Turn() {
    return rebuilding.empty() ? 0 : lastTurn;
}

void Layouts::RebuildAllNow() {
    for (int round = 0; !marked.empty() && round < MostRounds; ++round)
        for (Object* top : TakeTops([](Object&) { return true; }))
            if (top) Rebuild(*top);
    if (marked.empty()) return;
    const Object* restless = marked.front();
    LogWarning("The layout of \"" + (restless ? restless->Name() : "") + "\" never comes to rest");
    marked.clear();
}

void Layouts::RebuildNow(Object* object) {
    if (!object || !object->Active()) return;
    marked.emplace_back(object);
    const Ref<Object> alive = object;
    const auto concerns = [&](const Object& top) { return object->IsBelow(&top) || top.IsBelow(object); };
    for (int round = 0; alive && round < MostRounds; ++round) {
        const auto tops = TakeTops(concerns);
        if (tops.empty()) return;
        for (Object* top : tops)
            if (top) Rebuild(*top);
    }
}

void Layouts::Rebuild(Object& top) {
    if (std::ranges::find(rebuilding, &top) != rebuilding.end()) return;
    const Keep<Object> keep(&top);
    const struct Noted {
        explicit Noted(const Object& object) { rebuilding.push_back(&object); }
        // This destructor also runs when a component throws: otherwise, the object would never be laid out
        // again.
        ~Noted() { rebuilding.pop_back(); }
    } noted(top);
    ++lastTurn;
    Arrange(top, Axis::Horizontal);
    if (top.Active()) Arrange(top, Axis::Vertical);
}

// The fitter goes first, because the group divides the size that it sets. It is skipped for an
// object whose parent's group already decides its size.
void Layouts::Arrange(Object& object, Axis axis) {
    float size = 0;
    const auto* fitter = Live<SizeFitter>(object);
    if (fitter && !IsPlacedByParent(object) && fitter->Fitted(axis, size)) {
        const Placed placed(object);
        Vector2 whole = object.Size();
        if (Along(axis, whole) != size) {
            Along(axis, whole) = size;
            object.SetSize(whole);
        }
    }
    if (auto* group = Live<LayoutGroup>(object)) group->Arrange(axis);
}

// Anchors the object to the parent's left or top edge. Canvas y points upwards, so a vertical
// start counts down from the top: with start 10, size 40 and pivot 0.25, the position is 10 + 10 =
// 20 horizontally, but -10 - 30 = -40 vertically.
void Layouts::Place(Object& object, Axis axis, float start, float size) {
    Layout2D layout = object.Layout();
    const float pivot = Along(axis, layout.pivot);
    const bool across = axis == Axis::Horizontal;
    Along(axis, layout.anchorMin) = Along(axis, layout.anchorMax) = across ? 0 : 1;
    Along(axis, layout.sizeOffset) = size;
    Along(axis, layout.position) = across ? start + size * pivot : -start - size * (1 - pivot);
    if (layout == object.Layout()) return;
    const Placed placed(object);
    object.SetLayout(layout);
}

WantedSize Layouts::Wanted(const Object& object, Axis axis) {
    WantedSize wanted;
    const LayoutElement* element = nullptr;
    for (const auto& component : object.Components()) {
        if (!component->Enabled()) continue;
        // Held back until the loop ends, so that it overrides the others wherever it stands in the
        // list; of several, the last enabled one counts.
        if (component->Class().IsA(LayoutElement::StaticClass())) {
            element = static_cast<const LayoutElement*>(component.Get());
            continue;
        }
        const auto* asks = dynamic_cast<const HasWantedSize*>(component.Get());
        if (!asks) continue;
        const WantedSize own = asks->Wanted(axis);
        wanted.least = std::max(wanted.least, own.least);
        wanted.preferred = std::max(wanted.preferred, own.preferred);
        wanted.flexible = std::max(wanted.flexible, own.flexible);
    }
    if (element) element->Override(wanted, axis);
    // Keeps preferred from falling below least, even after an override; ListGroup shrinks children
    // from one to the other.
    wanted.preferred = std::max(wanted.preferred, wanted.least);
    return wanted;
}

float Layouts::OwnSize(const Object& object, Axis axis) {
    float size = Along(axis, object.Size());
    if (const auto* fitter = Live<SizeFitter>(object)) fitter->Fitted(axis, size);
    return size;
}
