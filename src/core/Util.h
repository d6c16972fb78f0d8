#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Regex.h"
#include "engine/scene/Object.h"

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Functions that search or change trees of scene objects, and some for the pointer, texts and lists. Null
/// objects are ignored.
class Util {
public:
    static void SetActive(Component* m, bool active);
    static void SetActive(Object* object, bool active);

    static bool IsNullOrEmpty(std::string_view s) { return s.empty(); }
    /// Writes an amount with commas between the thousands: "1,234,567".
    static std::string FormatLikeMoney(int amount);
    /// The word "day" without a number: in one form for less than 2 whole days, in another for 2 to 4, and in
    /// a third from 5 on.
    static std::string DaysAgo(std::int64_t seconds);

    /// The children whose names match the expression, each with all its matches. If `recursive` is true, all
    /// descendants are searched.
    static std::vector<std::pair<Object*, std::vector<Regex::Match>>>
    FindInChildrenByName(const Object* t, const Regex& regularEx, bool recursive = false);
    /// The nearest descendant with this name, or with this path, such as "Panel/Icon". Null if there is none.
    static Object* FindInChildrenRecursively(Object* t, std::string_view name);
    /// Finds the objects whose names match the expression, among this object and all its descendants. If
    /// `nameChanger` is given, the expression is compared with its result for the name.
    static std::vector<std::pair<Object*, Regex::Match>> FindAllInChildrenRecursivelyByRegEx(
        Object* t, const Regex& regularEx,
        const std::function<std::string(const std::string&)>& nameChanger = {});

    /// Calls the function for each child. The function may destroy or move children.
    static void ForeachChild(Object* t, const std::function<void(Object*)>& a);
    /// Calls the function for the object itself and for all its descendants, each one before its own
    /// children.
    static void ForeachChildrenRecursively(Object* t, const std::function<void(Object*)>& action);
    static void ForeachParentRecursively(Object* t, const std::function<void(Object*)>& action);
    static std::vector<Object*> GetChildren(const Object* t);
    static Object* DestroyAllChildren(Object* target);

    // --- The pointer ---

    /// True if the pointer is over the interface.
    static bool CheckIfUIBlocksControls();
    /// True if the pointer is over the interface. Objects on the layer `LayerNotBlocking` don't count.
    static bool CheckIfUIBlocksControlsIgnoreNonBlocking() { return IsPointerOverUIObject(true); }
    static bool IsPointerOverUIObject(bool ignoreNonBlocking);
    /// The interface objects under the pointer that catch touches, front to back.
    static std::vector<Object*> RaycastAllAtMousePos();
    /// The pointer's position in the world.
    static Vector3 MousePosition();

    template <class T>
    static T* GetComponentInParents(const Object* start) {
        return start ? start->NearestAbove<T>() : nullptr;
    }
    template <class T>
    static T* GetOrAddComponent(Object* obj) {
        return obj ? obj->GetOrAdd<T>() : nullptr;
    }

    template <class T>
    static bool Has(const std::vector<T>& target, const std::type_identity_t<T>& element) {
        return std::find(target.begin(), target.end(), element) != target.end();
    }
    /// Calls the action with each pair of elements that have the same index in both lists. The rest of the
    /// longer list is left out, or with `invokeIfNone` paired with default values.
    template <class T, class V, class F>
    static void Pairwise(const std::vector<T>& listT, const std::vector<V>& listV, F action,
                         bool invokeIfNone = false) {
        const std::size_t count =
            invokeIfNone ? std::max(listT.size(), listV.size()) : std::min(listT.size(), listV.size());
        for (std::size_t i = 0; i < count; ++i)
            action(i < listT.size() ? listT[i] : T(), i < listV.size() ? listV[i] : V());
    }
};
