/*
 * Walks trees of scene objects to search, switch or destroy them, and asks what lies under the
 * pointer. Children are listed in two ways: `GetChildren` copies plain pointers for searches that
 * leave the tree alone, while `ForeachChild` holds on to the children, so that its callback can
 * change the tree.
 */
#include "core/Util.h"

#include "core/UtilsText.h"
#include "engine/data/NumberText.h"
#include "engine/draw/Camera.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Pointer.h"

#include <deque>

void Util::SetActive(Component* m, bool active) {
    if (m) SetActive(m->Owner().Get(), active);
}
void Util::SetActive(Object* object, bool active) {
    if (object) object->SetActive(active);
}

std::string Util::FormatLikeMoney(int amount) {
    return GroupedNumber(amount);
}

std::string Util::DaysAgo(std::int64_t seconds) {
    // Only whole days count: 172799 seconds are still 1 day, 172800 are 2.
    const std::int64_t days = seconds / 86400;
    return UtilsText::Localize(days < 2 ? "day_one" : days < 5 ? "day_four" : "day_many");
}

std::vector<std::pair<Object*, std::vector<Regex::Match>>>
Util::FindInChildrenByName(const Object* t, const Regex& regularEx, bool recursive) {
    std::vector<std::pair<Object*, std::vector<Regex::Match>>> found;
    for (Object* child : GetChildren(t)) {
        if (auto matches = regularEx.All(child->Name()); !matches.empty())
            found.emplace_back(child, std::move(matches));
        // The search goes into the depth: the matches below a child come before the child's next
        // sibling.
        if (recursive)
            for (auto& below : FindInChildrenByName(child, regularEx, true))
                found.push_back(std::move(below));
    }
    return found;
}

Object* Util::FindInChildrenRecursively(Object* t, std::string_view name) {
    // The queue visits the tree level by level, which is why the nearest match wins. `Find` is
    // asked at every object, so a path may begin at any depth. The start object's own name isn't
    // compared.
    std::deque<Object*> queue{t};
    for (; !queue.empty(); queue.pop_front()) {
        // Only the start can be null. The pop in the loop's header still runs after `continue`, so
        // the loop ends.
        if (!queue.front()) continue;
        if (Object* found = queue.front()->Find(name)) return found;
        for (Object* child : GetChildren(queue.front())) queue.push_back(child);
    }
    return nullptr;
}

std::vector<std::pair<Object*, Regex::Match>>
Util::FindAllInChildrenRecursivelyByRegEx(Object* t, const Regex& regularEx,
                                          const std::function<std::string(const std::string&)>& nameChanger) {
    std::vector<std::pair<Object*, Regex::Match>> found;
    ForeachChildrenRecursively(t, [&](Object* object) {
        const auto match = regularEx.First(nameChanger ? nameChanger(object->Name()) : object->Name());
        if (match) found.emplace_back(object, *match);
    });
    return found;
}

void Util::ForeachChild(Object* t, const std::function<void(Object*)>& a) {
    if (!t) return;
    // The copy keeps the loop valid when the callback removes children from the real list.
    // Children added meanwhile aren't visited.
    const std::vector<Keep<Object>> children = t->Children();
    // An earlier call may have destroyed a later sibling, which is then skipped.
    for (const Keep<Object>& child : children)
        if (child->Exists()) a(child);
}

void Util::ForeachChildrenRecursively(Object* t, const std::function<void(Object*)>& action) {
    if (!t) return;
    // The children are listed only after this call, so those that the action adds to the object
    // are visited too.
    action(t);
    ForeachChild(t, [&](Object* child) { ForeachChildrenRecursively(child, action); });
}

void Util::ForeachParentRecursively(Object* t, const std::function<void(Object*)>& action) {
    for (Ref<Object> parent = t ? t->Parent() : nullptr; parent; parent = parent->Parent()) {
        action(parent);
        // The action may have destroyed this parent, which empties the reference. Then there is
        // nothing left to climb from.
        if (!parent) return;
    }
}

std::vector<Object*> Util::GetChildren(const Object* t) {
    std::vector<Object*> children;
    if (t)
        for (const Keep<Object>& child : t->Children()) children.push_back(child);
    return children;
}

Object* Util::DestroyAllChildren(Object* target) {
    ForeachChild(target, [](Object* child) { child->Destroy(); });
    return target;
}

bool Util::CheckIfUIBlocksControls() {
    // Without an event system nothing counts as blocking, and the pointer isn't asked.
    return EventSystem::Current() && Pointer::OverInterface();
}
bool Util::IsPointerOverUIObject(bool ignoreNonBlocking) {
    return ignoreNonBlocking ? Pointer::OverBlockingInterface() : Pointer::OverInterface();
}
std::vector<Object*> Util::RaycastAllAtMousePos() {
    return Pointer::HitsAt(Pointer::Position());
}
Vector3 Util::MousePosition() {
    return Camera::Main().ScreenToWorld(Pointer::Position());
}
