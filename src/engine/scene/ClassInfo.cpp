/*
 * Works out what a component class is at run time: its place below its base classes, its entry in
 * a registry by name, and the fields that can lead to a reference.
 */
#include "engine/scene/ClassInfo.h"

#include <map>

namespace {
std::map<std::string_view, const ClassInfo*>& Registry() {
    // Made on first use, because ClassInfo constructors may run while the statics of other sources
    // are still being set up.
    static std::map<std::string_view, const ClassInfo*> registry;
    return registry;
}

bool MayRefer(const Kind& kind) {
    if (kind.shape == Shape::Reference) return true;
    if (kind.element) return MayRefer(*kind.element);
    if (kind.shape != Shape::Record) return false;
    const auto& fields = kind.fields().All();
    return std::ranges::any_of(fields, [](const Field& field) { return MayRefer(*field.kind); });
}
} // namespace

ClassInfo::ClassInfo(const char* name, const ClassInfo* base, std::ptrdiff_t baseOffset, FieldRows own,
                     Maker make, std::uint8_t hooks)
    : FieldTable(name, base, baseOffset, own)
    , _make(make)
    , _hooks(hooks) {
    // A root class has depth 0, and a class two steps below it has depth 2, so `IsA` needs just
    // one comparison.
    if (base) _line = base->_line;
    _depth = _line.size();
    _line.push_back(this);
    Registry()[name] = this;
}

const std::vector<const Field*>& ClassInfo::References() const {
    if (!_referencesKnown) {
        for (const Field& field : All())
            if (MayRefer(*field.kind)) _references.push_back(&field);
        _referencesKnown = true;
    }
    return _references;
}

const ClassInfo* ClassInfo::Find(std::string_view name) {
    const auto found = Registry().find(name);
    return found == Registry().end() ? nullptr : found->second;
}
