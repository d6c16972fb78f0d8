#pragma once

#include "engine/draw/TextLayout.h"
#include "engine/ui/CanvasGraphic.h"

/// A text on a canvas, with marks for colours and sizes or as plain as it comes. It asks its layout for the
/// room that it needs.
class Text : public CanvasGraphic {
    COMPONENT(Text, CanvasGraphic)

public:
    Text() { catchesTouches = false; }

    const std::string& Get() const { return _text; }
    void Set(std::string text);

    const TextStyle& Style() const { return _style; }
    void SetStyle(const TextStyle& style);
    void SetWrap(bool wrap);

    /// The room that the text would like to have, on lines of at most this width.
    Vector2 PreferredSize(float width = 1e9f) const;

    /// Letter by letter, laid out for the present rectangle. Changed letters stay as they are until the text,
    /// its style or its size changes; effects follow that by LayoutCount.
    TextLayout& Letters();
    int LayoutCount() const { return _layoutCount; }
    void LayOutAgain() { _laidOut = false; }

    WantedSize Wanted(Axis axis) const override;
    void Draw(DrawList& list) override;
    void OnRectChanged() override { _laidOut = false; }

private:
    void Changed();

    std::string _text;
    TextStyle _style;
    TextLayout _letters;
    bool _laidOut = false;
    int _layoutCount = 0;

    mutable Vector2 _wanted;
    mutable float _wantedFor = -1; ///< the width it was worked out for; negative: unknown
};
