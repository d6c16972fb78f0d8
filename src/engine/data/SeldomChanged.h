#pragma once

#include "engine/data/Records.h"

#include <memory>
#include <string>

/// Holds a large member of a record that is only replaced as a whole, and rarely. Copies of the record share
/// the value and its cached JSON text.
template <class T>
class SeldomChanged {
public:
    SeldomChanged() = default;
    SeldomChanged(T value)
        : _held(std::make_shared<Held>(std::move(value))) {}

    const T& Get() const {
        static const T nothing{};
        return _held ? _held->value : nothing;
    }
    operator const T&() const { return Get(); }

private:
    friend struct JsonForm<SeldomChanged>;
    struct Held {
        T value;
        std::string text = {};
    };
    std::shared_ptr<Held> _held;
};

template <class T>
struct JsonForm<SeldomChanged<T>> {
    static void Read(JsonReader& from, SeldomChanged<T>& member) {
        T value{};
        ReadValue(from, value);
        member = std::move(value);
    }
    static void Write(JsonWriter& to, const SeldomChanged<T>& member) {
        if (to.forLogs || IsNull(member)) return WriteValue(to, member.Get());
        std::string& text = member._held->text;
        if (text.empty()) text = WriteJson(member._held->value);
        to.Raw(text);
    }
    static bool IsNull(const SeldomChanged<T>& member) { return !member.Get(); }
};
