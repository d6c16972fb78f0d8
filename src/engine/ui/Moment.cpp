/*
 * Keeps a registry of named functions, which Start looks up and calls.
 */
#include "engine/ui/Moment.h"

#include <map>

namespace {
// A function-local static is ready when the first global Moment registers, whatever the order of
// initialisation.
std::map<std::string, Moment::Begin, std::less<>>& All() {
    static std::map<std::string, Moment::Begin, std::less<>> moments;
    return moments;
}
} // namespace

Moment::Moment(std::string name, Begin begin) {
    All()[std::move(name)] = begin;
}

bool Moment::Start(std::string_view name) {
    const auto found = All().find(name);
    if (found == All().end()) return false;
    found->second();
    return true;
}

std::vector<std::string> Moment::Names() {
    std::vector<std::string> names;
    for (const auto& [name, begin] : All()) names.push_back(name);
    return names;
}
