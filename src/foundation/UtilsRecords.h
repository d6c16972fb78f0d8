#pragma once

#include "engine/data/Records.h"

#include <cmath>
#include <limits>

/// The functions of `Utils` for JSON.
class UtilsRecords {
public:
    /// Writes the record as JSON for a log, in which members that are hidden in logs are null.
    template <class T>
    static RawJson ToJTokenForLogs(const T& record) {
        return {WriteJsonForLogs(record)};
    }

    /// Converts any JSON value to a T, or to a default-constructed T if that is impossible. For an integer,
    /// decimals are rounded.
    template <class T>
    static T Parse(const Json& value) {
        if constexpr (std::is_enum_v<T>) {
            for (const EnumName& known : EnumNames<T>::List())
                if (value && known.value == value.Integer(known.value - 1))
                    return static_cast<T>(known.value);
            return T();
        } else if constexpr (std::is_same_v<T, bool>) {
            return value.Flag();
        } else if constexpr (std::is_integral_v<T>) {
            if (value.IsInteger() && std::in_range<T>(value.Integer()))
                return static_cast<T>(value.Integer());
            const double rounded = std::nearbyint(value.Real());
            constexpr double limit = static_cast<double>(std::numeric_limits<T>::max());
            return rounded >= std::numeric_limits<T>::min() && rounded < limit ? static_cast<T>(rounded)
                                                                               : T();
        } else if constexpr (std::is_floating_point_v<T>) {
            return static_cast<T>(value.Real());
        } else {
            return value.Text();
        }
    }
};
