#pragma once

#include <functional>
#include <string>

/// Joins the texts of a list with commas. `name` gives an entry's text.
template <class List, class Name = std::identity>
std::string Joined(const List& list, Name name = {}) {
    std::string text;
    for (const auto& entry : list) text += (text.empty() ? "" : ", ") + std::invoke(name, entry);
    return text;
}
