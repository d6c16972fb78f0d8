#pragma once

#include "engine/core/Kind.h"

/// A record that is written as a plain list of numbers, each with a meaning by its place. Places beyond the
/// end read as 0, and zeros at the end are not kept, so that a long record with little in it stays short.
template <class T>
class ArrayData {
public:
    using value_type = T;

    ArrayData() = default;
    ArrayData(std::initializer_list<T> values)
        : _values(values) {}

    T GetParam(std::size_t index) const { return index < _values.size() ? _values[index] : T(); }
    void SetParam(std::size_t index, T value) {
        if (index >= _values.size()) _values.resize(index + 1);
        _values[index] = value;
        FixSize();
    }
    void FixSize() {
        while (!_values.empty() && _values.back() == T()) _values.pop_back();
    }
    void Clear() { _values.clear(); }
    bool operator==(const ArrayData&) const = default;

    // What readers and writers of lists need.
    std::size_t size() const { return _values.size(); }
    T& operator[](std::size_t i) { return _values[i]; }
    const T& operator[](std::size_t i) const { return _values[i]; }
    T& emplace_back() { return _values.emplace_back(); }
    void pop_back() { _values.pop_back(); }
    void clear() { _values.clear(); }
    template <class I>
    void assign(I begin, I end) {
        _values.assign(begin, end);
    }

private:
    std::vector<T> _values;
};
