#pragma once

#include "engine/core/Color.h"

#include <vector>

/// A colour gradient: colours at positions from 0 to 1, in ascending order, which are mixed in between.
struct ColorGradient {
    struct Key {
        float place = 0;
        Color color;
    };
    std::vector<Key> keys;

    Color At(float place) const {
        if (keys.empty()) return {};
        for (std::size_t i = 0; i < keys.size(); ++i) {
            if (place > keys[i].place) continue;
            if (i == 0) return keys[0].color;
            const Key& before = keys[i - 1];
            return Mix(before.color, keys[i].color, (place - before.place) / (keys[i].place - before.place));
        }
        return keys.back().color;
    }
};
