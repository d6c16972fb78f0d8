#pragma once

#include "engine/core/Promise.h"
#include "foundation/ColorGradient.h"

class Text;

/// The moving golden shine on the names of players who own it.
class TextUtils {
public:
    static const ColorGradient& GoldenGradient();
    /// Resolved when the letters have their golden material.
    static Promise<> MakeGoldenShineText(Text* target);
    /// The material stays.
    static void RemoveGoldenShineText(Text* target);
};
