#pragma once

#include <string>
#include <type_traits>

/// Copies `sent` into `own`, unless `sent` is absent or an empty std::string. A record may have only the
/// values that have changed; the others stay as they were.
template <class Own, class T>
void TakeIfPresent(Own& own, const T& sent) {
    if constexpr (std::is_same_v<T, std::string>) {
        if (!sent.empty()) own = sent;
    } else if constexpr (requires { *sent; }) {
        if (sent) own = *sent;
    } else {
        if (sent) own = sent;
    }
}

/// Copies those of the given members that `newer` has: `TakePresent(own, newer, &Room::TimeStart,
/// &Room::TimeEnd)`.
template <class Record, class... Members>
void TakePresent(Record& own, const Record& newer, Members... members) {
    (TakeIfPresent(own.*members, newer.*members), ...);
}
