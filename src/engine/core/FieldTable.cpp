/*
 * Builds one list of members from a base class's rows and the class's own, and finds a row by its
 * key. Default values are made on first request and then kept. A separate map, filled through
 * KnowRecord, leads RecordFieldsOf from an object's real type to its table.
 */
#include "engine/core/FieldTable.h"

#include <typeindex>

FieldTable::FieldTable(const char* name, const FieldTable* base, std::ptrdiff_t baseOffset, FieldRows own)
    : _name(name) {
    if (base) _fields = base->_fields;
    // Only the base's rows are present yet: if the base part starts at byte 16, offset 8 becomes
    // 24.
    for (Field& field : _fields) field.offset += static_cast<std::uint32_t>(baseOffset);
    for (const Field& field : own) {
        // A row of the derived class replaces the base class's row with the same key.
        const auto same = std::ranges::find_if(
            _fields, [&](const Field& f) { return std::string_view(f.key) == field.key; });
        if (same != _fields.end())
            *same = field;
        else
            _fields.push_back(field);
    }
    for (std::uint32_t i = 0; i < _fields.size(); ++i) _byKey.emplace(_fields[i].key, i);
}

const Field* FieldTable::Find(std::string_view key) const {
    const auto found = _byKey.find(key);
    return found == _byKey.end() ? nullptr : &_fields[found->second];
}

const void* FieldTable::Defaults() const {
    if (!_defaults && makeDefaults) _defaults = makeDefaults();
    return _defaults;
}

void FieldTable::DropNulls() {
    for (Field& field : _fields)
        if (field.omit == Omit::Never) field.omit = Omit::WhenNull;
}

namespace {
// A local static is constructed on first use, so KnowRecord also works while other files' statics
// are being initialised.
auto& KnownRecords() {
    static std::unordered_map<std::type_index, const FieldTable& (*)()> records;
    return records;
}
} // namespace

void KnowRecord(const std::type_info& type, const FieldTable& (*fields)()) {
    KnownRecords()[type] = fields;
}

const FieldTable* RecordFieldsOf(const std::type_info& type) {
    const auto found = KnownRecords().find(type);
    return found == KnownRecords().end() ? nullptr : &found->second();
}
