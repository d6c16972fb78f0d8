#pragma once

#include "engine/core/FieldTable.h"
#include "engine/data/Json.h"

/// Functions that read and write records as JSON, by their field tables. A member that the text leaves out
/// keeps its value. null resets texts, records, lists, maps and optionals. The text "12" can be read as a
/// number, and the number 12 as a text.
///
/// Most code only needs:
///     Offer offer = ReadJson<Offer>(text);                      throws a JsonError
///     if (!ReadJson(text, offer, error)) LogWarning(error);
///     std::string text = WriteJson(offer);
/// These functions also take lists and maps.
void ReadRecord(JsonReader& from, void* record, const FieldTable& fields);
void ReadValue(JsonReader& from, void* member, const Kind& kind);
void WriteRecord(JsonWriter& to, const void* record, const FieldTable& fields);
void WriteValue(JsonWriter& to, const void* member, const Kind& kind);

template <class T>
void ReadValue(JsonReader& from, T& value) {
    ReadValue(from, &value, kindOf<T>);
}
/// Writes a value. A polymorphic record is written with the fields of its real class.
template <class T>
void WriteValue(JsonWriter& to, const T& value) {
    if constexpr (kinds::HasFields<T> && std::is_polymorphic_v<T>) {
        const RealRecord real = RealRecordOf(&value);
        if (real.fields) return WriteRecord(to, real.record, *real.fields);
    }
    WriteValue(to, &value, kindOf<T>);
}

/// Reads a value from a whole JSON text. If the text is broken or doesn't fit the value, `ReadJsonInto`
/// throws a JsonError, and `TryReadJsonInto` returns false.
void ReadJsonInto(std::string_view text, void* value, const Kind& kind, const JsonOptions& options);
bool TryReadJsonInto(std::string_view text, void* value, const Kind& kind, const JsonOptions& options,
                     std::string& error);

template <class T>
T ReadJson(std::string_view text, const JsonOptions& options = {}) {
    T value{};
    ReadJsonInto(text, &value, kindOf<T>, options);
    return value;
}
/// Reads a value from a whole JSON text. False, with a message in `error`, if that fails. `value` may have
/// changed even then.
template <class T>
bool ReadJson(std::string_view text, T& value, std::string& error, const JsonOptions& options = {}) {
    return TryReadJsonInto(text, &value, kindOf<T>, options, error);
}
template <class T>
std::string WriteJson(const T& value, JsonStyle style = JsonStyle::Compact) {
    JsonWriter writer(style);
    WriteValue(writer, value);
    return writer.TakeResult();
}
/// Writes a value as JSON for a log: members that are marked as hidden in logs are null.
template <class T>
std::string WriteJsonForLogs(const T& value) {
    JsonWriter writer;
    writer.forLogs = true;
    WriteValue(writer, value);
    return writer.TakeResult();
}

/// Reads 1, "1" and true as true, and any other value but null as false. Writes true or false.
extern const Converter NumberFlag;
/// Writes an enumeration's value by name if the value has a name.
extern const Converter ByName;
