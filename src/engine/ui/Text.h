#pragma once

#include "engine/draw/TextLayout.h"
#include "engine/ui/CanvasGraphic.h"

/// Shows a text on a canvas, with or without markup.
class Text : public CanvasGraphic {
    COMPONENT(Text, CanvasGraphic)

public:
    Text() { catchesTouches = false; }

    const std::string& Get() const { return _text; }
    void Set(std::string text);

    const TextStyle& Style() const { return _style; }
    void SetStyle(const TextStyle& style);
    void SetWrap(bool wrap);

    /// The size that the text needs in a box of this width.
    Vector2 PreferredSize(float width = 1e9f) const;

    /// The letters with their positions. An effect may change them. Its changes last until the text is laid
    /// out again, which increases LayoutCount.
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
    mutable float _wantedFor = -1; ///< the width for which `_wanted` was computed; negative if it wasn't
};
