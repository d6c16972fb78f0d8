/*
 * Follows a dotted path through nested lists and maps and removes the value at its end, calling
 * itself for each step.
 */
#include "engine/data/ReadablePart.h"

bool RemoveValue(Json& from, std::string_view path) {
    if (from.IsList()) {
        std::size_t place = 0;
        const char* const end = path.data() + path.size();
        const auto [rest, error] = std::from_chars(path.data(), end, place);
        Json::List& elements = from.MakeList();
        if (error != std::errc() || place >= elements.size()) return false;
        // For "3.name", `rest` points at the dot, so element 3 is searched for "name".
        if (rest != end) return RemoveValue(elements[place], {rest + 1, end});
        elements.erase(elements.begin() + static_cast<std::ptrdiff_t>(place));
        return true;
    }
    if (!from.IsMap()) return false;
    Json::Map& members = from.MakeMap();
    // The whole path is tried as one key before it is split.
    if (members.Remove(path)) return true;
    // Tries each dot of the path as the end of the key, because a key may contain dots.
    for (std::size_t dot = path.find('.'); dot != path.npos; dot = path.find('.', dot + 1))
        if (Json* member = members.Find(path.substr(0, dot)))
            if (RemoveValue(*member, path.substr(dot + 1))) return true;
    return false;
}
