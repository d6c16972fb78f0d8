#pragma once

#include "engine/data/Records.h"

#include <ranges>

/// Removes the value at an error's path, such as "user.items.3". False if there is no such value.
bool RemoveValue(Json& from, std::string_view path);

/// Reads a text into `value`, and returns the errors of the members and elements that can't be read. `value`
/// may only be used if there is no error.
std::vector<JsonError> FindFaults(std::string_view text, void* value, const Kind& kind);

/// Reads a record from a text, but leaves out all values that can't be read. `lost` gets a message for each
/// of them. Throws a JsonError if the text isn't JSON, or if the record as a whole can't be read.
template <class T>
T ReadablePart(std::string_view text, std::vector<std::string>& lost) {
    for (Json all = Json::Parse(text);;) {
        T value{};
        const std::vector<JsonError> faults = FindFaults(all.Print(), &value, kindOf<T>);
        if (faults.empty()) return value;
        // Removes the last fault first, because the elements behind a removed one get other indices.
        for (const JsonError& fault : std::views::reverse(faults)) {
            if (!RemoveValue(all, fault.Path())) throw fault;
            lost.push_back(fault.Path() + ": " + fault.Reason());
        }
    }
}
