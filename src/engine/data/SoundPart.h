#pragma once

#include "engine/data/Records.h"

/// Takes the value out that an error's path leads to ("user.items.3"). False when there is none.
bool RemoveValue(Json& from, std::string_view path);

/// For a text that is worth more than its faults: reads it without the values that can't be read, and names
/// those in `lost`. A text that is no JSON, or no record at all, is a JsonError still.
template <class T>
T ReadSoundPart(std::string_view text, std::vector<std::string>& lost) {
    for (Json all = Json::Parse(text);;) {
        try {
            return ReadJson<T>(all.Print());
        } catch (const JsonError& error) {
            if (!RemoveValue(all, error.Path())) throw;
            lost.push_back(error.Path() + ": " + error.Reason());
        }
    }
}
