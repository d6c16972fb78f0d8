#include "engine/ui/WindowKeys.h"

#include "engine/ui/Keyboard.h"

#include <SDL.h>

#include <algorithm>
#include <deque>
#include <optional>
#include <span>
#include <utility>

namespace {
constexpr std::pair<SDL_Keycode, Key> keys[] = {
    {SDLK_ESCAPE, Key::Back},    {SDLK_AC_BACK, Key::Back},  {SDLK_RETURN, Key::Enter},
    {SDLK_KP_ENTER, Key::Enter}, {SDLK_DELETE, Key::Delete}, {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},   {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},      {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},
    {SDLK_TAB, Key::Tab},        {SDLK_F1, Key::Console},    {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
};
constexpr std::pair<SDL_Keycode, Key> commands[] = {
    {SDLK_a, Key::MarkAll}, {SDLK_c, Key::Copy}, {SDLK_x, Key::Cut}, {SDLK_v, Key::Paste}};
/// The first key code of a script other than Latin: Greek begins here, and the other scripts follow.
constexpr SDL_Keycode FirstNotLatin = 0x370;

/// True if the last event was a key that may type a letter. If a text follows as the next event, it is that
/// letter.
bool expectsText = false;
/// True after a command such as Ctrl+C: with some keyboards, the key's letter follows as a text.
bool ignoresText = false;
bool isComposing = false;
/// Keyboard events that must be handled after the input method's text.
std::deque<SDL_Event> passed;

std::optional<Key> Find(std::span<const std::pair<SDL_Keycode, Key>> list, SDL_Keycode code) {
    const auto found = std::ranges::find(list, code, &std::pair<SDL_Keycode, Key>::first);
    return found == list.end() ? std::nullopt : std::optional(found->second);
}

/// The Latin letter of a key that is pressed for a command, such as Ctrl+C. A keyboard of another script has
/// no Latin letters, so the key's position tells.
SDL_Keycode LetterOn(const SDL_Keysym& key) {
    const bool isLetterKey = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return isLetterKey && key.sym >= FirstNotLatin ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

bool Types(const SDL_Keysym& key) {
    return key.sym == SDLK_KP_MULTIPLY || !Find(keys, key.sym);
}

void Press(const SDL_Keysym& key) {
    // On some keyboards, the right Alt key types signs such as @, and is reported together with Control. Such
    // a press is no command.
    const bool isCommand = key.mod & (KMOD_CTRL | KMOD_GUI) && !(key.mod & (KMOD_RALT | KMOD_MODE));
    ignoresText = isCommand && !(key.sym & SDLK_SCANCODE_MASK);
    if (const auto known = ignoresText ? Find(commands, LetterOn(key)) : std::nullopt)
        Keyboard::Press(*known);
    else if (const auto named = Find(keys, key.sym))
        Keyboard::Hold(*named, true);
}

void TakeKey(const SDL_Event& event) {
    if (event.type == SDL_KEYDOWN)
        Press(event.key.keysym);
    else if (event.type == SDL_TEXTINPUT && !ignoresText)
        Keyboard::Type(event.text.text);
    else if (const auto known = event.type == SDL_KEYUP ? Find(keys, event.key.keysym.sym) : std::nullopt)
        Keyboard::Hold(*known, false);
}

/// Handles the first key that has waited for the input method, together with the letter that it types.
void TakePassedKey() {
    while (!passed.empty()) {
        TakeKey(passed.front());
        passed.pop_front();
        if (!passed.empty() && passed.front().type == SDL_KEYDOWN) return;
    }
}

void Compose(const char* text, int caret) {
    isComposing = *text;
    Keyboard::Compose(text, caret);
}
} // namespace

void WindowKeys::Take(const SDL_Event& event) {
    const bool isTextOfKey = std::exchange(expectsText, event.type == SDL_KEYDOWN && Types(event.key.keysym));
    switch (event.type) {
    case SDL_TEXTINPUT:
        if (!isTextOfKey) {
            Keyboard::Type(event.text.text);
            return TakePassedKey();
        }
        [[fallthrough]];
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        if (passed.empty() && !(isComposing && event.type == SDL_KEYDOWN)) return TakeKey(event);
        passed.push_back(event);
        break;
    case SDL_TEXTEDITING:
        Compose(event.edit.text, event.edit.start);
        break;
    case SDL_TEXTEDITING_EXT: // a text that is too long for SDL_TEXTEDITING
        Compose(event.editExt.text, event.editExt.start);
        SDL_free(event.editExt.text);
        break;
    default:
        break;
    }
}

void WindowKeys::Finish() {
    while (!passed.empty()) TakePassedKey();
}

void WindowKeys::ForgetComposition() {
    isComposing = false;
}
