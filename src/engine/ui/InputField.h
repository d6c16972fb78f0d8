#pragma once

#include "engine/core/Event.h"
#include "engine/ui/CanvasGraphic.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/PointerHandlers.h"

#include <string>

class Text;

/// A line that a person types. It is selected by a touch or by code, and hears the keyboard until something
/// else is touched. The graphic that it is draws the caret.
class InputField final : public CanvasGraphic, public ClickHandler {
    COMPONENT(InputField, CanvasGraphic)

public:
    const std::string& Get() const { return _value; }
    /// Tells of the change, if there is one.
    void Set(std::string text);
    void SetSilently(std::string text);
    void SetPlaceholder(std::string text);
    int Limit() const { return _limit; }
    /// Counted like the server's own limits: an emoji takes the room of two letters or more.
    void SetLimit(int letters) { _limit = letters; }

    void SetParts(Text* text, Text* placeholder);

    void Select();
    /// Selects it; what is typed next takes the place of all that it holds.
    void MarkAll();
    void Deselect();
    bool Selected() const;

    Event<const std::string&> Changed;
    Event<const std::string&> Submitted; ///< by the Enter key, or the phone's own
    Event<const std::string&> EditEnded; ///< submitted, or left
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
    std::size_t LettersBefore(std::size_t caret) const; ///< those in sight
    Vector2 PlaceOf(std::size_t caret) const;           ///< on the base line
    Rect CaretOnScreen() const;
    bool RunsLeftAtCaret() const;
    std::string PieceInSight();
    void Show();
    void DrawComposition(DrawList& list) const;

    Ref<Text> _text;
    Ref<Text> _placeholder;
    int _limit = 0; ///< in UTF-16 units; 0 for any number
    std::string _value;

    std::size_t _caret = 0; ///< in bytes, between two letters
    std::string _composed;  ///< at the caret, and no part of the value yet
    std::size_t _composedCaret = 0;
    std::string _line;      ///< the value with it
    std::size_t _first = 0; ///< where the piece of the line in sight begins
    double _caretSince = 0; ///< it blinks, but not while one types
    bool _selected = false;
    bool _isAllMarked = false;
};
