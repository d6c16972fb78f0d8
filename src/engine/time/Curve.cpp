/*
 * Evaluates a curve between its keys and converts keys to and from text. The constructor sorts the
 * keys by time, and the binary search in `At` depends on that order. `Parse` collects its keys in
 * a list of its own and hands them to the same constructor, so a text may name them in any order.
 */
#include "engine/time/Curve.h"

#include <algorithm>
#include <cmath>

Curve::Curve(std::initializer_list<CurveKey> keys)
    : Curve(std::vector<CurveKey>(keys)) {}

Curve::Curve(std::vector<CurveKey> keys)
    : _keys(std::move(keys)) {
    // The sort is stable, so keys with equal times keep their given order, and from that time on
    // `At` starts from the last of them.
    std::ranges::stable_sort(_keys, [](const CurveKey& a, const CurveKey& b) { return a.time < b.time; });
}

float Curve::At(float time) const {
    if (_keys.empty()) return 0;
    // Finds the first key strictly later than `time`. The key before it is therefore at or before
    // `time`, which makes `length` below greater than 0 even with duplicate times.
    const auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                                       [](float t, const CurveKey& key) { return t < key.time; });
    if (next == _keys.begin()) return next->value;
    const CurveKey& a = next[-1];
    if (next == _keys.end()) return a.value;
    const CurveKey& b = *next;
    if (std::isinf(a.outSlope) || std::isinf(b.inSlope)) return a.value;
    const float length = b.time - a.time;
    // Between keys at 1 and 3, time 2 gives t = 0.5, and with level slopes both values weigh 0.5.
    // Slopes are per unit of time, hence the factor `length`.
    const float t = (time - a.time) / length;
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outSlope +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * length * b.inSlope;
}

bool TextForm<Curve>::Parse(Curve& curve, std::string_view text) {
    std::vector<CurveKey> keys;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(';'), text.size());
        std::string_view part = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        part.remove_prefix(std::min(part.find_first_not_of(" \t\r\n"), part.size()));
        if (part.empty()) continue;
        double numbers[4];
        int count = 0;
        while (!part.empty()) {
            const std::size_t comma = std::min(part.find(','), part.size());
            // The count is tested first, so a fifth number fails before it could be written past
            // the array.
            if (count == 4 || !ParseReal(part.substr(0, comma), numbers[count++])) return false;
            part.remove_prefix(std::min(comma + 1, part.size()));
        }
        if (count < 2) return false;
        const auto number = [&](int i) { return static_cast<float>(numbers[i]); };
        const float in = count > 2 ? number(2) : 0;
        keys.push_back({number(0), number(1), in, count > 3 ? number(3) : in});
    }
    if (keys.empty()) return false;
    // Assigned only after the whole text was read, so a failed parse leaves `curve` as it was.
    curve = Curve(std::move(keys));
    return true;
}

std::string TextForm<Curve>::Print(const Curve& curve) {
    std::string text;
    for (const CurveKey& key : curve.Keys()) {
        if (!text.empty()) text += ';';
        text += PrintReal(key.time) + ',' + PrintReal(key.value) + ',' + PrintReal(key.inSlope) + ',' +
                PrintReal(key.outSlope);
    }
    return text;
}
