#pragma once

#include "engine/core/FieldTable.h"
#include "engine/data/Json.h"

/// Records in JSON, by their field tables. Members that the text leaves out keep what the record's
/// constructor gave them; null empties optionals, pointers, texts, lists and maps, and leaves plain numbers
/// alone. Numbers are read from their texts and texts from numbers; enumerations from numbers or names.
///
/// The forms most code needs:
///     Offer offer = ReadJson<Offer>(text);                      throws a JsonError
///     if (!ReadJson(text, offer, error)) LogWarning(error);
///     std::string text = WriteJson(offer);
/// They take every type that a record's member may have, lists and maps too.
void ReadRecord(JsonReader& from, void* record, const FieldTable& fields);
void ReadValue(JsonReader& from, void* member, const Kind& kind);
void WriteRecord(JsonWriter& to, const void* record, const FieldTable& fields);
void WriteValue(JsonWriter& to, const void* member, const Kind& kind);

template <class T>
void ReadValue(JsonReader& from, T& value) {
    ReadValue(from, &value, kindOf<T>);
}
/// A record known by a base class is written as what it is.
template <class T>
void WriteValue(JsonWriter& to, const T& value) {
    if constexpr (kinds::HasFields<T> && std::is_polymorphic_v<T>) {
        const RealRecord real = RealRecordOf(&value);
        if (real.fields) return WriteRecord(to, real.record, *real.fields);
    }
    WriteValue(to, &value, kindOf<T>);
}

/// The whole of a text. Throws a JsonError.
void ReadJsonInto(std::string_view text, void* value, const Kind& kind, const JsonOptions& options);
bool TryReadJsonInto(std::string_view text, void* value, const Kind& kind, const JsonOptions& options,
                     std::string& error);

template <class T>
T ReadJson(std::string_view text, const JsonOptions& options = {}) {
    T value{};
    ReadJsonInto(text, &value, kindOf<T>, options);
    return value;
}
/// After a failure the value holds what was read up to there.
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
/// The copy that goes into logs: members that are hidden there are null.
template <class T>
std::string WriteJsonForLogs(const T& value) {
    JsonWriter writer;
    writer.forLogs = true;
    WriteValue(writer, value);
    return writer.TakeResult();
}

/// Flags that arrive as 1, "1" or true, and are false for anything else; written as true and false.
extern const Converter NumberFlag;
/// Enumerations that are written by name.
extern const Converter ByName;
