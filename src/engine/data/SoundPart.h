#pragma once

#include "engine/data/Records.h"

/// Takes the value out that an error's path leads to ("user.items.3"), or whatever is so many levels above
/// it. Gives the path of what has gone; "" when there is nothing.
std::string RemoveValue(Json& from, std::string_view path, std::size_t levelsAbove = 0);

/// For a text that is worth more than its faults: reads it without the values that can't be read, and names
/// those in `lost`. A text that is no JSON, or no record at all, is a JsonError still.
template <class T>
T ReadSoundPart(std::string_view text, std::vector<std::string>& lost) {
    constexpr std::size_t many = 100;
    for (Json all = Json::Parse(text);;) {
        try {
            return ReadJson<T>(all.Print());
        } catch (const JsonError& error) {
            const std::string path = RemoveValue(all, error.Path(), lost.size() / many);
            if (path.empty()) throw;
            lost.push_back(path + ": " + error.Reason());
        }
    }
}
