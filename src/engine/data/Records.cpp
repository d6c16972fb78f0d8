/*
 * Moves data between JSON and objects known only by a pointer and a Kind, whose shape and
 * functions tell how to reach them. ReadValue and WriteValue choose by shape and call each other's
 * helpers again for nested values, while records go field by field through a FieldTable. A value
 * that doesn't fit throws a JsonError. ReadElement catches it for the option `skipBroken`, and
 * ReadOrNoteFault for FindFaults. Both then return to the value's start and skip it, so that
 * reading goes on at the next value.
 */
#include "engine/data/Records.h"

#include "engine/core/Log.h"
#include "engine/data/ReadablePart.h"

#include <cmath>

namespace {
// Accepts flags, numbers and texts with a number or a name of the kind. Whole numbers may be
// written with a fraction or exponent: 2.0 gives 2, while 2.5 fails.
std::int64_t ReadInteger(JsonReader& from, const Kind& kind) {
    std::int64_t value = 0;
    switch (from.Type()) {
    case JsonType::Flag:
        return from.ReadFlag();
    case JsonType::Text: {
        const std::string_view text = from.ReadText();
        if (ParseInteger(text, value) || ParseName(kind, text, value)) break;
        from.Fail((kind.names && !kind.names().empty() ? "unknown name \"" : "no whole number: \"") +
                  std::string(text) + "\"");
    }
    case JsonType::Number: {
        const JsonNumber number = from.ReadNumber();
        value = number.integer;
        if (number.isInteger) break;
        std::uint64_t big = 0; // for a number that only fits into an unsigned 64-bit integer
        const char* const end = number.text.data() + number.text.size();
        // Both the end and the error code have to match, so the whole text must be digits that
        // fit. 18446744073709551615 is returned as -1, which has the same bits, and WriteValue
        // casts it back to unsigned.
        if (!kind.isSigned && kind.size == sizeof big &&
            std::from_chars(number.text.data(), end, big) == std::from_chars_result{end, {}})
            return static_cast<std::int64_t>(big);
        // 2^63 is the first double above the 64-bit signed range, and converting it would be
        // undefined. NaN fails the first test, because it is unequal to itself, and infinity fails
        // the second.
        if (std::trunc(number.real) != number.real || std::abs(number.real) >= 0x1p63)
            from.Fail("a whole number was expected");
        value = static_cast<std::int64_t>(number.real);
        break;
    }
    default:
        from.Fail("a number was expected");
    }
    if (!Fits(value, kind)) from.Fail("the number is too big");
    // Limits signed numbers to ±2^53, so that a sum of times can't overflow.
    constexpr std::int64_t most = std::int64_t(1) << 53;
    return kind.isSigned ? std::clamp(value, -most, most) : value;
}

double ReadReal(JsonReader& from) {
    if (from.Type() == JsonType::Number) return from.ReadNumber().real;
    double value = 0;
    // Texts are accepted because JsonWriter writes infinity and NaN as texts.
    if (from.Type() != JsonType::Text || !ParseReal(from.ReadText(), value))
        from.Fail("a number was expected");
    return value;
}

// Every number but zero is true, while texts have to match one of the six spellings exactly. The
// end of the function has no return value, so it relies on Fail to throw.
bool ReadFlag(JsonReader& from) {
    switch (from.Type()) {
    case JsonType::Flag:
        return from.ReadFlag();
    case JsonType::Number:
        return from.ReadNumber().real != 0;
    case JsonType::Text: {
        const std::string_view text = from.ReadText();
        if (text == "true" || text == "True" || text == "1") return true;
        if (text == "false" || text == "False" || text == "0") return false;
        break;
    }
    default:
        break;
    }
    from.Fail("true or false was expected");
}

/// Reads a text. A number or a flag gives its JSON text, such as "1.50" or "true".
std::string_view ReadText(JsonReader& from) {
    switch (from.Type()) {
    case JsonType::Number:
    case JsonType::Flag:
        return from.ReadRaw();
    case JsonType::Text:
        return from.ReadText();
    default:
        from.Fail("a text was expected");
    }
}

// Null empties lists, maps and optionals, and resets texts and records that have a reset function.
// Other members, such as numbers and flags, keep the value they had, unless the option `strict`
// forbids null for them.
void ReadNull(JsonReader& from, void* member, const Kind& kind) {
    switch (kind.shape) {
    case Shape::Text:
    case Shape::Record:
        if (kind.reset) kind.reset(member);
        break;
    case Shape::List:
    case Shape::Map:
    case Shape::Optional:
        kind.clear(member);
        break;
    default:
        if (from.Options().strict) from.Fail("null was not expected");
    }
    from.ReadNull();
}

// Looks through optionals, but not into lists or maps: their elements are judged one by one when
// they are read themselves.
bool HoldsRecord(const Kind& kind) {
    return kind.shape == Shape::Record || (kind.shape == Shape::Optional && HoldsRecord(*kind.element));
}

/// The state of FindFaults, which collects errors instead of stopping at the first.
struct FaultSearch {
    JsonReader reader;
    std::vector<JsonError> faults;

    explicit FaultSearch(std::string_view text)
        : reader(text) {
        // The pointer lets ReadOrNoteFault find the search without a parameter in every reading
        // function. There may be only one search at a time on a thread, because the destructor
        // clears the pointer and doesn't restore an earlier one.
        now = this;
    }
    ~FaultSearch() { now = nullptr; }
    FaultSearch(const FaultSearch&) = delete;

    static inline thread_local FaultSearch* now = nullptr;
};

/// Calls `read` for the next value. For FindFaults, a value that doesn't fit is skipped, and its error isn't
/// thrown.
template <class F>
void ReadOrNoteFault(JsonReader& from, F&& read) {
    FaultSearch* const search = FaultSearch::now;
    // The reader is compared too, so that another reader used during the search, for instance
    // within a converter, still throws its errors as usual.
    if (!search || &from != &search->reader) return read();
    // A failed read can stop anywhere inside the value, so the reader has to return here before it
    // can skip the value as a whole.
    const JsonReader::Mark start = from.Here();
    try {
        read();
    } catch (const JsonError& error) {
        from.Return(start);
        from.Skip();
        // A record may fail because a broken value in it was skipped. Then the value's error is enough.
        std::vector<JsonError>& faults = search->faults;
        // If "user.items.3" was noted and then "user" fails, the second error is dropped. The
        // added dot keeps "user2.name" from counting as a part of "user".
        if (faults.empty() || !faults.back().Path().starts_with(error.Path() + ".")) faults.push_back(error);
    }
}

/// Reads an element of a list or map. False if a broken record was skipped because of the option
/// `skipBroken`.
bool ReadElement(JsonReader& from, void* element, const Kind& kind) {
    // Only records are left out here. A broken number in a list of numbers throws, so that the
    // error reaches the record around it, which may then be left out by the list or map it is in.
    if (!from.Options().skipBroken || !HoldsRecord(kind)) {
        ReadOrNoteFault(from, [&] { ReadValue(from, element, kind); });
        return true;
    }
    const JsonReader::Mark start = from.Here();
    try {
        ReadValue(from, element, kind);
        return true;
    } catch (const JsonError& error) {
        from.Return(start);
        from.Skip();
        WriteLog(LogKind::Error, error.Path() + ": " + error.Reason() + "; left out", error.Place());
        return false;
    }
}

void ReadList(JsonReader& from, void* list, const Kind& kind) {
    const JsonReader::Mark start = from.Here();
    std::span<const std::int64_t> integers;
    // The quick way for lists of plain integers, which are checked and stored all at once.
    if (kind.setIntegers && from.ReadIntegers(integers)) {
        const bool fit =
            std::ranges::all_of(integers, [&](std::int64_t value) { return Fits(value, *kind.element); });
        if (fit) return kind.setIntegers(list, integers);
        // Starts over and reads element by element, so that the error is raised for the very
        // element that doesn't fit.
        from.Return(start);
    }
    kind.clear(list);
    from.BeginList();
    // Each element is first appended and then read in place, so one that is left out has to be
    // taken off again.
    while (from.NextElement())
        if (!ReadElement(from, kind.append(list), *kind.element)) kind.removeLast(list);
}

/// Begins to read a map. False if there is an empty list instead, which is how some servers write an empty
/// map. Only the option `skipBroken` allows that.
bool BeginMap(JsonReader& from) {
    if (from.Options().skipBroken && from.Type() == JsonType::List) {
        const JsonReader::Mark start = from.Here();
        from.BeginList();
        if (!from.NextElement()) return false;
        // The list has elements, so it can't stand for an empty map. The reader goes back to let
        // BeginMap meet the list itself.
        from.Return(start);
    }
    from.BeginMap();
    return true;
}

void ReadMap(JsonReader& from, void* map, const Kind& kind) {
    kind.clear(map);
    if (!BeginMap(from)) return;
    for (std::string_view key; from.NextKey(key);) {
        // `insert` also gives the element of a key that is there already, so only a higher count
        // shows that the key is new.
        const std::size_t count = kind.count(map);
        void* element = kind.insert(map, key);
        // The key can't be turned into the map's key type. In a fault search the error is noted
        // and the value skipped, so the loop can go on. Otherwise the error leaves the function.
        if (!element) {
            ReadOrNoteFault(from,
                            [&] { from.FailAt(from.Here(), "unknown key \"" + std::string(key) + "\""); });
            continue;
        }
        const bool isNew = kind.count(map) > count;
        // If a key comes twice, the later value counts.
        if (!isNew && kind.element->reset) kind.element->reset(element);
        // Only an entry added in this round may be removed. With a repeated key, the last entry
        // could be one that was read well.
        if (!ReadElement(from, element, *kind.element) && isNew) kind.removeLast(map);
    }
}

/// The text of the record's member `wanted`, which says what class the record has. The reader then goes back
/// to the record's beginning.
std::string PeekText(JsonReader& from, std::string_view wanted) {
    const JsonReader::Mark start = from.Here();
    std::string type;
    from.BeginMap();
    for (std::string_view key; from.NextKey(key);) {
        if (key != wanted) {
            from.Skip();
            continue;
        }
        // A null is treated like a missing member: both give an empty text.
        if (from.Type() != JsonType::Null) type = ReadText(from);
        break;
    }
    // The search has consumed a part of the record, which must now be read from its beginning with
    // the fields of the chosen class.
    from.Return(start);
    return type;
}

void ReadOptional(JsonReader& from, void* optional, const Kind& kind) {
    if (kind.choice) {
        const RecordChoice& choice = kind.choice();
        const std::string type = PeekText(from, choice.key);
        // Stands for types that match no known class. If it has no `make`, such types are an
        // error.
        const RecordClass* chosen = &choice.otherwise;
        for (const RecordClass& known : choice.classes)
            if (known.type == type) chosen = &known;
        if (!chosen->make) from.Fail("unknown " + std::string(choice.key) + " \"" + type + "\"");
        kind.adopt(optional, chosen->make());
    } else if (kind.count(optional) == 0) {
        // Only an empty optional gets a new object. One that holds an object is read in place, so
        // members that the JSON lacks keep their values.
        if (!kind.append) from.Fail("nothing can be made here");
        kind.append(optional);
    }
    if (kind.real) {
        // The object may be of a more specific class than the declared element, as after `adopt`.
        // Its own field table and pointer are then used, or its additional members would be
        // unknown.
        const RealRecord real = kind.real(optional);
        if (real.fields) return ReadRecord(from, real.record, *real.fields);
    }
    ReadValue(from, kind.at(optional, 0), *kind.element);
}

/// Calls `use(value)` with a property's value. With `store`, the value is then given to the property's
/// setter.
template <class F>
void VisitProperty(void* record, const Kind& kind, bool store, F use) {
    // A lambda without captures can be passed as a plain function, so `use` travels as the untyped
    // context. The pointer to it is valid only during this call.
    kind.visit(record, store, [](void* value, void* context) { (*static_cast<F*>(context))(value); }, &use);
}

bool IsNull(const void* member, const Kind& kind) {
    if (kind.shape == Shape::Text) return kind.getText(member).empty();
    if (kind.shape == Shape::Property) {
        bool isNull = false;
        VisitProperty(const_cast<void*>(member), kind, false,
                      [&](void* value) { isNull = IsNull(value, *kind.element); });
        return isNull;
    }
    // Empty lists, maps and optionals count as null. A kind without `count`, such as a number,
    // never does.
    return kind.count && kind.count(member) == 0;
}

bool IsZero(const void* member, const Kind& kind) {
    switch (kind.shape) {
    case Shape::Flag:
    case Shape::Integer:
    case Shape::Enumeration:
        return kind.getInteger(member) == 0;
    case Shape::Real:
        return kind.getReal(member) == 0;
    case Shape::Property: {
        bool isZero = false;
        VisitProperty(const_cast<void*>(member), kind, false,
                      [&](void* value) { isZero = IsZero(value, *kind.element); });
        return isZero;
    }
    default:
        return IsNull(member, kind);
    }
}

bool IsLeftOut(const Field& field, const void* record, const FieldTable& fields) {
    switch (field.omit) {
    case Omit::Never:
        return false;
    case Omit::Always:
        return true;
    case Omit::WhenNull:
        return IsNull(field.In(record), *field.kind);
    case Omit::WhenDefault:
        break;
    }
    // A zero is left out only if the default is zero too. With a default of 5, a member of 0 has
    // to be written, because a reader would otherwise keep the 5. A member of 5 is written as
    // well, since it isn't zero.
    return IsZero(field.In(record), *field.kind) &&
           (!fields.Defaults() || IsZero(field.In(fields.Defaults()), *field.kind));
}

// JSON keys are texts, so an integer key 7 becomes "7".
void WriteKey(JsonWriter& to, const void* key, const Kind& kind) {
    if (kind.getText)
        to.Key(kind.getText(key));
    else
        to.Key(std::to_string(kind.getInteger(key)));
}
} // namespace

void ReadValue(JsonReader& from, void* member, const Kind& kind) {
    // The kind's own reader comes before all else, so it also has to deal with null.
    if (kind.readJson) return kind.readJson(from, member);
    // Has to come before the test for null, because the property's element kind decides what null
    // means. The setter gets the value after it was read.
    if (kind.shape == Shape::Property)
        return VisitProperty(member, kind, true, [&](void* value) { ReadValue(from, value, *kind.element); });
    if (from.Type() == JsonType::Null) return ReadNull(from, member, kind);

    switch (kind.shape) {
    case Shape::Flag:
        return kind.setInteger(member, ReadFlag(from));
    case Shape::Integer:
    case Shape::Enumeration:
        return kind.setInteger(member, ReadInteger(from, kind));
    case Shape::Real:
        return kind.setReal(member, ReadReal(from));
    case Shape::Text:
        kind.parse(member, ReadText(from));
        return;
    case Shape::Value:
        if (const std::string_view text = ReadText(from); !kind.parse(member, text))
            from.Fail("\"" + std::string(text) + "\" cannot be read");
        return;
    case Shape::Record:
        return ReadRecord(from, member, kind.fields());
    case Shape::List:
        return ReadList(from, member, kind);
    case Shape::Map:
        return ReadMap(from, member, kind);
    case Shape::Optional:
        return ReadOptional(from, member, kind);
    case Shape::Property:
    case Shape::Reference:
    case Shape::Custom:
        from.Fail("this member has no form in JSON");
    }
}

void ReadRecord(JsonReader& from, void* record, const FieldTable& table) {
    const JsonReader::Mark start = from.Here();
    const std::vector<Field>& fields = table.All();
    // The index of the field that is tried first for the next key, because members often come in the table's
    // order.
    std::size_t next = 0;
    // False means that an empty list stood for the record. No member is read then, but `afterRead`
    // still runs.
    const bool isMap = BeginMap(from);
    for (std::string_view key; isMap && from.NextKey(key);) {
        const Field* field =
            next < fields.size() && key == fields[next].key ? &fields[next] : table.Find(key);
        if (!field) {
            if (from.Options().strict) from.Fail("unknown key \"" + std::string(key) + "\"");
            from.Skip();
            continue;
        }
        // The subtraction requires that Find returns a pointer into this same vector. After field
        // 2, for example, field 3 is compared first, and Find is needed only if the key differs.
        next = static_cast<std::size_t>(field - fields.data()) + 1;
        // Each member is read on its own, so that a fault search can note one broken member and
        // still read the others.
        ReadOrNoteFault(from, [&] {
            if (field->neverRead)
                from.Skip();
            else if (field->converter && field->converter->read)
                field->converter->read(from, field->In(record), *field->kind);
            else
                ReadValue(from, field->In(record), *field->kind);
        });
    }
    if (!table.afterRead) return;
    try {
        table.afterRead(record);
    } catch (const JsonError&) {
        // A JsonError has its place already. Other exceptions get the record's beginning as
        // theirs, since the reader now stands behind the record.
        throw;
    } catch (const std::exception& error) {
        from.FailAt(start, error.what());
    }
}

void WriteValue(JsonWriter& to, const void* member, const Kind& kind) {
    if (kind.writeJson) return kind.writeJson(to, member);
    switch (kind.shape) {
    case Shape::Flag:
        return to.Flag(kind.getInteger(member) != 0);
    case Shape::Integer:
    case Shape::Enumeration: {
        const std::int64_t value = kind.getInteger(member);
        return kind.isSigned ? to.Integer(value) : to.Unsigned(static_cast<std::uint64_t>(value));
    }
    case Shape::Real:
        // Goes back to float, so that the fewest digits for a float are written: 0.1f would print
        // as 0.10000000149011612 if it were treated as a double.
        return kind.size == sizeof(float) ? to.Real(static_cast<float>(kind.getReal(member)))
                                          : to.Real(kind.getReal(member));
    case Shape::Text:
        return to.Text(kind.getText(member));
    case Shape::Value:
        return to.Text(kind.print(member));
    case Shape::Record:
        return WriteRecord(to, member, kind.fields());
    case Shape::List:
        to.BeginList();
        for (std::size_t i = 0; i < kind.count(member); ++i)
            WriteValue(to, kind.at(const_cast<void*>(member), i), *kind.element);
        return to.EndList();
    case Shape::Map:
        to.BeginMap();
        for (std::size_t i = 0; i < kind.count(member); ++i) {
            WriteKey(to, kind.keyAt(member, i), *kind.key);
            WriteValue(to, kind.at(const_cast<void*>(member), i), *kind.element);
        }
        return to.EndMap();
    case Shape::Optional: {
        // Has to come first, because an empty optional has no element 0.
        if (kind.count(member) == 0) return to.Null();
        const RealRecord real = kind.real ? kind.real(member) : RealRecord();
        if (real.fields) return WriteRecord(to, real.record, *real.fields);
        return WriteValue(to, kind.at(const_cast<void*>(member), 0), *kind.element);
    }
    case Shape::Property:
        return VisitProperty(const_cast<void*>(member), kind, false,
                             [&](void* value) { WriteValue(to, value, *kind.element); });
    // Such a null can be read back without `strict`: ReadValue hands it to ReadNull, which leaves
    // the member as it is.
    case Shape::Reference:
    case Shape::Custom:
        return to.Null();
    }
}

void WriteRecord(JsonWriter& to, const void* record, const FieldTable& fields) {
    to.BeginMap();
    for (const Field& field : fields.All()) {
        // Decided before the key is written, because each key needs a value after it.
        if (IsLeftOut(field, record, fields)) continue;
        to.Key(field.key);
        // Comes before the converter, so that a converter can't write a hidden value into a log.
        // The key itself stays visible.
        if (field.hiddenInLogs && to.forLogs)
            to.Null();
        else if (field.converter && field.converter->write)
            field.converter->write(to, field.In(record), *field.kind);
        else
            WriteValue(to, field.In(record), *field.kind);
    }
    to.EndMap();
}

void ReadJsonInto(std::string_view text, void* value, const Kind& kind, const JsonOptions& options) {
    JsonReader reader(text, options);
    ReadValue(reader, value, kind);
    reader.End();
}

std::vector<JsonError> FindFaults(std::string_view text, void* value, const Kind& kind) {
    FaultSearch search(text);
    try {
        ReadValue(search.reader, value, kind);
    } catch (const JsonError&) {
        // An error that gets here concerns the value as a whole. If faults were noted before, it
        // may only follow from them, so they are returned instead, and ReadablePart tries again
        // without the broken parts.
        if (search.faults.empty()) throw;
    }
    return std::move(search.faults);
}

bool TryReadJsonInto(std::string_view text, void* value, const Kind& kind, const JsonOptions& options,
                     std::string& error) {
    // After a failure, `value` may hold what was read before the error. Exceptions other than
    // JsonError pass through.
    try {
        ReadJsonInto(text, value, kind, options);
        return true;
    } catch (const JsonError& broken) {
        error = broken.what();
        return false;
    }
}

// Reads a flag from a number, where only 1 means true: 2 gives false here, but true in ReadFlag.
// It has no `write`, so WriteRecord falls back to WriteValue.
const Converter NumberFlag{
    .read =
        [](JsonReader& from, void* member, const Kind& kind) {
            // Leaves null to the usual rules, which empty an optional and keep a plain flag as it
            // was.
            if (from.Type() == JsonType::Null) return ReadValue(from, member, kind);
            const bool isSet = Json::Read(from).Real() == 1; // true is read as 1
            if (kind.shape == Shape::Optional)
                kind.element->setInteger(kind.append(member), isSet);
            else
                kind.setInteger(member, isSet);
        },
};

// Writes an enumeration by its name, or as a number if the value has no name. It needs no `read`,
// because ReadInteger takes both forms.
const Converter ByName{
    .write =
        [](JsonWriter& to, const void* member, const Kind& kind) {
            // If two names share a value, the first in the table is written.
            for (const EnumName& known : kind.names())
                if (known.value == kind.getInteger(member)) return to.Text(known.name);
            WriteValue(to, member, kind);
        },
};
