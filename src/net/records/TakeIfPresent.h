#pragma once

#include <string>
#include <type_traits>

/// A record may tell only what has changed: what it leaves out stays as it was.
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

/// The same for several members: TakePresent(own, newer, &Room::TimeStart, &Room::TimeEnd).
template <class Record, class... Members>
void TakePresent(Record& own, const Record& newer, Members... members) {
    (TakeIfPresent(own.*members, newer.*members), ...);
}
