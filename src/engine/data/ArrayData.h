#pragma once

#include "engine/core/Kind.h"

#include <array>

/// A record that JSON holds as a plain list of numbers, in which each index has a meaning of its own.
/// `GetParam` returns 0 for an index beyond the end. The first 12 numbers need no heap memory.
template <class T>
class ArrayData {
public:
    using value_type = T;

    ArrayData() = default;
    ArrayData(std::initializer_list<T> values) { assign(values.begin(), values.end()); }

    T GetParam(std::size_t index) const { return index < _count ? (*this)[index] : T(); }
    void SetParam(std::size_t index, T value) {
        while (index >= _count) emplace_back();
        (*this)[index] = value;
        FixSize();
    }
    void FixSize() {
        while (_count > 0 && (*this)[_count - 1] == T()) pop_back();
    }
    void Clear() { clear(); }
    bool operator==(const ArrayData& other) const = default;

    // Functions that `Kind` needs to treat this class as a list:
    std::size_t size() const { return _count; }
    T& operator[](std::size_t i) { return i < _few.size() ? _few[i] : _more[i - _few.size()]; }
    const T& operator[](std::size_t i) const { return const_cast<ArrayData&>(*this)[i]; }
    T& emplace_back() { return _count++ < _few.size() ? _few[_count - 1] : _more.emplace_back(); }
    void pop_back() {
        if (--_count < _few.size())
            _few[_count] = T(); // unused elements are always 0
        else
            _more.pop_back();
    }
    void clear() { *this = ArrayData(); }
    template <class I>
    void assign(I begin, I end) {
        clear();
        for (; begin != end; ++begin) emplace_back() = static_cast<T>(*begin);
    }

private:
    std::uint32_t _count = 0;
    std::array<T, 12> _few{};
    std::vector<T> _more;
};
