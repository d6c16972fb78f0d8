#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/core/Random.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <map>
#include <optional>
#include <vector>

/// The functions of `Utils` that search and change lists and maps, or pick from them. Most functions that
/// return an element return a default-constructed one if there is none.
class UtilsCollections {
public:
    template <class List>
    static bool IsNullOrEmpty(const List* list) {
        return !list || Empty(*list);
    }
    template <class List>
    static bool IsNullOrEmpty(const List& list) {
        return Empty(list);
    }
    template <class List>
    static bool Empty(const List& list) {
        return list.begin() == list.end();
    }

    template <class T>
    static bool IsNull(const T& object) {
        return !object;
    }
    template <class T>
    static bool NotNull(const T& object) {
        return static_cast<bool>(object);
    }
    /// Copies the list and its elements. Copied pointers point to the same objects as before.
    template <class List>
    static List Clone(const List& list) {
        return list;
    }
    /// Calls action(element) for each element, or action(element, index) if the action takes an index.
    template <class List, class F>
    static void ForEach(List& list, F action) {
        if constexpr (std::is_invocable_v<F, decltype(*list.begin()), int>)
            for (std::size_t i = 0; i < list.size(); ++i) action(list[i], static_cast<int>(i));
        else
            for (auto& element : list) action(element);
    }

    template <class T>
    static void AddOnce(std::vector<T>& list, std::type_identity_t<T> item) {
        if (!Contains(list, item)) list.push_back(std::move(item));
    }
    template <class T>
    static T Shift(std::vector<T>& list) {
        return list.empty() ? T() : TakeOut(list, 0);
    }
    template <class T, class F>
    static int IndexOf(const std::vector<T>& list, F predicate) {
        const auto found = std::find_if(list.begin(), list.end(), predicate);
        return found == list.end() ? -1 : static_cast<int>(found - list.begin());
    }
    /// The `count` elements from the index `start` on. Throws std::out_of_range if the list is too short.
    template <class T>
    static std::vector<T> GetRange(const std::vector<T>& list, std::size_t start, std::size_t count) {
        if (start > list.size() || count > list.size() - start)
            throw std::out_of_range("A range goes beyond its list");
        const auto first = list.begin() + static_cast<std::ptrdiff_t>(start);
        return {first, first + static_cast<std::ptrdiff_t>(count)};
    }
    /// True if both lists have the same length, and the second contains each element of the first. How often
    /// they contain it isn't compared: {1, 1, 2} is identical to {1, 2, 2}.
    template <class T>
    static bool IsIdenticalContent(const std::vector<T>& first, const std::vector<T>& second) {
        return first.size() == second.size() &&
               std::all_of(first.begin(), first.end(), [&](const T& item) { return Contains(second, item); });
    }
    /// The element for which `key` returns the smallest value. If there are several, the first one.
    template <class List, class F>
    static auto MinBy(const List& list, F key) {
        using T = std::remove_cvref_t<decltype(*list.begin())>;
        const auto found = std::min_element(list.begin(), list.end(), [&](const T& a, const T& b) {
            return std::invoke(key, a) < std::invoke(key, b);
        });
        return found == list.end() ? T() : *found;
    }

    template <class K, class V, class Q>
    static V GetValue(const OrderedMap<K, V>& map, const Q& key, std::type_identity_t<V> missing = {}) {
        return map.Get(key, std::move(missing));
    }
    template <class K, class V, class F>
    static V FirstOrDefaultValue(const OrderedMap<K, V>& map, F predicate) {
        for (const auto& [key, value] : map)
            if (predicate(key, value)) return value;
        return V();
    }
    /// The entry with the highest key that isn't greater than `forValue`, as in a table of thresholds. Null
    /// if all keys are greater.
    template <class K, class V>
    static const std::pair<K, V>* TryGetDictionaryValueMoreOrEqual(const OrderedMap<K, V>& map,
                                                                   std::type_identity_t<K> forValue) {
        const std::pair<K, V>* best = nullptr;
        for (const auto& entry : map)
            if (entry.first <= forValue && (!best || entry.first > best->first)) best = &entry;
        return best;
    }

    template <class List>
    static auto RandomElement(const List& list) {
        using T = std::remove_cvref_t<decltype(*list.begin())>;
        const auto count = static_cast<int>(std::distance(list.begin(), list.end()));
        return count == 0 ? T() : *std::next(list.begin(), Random::Whole(0, count));
    }
    template <class T>
    static T TakeRandomElement(std::vector<T>& list) {
        if (list.empty()) return T();
        return TakeOut(list, static_cast<std::size_t>(Random::Whole(0, static_cast<int>(list.size()))));
    }
    /// Picks a random element, with chances in proportion to the weights.
    template <class List, class F>
    static auto RandomElementByWeight(const List& list, F weight) {
        using T = std::remove_cvref_t<decltype(*list.begin())>;
        float total = 0;
        for (const T& item : list) total += static_cast<float>(std::invoke(weight, item));
        const float draw = total * Random::Share();
        float sum = 0;
        for (const T& item : list) {
            sum += static_cast<float>(std::invoke(weight, item));
            if (draw <= sum) return item;
        }
        return T();
    }
    template <class T>
    static std::vector<T>& Shuffle(std::vector<T>& list) {
        for (std::size_t n = list.size(); n > 1;) {
            const auto k = static_cast<std::size_t>(Random::Whole(0, static_cast<int>(n)));
            std::swap(list[k], list[--n]);
        }
        return list;
    }

    /// Converts the progress of one step, from 0 to 1, to a number between `minProgress` and `maxProgress`.
    static float GetPercent(float curProgress, float minProgress, float maxProgress) {
        return std::clamp(minProgress + (maxProgress - minProgress) * curProgress, minProgress, maxProgress);
    }

private:
    template <class T>
    static bool Contains(const std::vector<T>& list, const T& item) {
        return std::find(list.begin(), list.end(), item) != list.end();
    }
    template <class T>
    static T TakeOut(std::vector<T>& list, std::size_t index) {
        T item = std::move(list[index]);
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(index));
        return item;
    }
};
