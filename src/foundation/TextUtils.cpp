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
    target->Owner()->Add<TextColorEvalute>()->ColorGradient = GoldenGradient();
    return Promise<>::Resolved();
}

void TextUtils::RemoveGoldenShineText(Text* target) {
    if (auto* shine = target->Owner()->Get<TextColorEvalute>()) shine->Remove();
}
