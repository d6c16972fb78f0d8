#pragma once

#include "engine/core/Promise.h"
#include "foundation/ColorGradient.h"

class Text;

/// Lets a golden shine move over a player's name.
class TextUtils {
public:
    static const ColorGradient& GoldenGradient();
    /// Starts the golden shine on a text. The promise is resolved at once.
    static Promise<> MakeGoldenShineText(Text* target);
    /// Ends the golden shine. The text gets its former colour back, but not its former material.
    static void RemoveGoldenShineText(Text* target);
};
