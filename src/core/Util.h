#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Regex.h"
#include "engine/scene/Object.h"

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Searches and walks through the scene's tree, and a few values as texts. Missing objects are passed over.
class Util {
public:
    static void SetActive(Component* m, bool active);
    static void SetActive(Object* object, bool active);

    static bool IsNullOrEmpty(std::string_view s) { return s.empty(); }
    /// "1,234,567"
    static std::string FormatLikeMoney(int amount);
    /// The word for so many whole days, without the number.
    static std::string DaysAgo(std::int64_t seconds);

    /// Direct children whose names the expression finds something in, with all it finds; when recursive, each
    /// child is followed by the results below it.
    static std::vector<std::pair<Object*, std::vector<Regex::Match>>>
    FindInChildrenByName(const Object* t, const Regex& regularEx, bool recursive = false);
    /// The nearest descendant that a name, or names joined by "/", lead to.
    static Object* FindInChildrenRecursively(Object* t, std::string_view name);
    /// The object and all below it whose names, as `nameChanger` gives them, match.
    static std::vector<std::pair<Object*, Regex::Match>> FindAllInChildrenRecursivelyByRegEx(
        Object* t, const Regex& regularEx,
        const std::function<std::string(const std::string&)>& nameChanger = {});

    /// The action may destroy or move children.
    static void ForeachChild(Object* t, const std::function<void(Object*)>& a);
    /// The object itself first, then depth first.
    static void ForeachChildrenRecursively(Object* t, const std::function<void(Object*)>& action);
    static void ForeachParentRecursively(Object* t, const std::function<void(Object*)>& action);
    static std::vector<Object*> GetChildren(const Object* t);
    static Object* DestroyAllChildren(Object* target);

    // --- The pointer ---

    /// Whether a touch belongs to the interface and not to the board or the map.
    static bool CheckIfUIBlocksControls();
    /// The same, but hints and the like on the layer that doesn't block let it through.
    static bool CheckIfUIBlocksControlsIgnoreNonBlocking() { return IsPointerOverUIObject(true); }
    static bool IsPointerOverUIObject(bool ignoreNonBlocking);
    /// Front to back.
    static std::vector<Object*> RaycastAllAtMousePos();
    /// In the world.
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
    /// Calls the action with the elements that stand at the same place. Where one list is shorter, its empty
    /// value stands in, or with `invokeIfNone` off nothing is called.
    template <class T, class V, class F>
    static void Pairwise(const std::vector<T>& listT, const std::vector<V>& listV, F action,
                         bool invokeIfNone = false) {
        const std::size_t count =
            invokeIfNone ? std::max(listT.size(), listV.size()) : std::min(listT.size(), listV.size());
        for (std::size_t i = 0; i < count; ++i)
            action(i < listT.size() ? listT[i] : T(), i < listV.size() ? listV[i] : V());
    }
};
