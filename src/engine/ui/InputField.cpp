/*
 * Edits a UTF-8 string with strokes from Keyboard, and shows the result through a Text. OnUpdate
 * hands each stroke to a Hear overload, and changes by the player end in Edit, which replaces a
 * range, moves the caret, calls Show and raises `Changed`. Show rebuilds `_line` and the visible
 * piece from `_value`, `_caret`, `_composed` and `_selected`, so it has to run after these change
 * what is seen. Offsets are in bytes, while the text layout counts code points; LettersBefore
 * converts between them.
 */
#include "engine/ui/InputField.h"

#include "engine/data/Unicode.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(InputField, KEY("text", _text), KEY("placeholder", _placeholder).Optional(),
                 KEY("limit", _limit), KEY("value", _value));

namespace {
constexpr double BlinkSeconds = 0.5;
constexpr float CaretWidth = 3, MarkRoom = 6, LineUnderComposition = 2;
const Color MarkColor{0.3f, 0.55f, 0.9f, 0.35f};

bool InsideLetter(char byte) {
    return (byte & 0xC0) == 0x80;
}
std::size_t After(const std::string& text, std::size_t place) {
    std::string_view rest = std::string_view(text).substr(place);
    if (!rest.empty()) TakeSign(rest);
    return text.size() - rest.size();
}
/// The offset of the letter before `place`. The search begins at the text's beginning, because a letter may
/// have several code points.
std::size_t Before(const std::string& text, std::size_t place) {
    // In "aé", which has 3 bytes, the search from 3 visits 0 and 1 and returns 1. At the beginning
    // it returns 0, so Backspace there has an empty range.
    std::size_t before = 0;
    for (std::size_t next = 0; next < place; next = After(text, next)) before = next;
    return before;
}
int Letters(std::string_view text) {
    return static_cast<int>(std::ranges::count_if(text, [](char c) { return !InsideLetter(c); }));
}
} // namespace

void InputField::Set(std::string text) {
    if (text == _value) return;
    SetSilently(std::move(text));
    Changed.Raise(_value);
}

void InputField::SetSilently(std::string text) {
    _value = std::move(text);
    if (!_composed.empty()) Keyboard::EndComposition();
    _composed.clear();
    _isAllMarked = false;
    // The old caret may lie beyond the end of the new text, where the insertion in Show would
    // throw, so it is moved first.
    _caret = _value.size();
    Show();
}

void InputField::SetPlaceholder(std::string text) {
    if (_placeholder) _placeholder->Set(std::move(text));
}

bool InputField::Selected() const {
    return _selected;
}

void InputField::Select() {
    if (!ActiveAndEnabled()) return;
    if (EventSystem* events = EventSystem::Current()) events->Select(this);
    if (std::exchange(_selected, true)) return;
    Keyboard::EndComposition();
    _caret = _value.size();
    _caretSince = Clock::UnscaledTime();
    Show();
    WasSelected.Raise();
}

void InputField::MarkAll() {
    Select();
    // Select does nothing on an inactive field, so the flag is checked again here.
    _isAllMarked = _selected && !_value.empty();
}

void InputField::Deselect() {
    if (!_selected) return;
    // The unfinished text must be taken in while the field still counts as selected. The flags are
    // cleared before the EventSystem and the listeners are told, so that a nested call of Deselect
    // returns at once.
    TakeComposition();
    Keyboard::EndComposition();
    _selected = _isAllMarked = false;
    if (EventSystem* events = EventSystem::Current())
        if (events->Selected() == this) events->Select(nullptr);
    Show();
    EditEnded.Raise(_value);
    WasDeselected.Raise();
}

void InputField::OnEnabled() {
    CanvasGraphic::OnEnabled();
    SetParts(_text, _placeholder);
}

void InputField::SetParts(Text* text, Text* placeholder) {
    _text = text;
    _placeholder = placeholder;
    if (text) {
        TextStyle style = text->Style();
        style.marked = false; // typed text is shown as it is, without markup
        text->SetStyle(style);
    }
    Show();
}

void InputField::OnPointerClick(const PointerEvent& event) {
    if (!CanvasGroup::Interactable(Owner())) return;
    Select();
    // Adds the unfinished text at the old caret, before the click moves it. From then on `_line`
    // equals `_value`, so the offsets tried below are valid in both.
    TakeComposition();
    _isAllMarked = false;
    if (!_text) return;
    const Vector2 place = _text->Owner()->ToLocal(Camera::Main().ScreenToWorld(event.position));
    const auto away = [&](std::size_t caret) { return std::abs(PlaceOf(caret).x - place.x); };
    _caret = _first;
    for (std::size_t caret = _first, end = _first + _text->Get().size(); caret < end;) {
        caret = After(_value, caret);
        if (away(caret) < away(_caret)) _caret = caret;
    }
    _caretSince = Clock::UnscaledTime();
}

void InputField::OnUpdate() {
    if (!_selected) return;
    // Takes the typed keys first, because the player may have typed them before touching something else.
    for (const KeyStroke& stroke : Keyboard::Strokes()) {
        std::visit([this](const auto& one) { Hear(one); }, stroke);
        // A stroke such as Enter, or a listener, may have deselected the field. Later strokes are
        // then not for it.
        if (!_selected) return;
    }
    const EventSystem* events = EventSystem::Current();
    if (events && events->Selected() != this) return Deselect();
    if (_text) Keyboard::CaretPlace = CaretOnScreen();
}

void InputField::Hear(Key key) {
    switch (key) {
    case Key::Backspace:
        return Edit(Before(_value, _caret), _caret, {});
    case Key::Delete:
        return Edit(_caret, After(_value, _caret), {});
    case Key::Left:
    case Key::Right:
        // The arrows move the caret as seen on the screen: in text that runs to the right, Left
        // goes to the letter before, and in text that runs to the left, to the one after.
        return MoveCaret((key == Key::Left) == RunsLeftAtCaret() ? After(_value, _caret)
                                                                 : Before(_value, _caret));
    case Key::Home:
        return MoveCaret(0);
    case Key::End:
        return MoveCaret(_value.size());
    case Key::MarkAll:
        _isAllMarked = !_value.empty();
        return;
    case Key::Copy:
    case Key::Cut:
        if (!_isAllMarked) return;
        Device::SetClipboard(_value);
        // The empty range is enough, because Edit widens it to the whole value while everything is
        // marked.
        return key == Key::Cut ? Edit(0, 0, {}) : void();
    case Key::Paste:
        return Type(Device::Clipboard());
    case Key::Enter: {
        // A copy, because a listener may set another text while the event is being raised.
        const std::string value = _value;
        Submitted.Raise(value);
        return Deselect();
    }
    default:
        return;
    }
}

void InputField::Hear(const std::string& typed) {
    _composed.clear();
    Type(typed);
    // Needed even if Type added nothing, for example at the limit, so that the cleared unfinished
    // text disappears.
    Show();
}

void InputField::Hear(const Composition& composition) {
    if (_isAllMarked && !composition.text.empty()) Edit(0, 0, {});
    _composed = composition.text;
    std::string_view behind = _composed;
    // Turns the caret from letters into bytes, and stops at the end if it is too large. For "éa"
    // and a caret of 1, one byte is left behind it, so the offset is 3 - 1 = 2.
    for (int i = 0; i < composition.caret && !behind.empty(); ++i) TakeLetter(behind);
    _composedCaret = _composed.size() - behind.size();
    _caretSince = Clock::UnscaledTime();
    Show();
}

/// Adds an input method's unfinished text to the value, because the player sees it on the screen and takes it
/// for written.
void InputField::TakeComposition() {
    if (_composed.empty()) return;
    // Hear clears `_composed` before it types its argument, so the text is moved out first.
    // Otherwise the reference would point to an emptied string.
    Hear(std::exchange(_composed, {}));
    Keyboard::EndComposition();
}

void InputField::Type(std::string_view text) {
    std::string fitting;
    const auto lengthOf = [](std::string_view piece) { return static_cast<int>(Utf16Length(piece)); };
    // With a limit of 5 and the value "abc", there is room for 2 units, and "xyz" adds "xy".
    // Marked text takes no room, as it will be replaced. Without a limit, the number of bytes is
    // enough, because no UTF-8 text has more UTF-16 units than bytes.
    int room = _limit > 0 ? _limit - (_isAllMarked ? 0 : lengthOf(_value)) : static_cast<int>(text.size());
    while (!text.empty()) {
        const std::string_view sign = TakeSign(text);
        // Leaves out control characters and invalid bytes.
        if (sign.size() == 1 && static_cast<signed char>(sign[0]) < ' ') continue;
        room -= lengthOf(sign);
        // A sign that needs two units isn't split when one is left, and nothing after it is taken.
        if (room < 0) break;
        fitting += sign;
    }
    if (!fitting.empty()) Edit(_caret, _caret, fitting);
}

void InputField::Edit(std::size_t from, std::size_t to, std::string_view with) {
    // Clears the mark before calling itself, so the second call goes on with the whole value as
    // its range.
    if (std::exchange(_isAllMarked, false)) return Edit(0, _value.size(), with);
    if (from == to && with.empty()) return;
    _value.replace(from, to - from, with);
    _caret = from + with.size();
    _caretSince = Clock::UnscaledTime();
    // The shown text is brought up to date before listeners hear of the change, as they may read
    // or set the value.
    Show();
    Changed.Raise(_value);
}

void InputField::MoveCaret(std::size_t to) {
    _isAllMarked = false;
    if (std::exchange(_caret, to) == to) return;
    _caretSince = Clock::UnscaledTime();
    Show();
}

std::size_t InputField::LettersBefore(std::size_t caret) const {
    // The subtraction is unsigned, so `caret` must not lie before `_first`. DrawComposition raises
    // its start to `_first` for this reason.
    return static_cast<std::size_t>(Letters(std::string_view(_line).substr(_first, caret - _first)));
}

Vector2 InputField::PlaceOf(std::size_t caret) const {
    TextLayout& shown = _text->Letters();
    if (!shown.Letters().empty()) return shown.Caret(LettersBefore(caret));
    const Rect box = _text->Owner()->OwnRect();
    const float x = _text->Style().align == TextAlign::Left ? box.x : box.Center().x;
    return {x, box.Center().y - shown.FontSize() * 0.35f};
}

bool InputField::RunsLeftAtCaret() const {
    if (!_text || _text->Letters().Letters().empty()) return false;
    const auto& letters = _text->Letters().Letters();
    const std::size_t before = std::min(LettersBefore(_caret), letters.size());
    // Odd levels run from right to left, as in the Unicode bidirectional algorithm. The letter
    // before the caret decides, or the first one if there is none before it.
    return letters[before > 0 ? before - 1 : 0].level % 2 != 0;
}

Rect InputField::CaretOnScreen() const {
    const Object* box = _text->Owner();
    const Vector2 foot = PlaceOf(_caret);
    const Vector2 from = Camera::Main().WorldToScreen(box->ToWorld(Vector3(foot)));
    const Vector2 to = Camera::Main().WorldToScreen(
        box->ToWorld(Vector3(foot.x + CaretWidth, foot.y + _text->Letters().FontSize())));
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

/// The part of the line that fits into the field: its beginning, or, while the field is selected, the part
/// with the caret. A text that wraps is shown as a whole.
std::string InputField::PieceInSight() {
    TextStyle style = _text->Style();
    // A text that may shrink is measured at its smallest size, so it is cut only if even that is
    // too wide.
    if (style.minSize > 0) style.size = std::exchange(style.minSize, 0);
    const float room = _text->Owner()->Size().x;
    const auto fits = [&](std::size_t from, std::size_t to) {
        return TextLayout::WantedSize(std::string_view(_line).substr(from, to - from), style).x <= room;
    };
    const std::size_t before = std::exchange(_first, 0);
    if (style.wrap || room <= 0 || fits(0, _line.size())) return _line;
    if (_selected) {
        // Starts at the caret and goes back as far as the old beginning, so the view stays still
        // while the caret is inside it. With room for 5 of 10 equal letters and the caret at the
        // end, it begins at 5. A caret at 7 keeps that, and a caret at 4 moves it to 3, which
        // leaves one letter visible before the caret.
        const std::size_t caret = ShownCaret(), earliest = std::min(before, Before(_line, caret));
        _first = caret;
        while (_first > earliest && fits(Before(_line, _first), caret)) _first = Before(_line, _first);
    }
    std::size_t end = _first;
    while (end < _line.size() && fits(_first, After(_line, end))) end = After(_line, end);
    return _line.substr(_first, end - _first);
}

void InputField::Show() {
    _line = _value;
    _line.insert(_caret, _composed);
    if (_text) _text->Set(PieceInSight());
    if (_placeholder) _placeholder->Owner()->SetActive(_value.empty() && !_selected);
}

void InputField::Draw(DrawList& list) {
    if (!_selected || !_text) return;
    list.SetPlace(_text->Owner()->ToWorld());
    if (_isAllMarked) {
        const Rect ink = _text->Letters().Bounds();
        return list.Fill(
            {ink.x - MarkRoom, ink.y - MarkRoom, ink.width + 2 * MarkRoom, ink.height + 2 * MarkRoom},
            MarkColor);
    }
    DrawComposition(list);
    const double blink = (Clock::UnscaledTime() - _caretSince) / BlinkSeconds;
    // Even half seconds show the caret and odd ones hide it: after 0.7 s, 1.4 becomes 1, so it is
    // hidden. Restarting `_caretSince` therefore shows it at once.
    if (static_cast<long>(blink) % 2) return;
    const Vector2 place = PlaceOf(ShownCaret());
    const float size = _text->Letters().FontSize();
    list.Fill({place.x, place.y - size * 0.15f, CaretWidth, size}, _text->color);
}

/// Underlines an input method's unfinished text.
void InputField::DrawComposition(DrawList& list) const {
    const TextLayout& shown = _text->Letters();
    const std::size_t end = std::min(LettersBefore(_caret + _composed.size()), shown.Letters().size());
    for (std::size_t i = LettersBefore(std::max(_caret, _first)); i < end; ++i) {
        const Vector2 from = shown.Caret(i), to = shown.Caret(i + 1);
        // Two neighbouring carets on different lines have no common base line, so nothing is drawn
        // between them.
        if (from.y == to.y)
            list.Fill({std::min(from.x, to.x), from.y - shown.FontSize() * 0.2f, std::abs(to.x - from.x),
                       LineUnderComposition},
                      _text->color);
    }
}
