#include "engine/draw/WorldText.h"

#include "engine/draw/DrawList.h"

COMPONENT_FIELDS(WorldText, FIELD(text), FIELD(size), FIELD(align), FIELD(verticalAlign), FIELD(marked),
                 FIELD(width));

TextLayout& WorldText::Layout() {
    const TextStyle style{
        .size = size, .align = align, .verticalAlign = verticalAlign, .wrap = width > 0, .marked = marked};
    // With a width of 0, the text is centred on the object's position, or begins or ends there, as `align`
    // says.
    _layout.Update(text, style, {-width / 2, 0, width, 0});
    return _layout;
}

void WorldText::Draw(DrawList& list) {
    if (text.empty()) return;
    list.SetPlace(Owner()->ToWorld() * Affine::Scale({0.01f, 0.01f}));
    Layout().Draw(list, color, material);
}
