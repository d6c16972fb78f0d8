#pragma once

#include "engine/core/Event.h"
#include "engine/ui/CanvasGraphic.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/PointerHandlers.h"

#include <string>

class Text;

/// Lets the player type a text. A touch selects the field, which then gets the typed text. A Text component
/// shows the letters, and the field itself draws the caret.
class InputField final : public CanvasGraphic, public ClickHandler {
    COMPONENT(InputField, CanvasGraphic)

public:
    const std::string& Get() const { return _value; }
    /// Sets the text, and raises `Changed` if it is another one.
    void Set(std::string text);
    void SetSilently(std::string text);
    void SetPlaceholder(std::string text);
    int Limit() const { return _limit; }
    /// Sets the greatest length of typed text in UTF-16 units, in which the server counts, too. Most emoji
    /// count as two or more.
    void SetLimit(int letters) { _limit = letters; }

    void SetParts(Text* text, Text* placeholder);

    void Select();
    /// Selects the field, and marks its whole text, so that the next typed text replaces it.
    void MarkAll();
    void Deselect();
    bool Selected() const;

    Event<const std::string&> Changed;
    Event<const std::string&> Submitted; ///< raised by the Enter key
    Event<const std::string&> EditEnded; ///< raised when the field is no longer selected
    Event<> WasSelected;
    Event<> WasDeselected;

    void OnPointerClick(const PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override { Deselect(); }
    void OnUpdate() override;
    void Draw(DrawList& list) override;

private:
    void Hear(Key key);
    void Hear(const std::string& typed);
    void Hear(const Composition& composition);
    void TakeComposition();
    void Type(std::string_view text);
    void Edit(std::size_t from, std::size_t to, std::string_view with);
    void MoveCaret(std::size_t to);
    std::size_t ShownCaret() const { return _caret + (_composed.empty() ? 0 : _composedCaret); }
    std::size_t LettersBefore(std::size_t caret) const; ///< code points from `_first` to the caret
    Vector2 PlaceOf(std::size_t caret) const;           ///< the caret's position on the text's base line
    Rect CaretOnScreen() const;
    bool RunsLeftAtCaret() const;
    std::string PieceInSight();
    void Show();
    void DrawComposition(DrawList& list) const;

    Ref<Text> _text;
    Ref<Text> _placeholder;
    int _limit = 0; ///< the greatest length in UTF-16 units; 0 means no limit
    std::string _value;

    std::size_t _caret = 0; ///< the caret's offset in `_value`, in bytes
    /// An input method's unfinished text, which is shown at the caret, but isn't in `_value` yet.
    std::string _composed;
    std::size_t _composedCaret = 0;
    std::string _line;      ///< `_value` with `_composed` at the caret
    std::size_t _first = 0; ///< where the visible part of `_line` begins, in bytes
    double _caretSince = 0; ///< when the caret's blinking was last restarted
    bool _selected = false;
    bool _isAllMarked = false;
};
