/*
 * Stores a text with its style, and computes the wanted size and the laid-out letters only when
 * somebody asks for them. A new text or style goes through Changed, which discards both results,
 * while a new rectangle discards only the letters.
 */
#include "engine/ui/Text.h"

COMPONENT_FIELDS(Text, KEY("text", _text), KEY("size", _style.size), KEY("minSize", _style.minSize),
                 KEY("lineSpacing", _style.lineSpacing), KEY("align", _style.align),
                 KEY("verticalAlign", _style.verticalAlign), KEY("wrap", _style.wrap),
                 KEY("marked", _style.marked));

void Text::Set(std::string text) {
    if (text == _text) return;
    _text = std::move(text);
    Changed();
}

void Text::SetStyle(const TextStyle& style) {
    if (style == _style) return;
    _style = style;
    Changed();
}

void Text::SetWrap(bool wrap) {
    TextStyle style = _style;
    style.wrap = wrap;
    SetStyle(style);
}

void Text::Changed() {
    _laidOut = false;
    // PreferredSize remembers only one width. No real width is negative, so the next call computes
    // the size again.
    _wantedFor = -1;
    if (ActiveAndEnabled()) MarkLayout();
}

Vector2 Text::PreferredSize(float width) const {
    if (_wantedFor != width) {
        _wanted = TextLayout::WantedSize(_text, _style, width);
        _wantedFor = width;
    }
    return _wanted;
}

WantedSize Text::Wanted(Axis axis) const {
    if (axis == Axis::Horizontal) return {0, PreferredSize().x};
    // The height of a wrapped text depends on the object's present width, so the width must be
    // settled first. Without wrapping, 1e9 acts as no limit.
    return {0, PreferredSize(_style.wrap ? Owner()->Size().x : 1e9f).y};
}

TextLayout& Text::Letters() {
    if (!_laidOut) {
        _letters.Build(_text, _style, Owner()->OwnRect());
        _laidOut = true;
        ++_layoutCount;
    }
    return _letters;
}

void Text::Draw(DrawList& list) {
    Letters().Draw(list, color, material);
}
