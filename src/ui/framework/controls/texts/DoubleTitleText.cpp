/*
 * Reveals a title by tweening the number `_shown` and turning it into the opacity of each letter
 * at every late update. Meanwhile, the back text follows whatever the front text says.
 */
#include "ui/framework/controls/texts/DoubleTitleText.h"

#include "engine/ui/Text.h"

#include <algorithm>

COMPONENT_FIELDS(DoubleTitleText, FIELD(textFront), FIELD(textBack), FIELD(lettersASecond));

void DoubleTitleText::ShowText(const std::string& txt, bool instant) {
    if (textFront) textFront->Set(txt);
    if (textBack) textBack->Set(txt);
    _typing.Kill();
    _shown = -1;
    if (!instant) RepeatShow();
}

void DoubleTitleText::RepeatShow() {
    if (!textFront) return;
    _typing.Kill();
    _shown = 0;
    const auto letters = static_cast<float>(textFront->Letters().Letters().size());
    // The last letter is opaque once `_shown` equals `letters`, so the extra 1 ends the run beyond
    // that point.
    _typing =
        Tween::Value(this, 0.f, letters + 1, letters / std::max(lettersASecond, 1.f), [this](float shown) {
            _shown = shown;
        }).Ease(Easing::Linear);
    _typing.OnComplete(this, [this] { _shown = -1; });
}

void DoubleTitleText::OnLateUpdate() {
    if (!textFront || !textBack) return;
    if (textBack->Get() != textFront->Get()) textBack->Set(textFront->Get());
    if (_shown < 0) return;
    for (Text* text : {textFront.Get(), textBack.Get()}) {
        float place = 0;
        for (TextLetter& letter : text->Letters().Letters()) {
            // With `_shown` at 2.5, the first two letters are opaque, the third has alpha 0.5 and
            // the rest are invisible.
            const float seen = std::clamp(_shown - place++, 0.f, 1.f);
            for (Color& color : letter.colors) color.a = seen;
        }
    }
}
