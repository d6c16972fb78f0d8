#pragma once

#include "engine/data/Records.h"

#include <ranges>

/// Takes the value out that an error's path leads to ("user.items.3"). False when there is none.
bool RemoveValue(Json& from, std::string_view path);

/// Reads a value to find all that can't be read in it, each by its own error. What comes of it is worth
/// nothing unless there are none.
std::vector<JsonError> FindFaults(std::string_view text, void* value, const Kind& kind);

/// Reads a text without those of its values that can't be read, and names them in `lost`. A text that is no
/// JSON, or no record at all, still throws a JsonError.
template <class T>
T ReadSoundPart(std::string_view text, std::vector<std::string>& lost) {
    for (Json all = Json::Parse(text);;) {
        T value{};
        const std::vector<JsonError> faults = FindFaults(all.Print(), &value, kindOf<T>);
        if (faults.empty()) return value;
        // Those of a list by their places: the last one first.
        for (const JsonError& fault : std::views::reverse(faults)) {
            if (!RemoveValue(all, fault.Path())) throw fault;
            lost.push_back(fault.Path() + ": " + fault.Reason());
        }
    }
}
