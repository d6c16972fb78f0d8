#pragma once

#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

/// Reads the numbers and command letters of an SVG attribute, one after the other. Numbers may follow each
/// other without a gap: "1.5.5-2" has three.
class SvgNumbers {
public:
    explicit SvgNumbers(std::string_view text)
        : _rest(text) {}

    /// Reads the next number. Empty if something else comes next, which then stays unread.
    std::optional<float> Next() {
        SkipGaps();
        float number = 0;
        const auto [end, error] = std::from_chars(_rest.data(), _rest.data() + _rest.size(), number);
        if (error != std::errc() || !std::isfinite(number)) return {};
        _rest.remove_prefix(static_cast<std::size_t>(end - _rest.data()));
        return number;
    }

    /// Reads the next character after blanks, commas and plus signs; 0 at the end.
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
