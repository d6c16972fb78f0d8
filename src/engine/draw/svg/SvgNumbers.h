#pragma once

#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

/// Walks through an attribute that lists numbers, with or without blanks and commas between them ("1.5.5-2"
/// is three), and with the letters of commands among them.
class SvgNumbers {
public:
    explicit SvgNumbers(std::string_view text)
        : _rest(text) {}

    /// Nothing, and no step taken, where something else comes next.
    std::optional<float> Next() {
        SkipGaps();
        float number = 0;
        const auto [end, error] = std::from_chars(_rest.data(), _rest.data() + _rest.size(), number);
        if (error != std::errc() || !std::isfinite(number)) return {};
        _rest.remove_prefix(static_cast<std::size_t>(end - _rest.data()));
        return number;
    }

    /// One character, whatever it is; 0 at the end.
    char NextSign() {
        SkipGaps();
        if (_rest.empty()) return 0;
        const char sign = _rest.front();
        _rest.remove_prefix(1);
        return sign;
    }

    bool IsAtNumber() const { return SvgNumbers(*this).Next().has_value(); }

private:
    void SkipGaps() {
        while (!_rest.empty() && (_rest.front() <= ' ' || _rest.front() == ',' || _rest.front() == '+'))
            _rest.remove_prefix(1);
    }

    std::string_view _rest;
};
