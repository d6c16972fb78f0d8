/*
 * Starts and ends a moving gold gradient on a text by adding and removing a `TextColorEvalute`,
 * which also keeps the former colour meanwhile.
 */
#include "foundation/TextUtils.h"

#include "engine/ui/Text.h"
#include "foundation/TextColorEvalute.h"

const ColorGradient& TextUtils::GoldenGradient() {
    static const Color gold{0.93f, 1, 0}, white;
    static const ColorGradient gradient{{{0.4f, gold}, {0.55f, white}, {0.7f, gold}}};
    return gradient;
}

Promise<> TextUtils::MakeGoldenShineText(Text* target) {
    target->material = Material("white_red");
    auto* shine = target->Owner()->Add<TextColorEvalute>();
    shine->ColorGradient = GoldenGradient();
    // Must come before the next line, which overwrites the colour that `RemoveGoldenShineText`
    // later puts back.
    shine->ColorBefore = target->color;
    target->color = Color{1, 1, 1, target->color.a}; // the former colour would darken the gold
    return Promise<>::Resolved();
}

void TextUtils::RemoveGoldenShineText(Text* target) {
    auto* shine = target->Owner()->Get<TextColorEvalute>();
    if (!shine || shine->Removed()) return;
    target->color = shine->ColorBefore;
    shine->Remove();
}
