#include "engine/ui/WindowInput.h"

#include "engine/device/Screen.h"
#include "engine/draw/Window.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <optional>
#include <span>
#include <thread>
#include <utility>

namespace {
Vector2 ToScreen(int x, int y) {
    const float pixels = Window::PixelsPerPoint();
    return {static_cast<float>(x) * pixels,
            static_cast<float>(Screen::Height()) - static_cast<float>(y) * pixels};
}

constexpr std::pair<SDL_Keycode, Key> keys[] = {
    {SDLK_ESCAPE, Key::Back},    {SDLK_AC_BACK, Key::Back},  {SDLK_RETURN, Key::Enter},
    {SDLK_KP_ENTER, Key::Enter}, {SDLK_DELETE, Key::Delete}, {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},   {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},      {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},
    {SDLK_TAB, Key::Tab},        {SDLK_F1, Key::Console},    {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
};
constexpr std::pair<SDL_Keycode, Key> commands[] = {
    {SDLK_a, Key::MarkAll}, {SDLK_c, Key::Copy}, {SDLK_x, Key::Cut}, {SDLK_v, Key::Paste}};
/// Greek and whatever follows it in the list of all letters.
constexpr SDL_Keycode FirstNotLatin = 0x370;

/// Set right after a command: some keyboards also say the letter on its key.
bool ignoresText = false;

std::optional<Key> Find(std::span<const std::pair<SDL_Keycode, Key>> list, SDL_Keycode code) {
    const auto found = std::ranges::find(list, code, &std::pair<SDL_Keycode, Key>::first);
    return found == list.end() ? std::nullopt : std::optional(found->second);
}

/// Of a command. Keyboards of other scripts have the Latin letters where most have them.
SDL_Keycode LetterOn(const SDL_Keysym& key) {
    const bool isLetterKey = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return isLetterKey && key.sym >= FirstNotLatin ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

void Press(const SDL_Keysym& key) {
    // The other one of Alt types letters, on some keyboards together with Control.
    const bool isCommand = key.mod & (KMOD_CTRL | KMOD_GUI) && !(key.mod & (KMOD_RALT | KMOD_MODE));
    const bool hasLetter = !(key.sym & SDLK_SCANCODE_MASK);
    ignoresText = isCommand && hasLetter;
    if (const auto known = ignoresText ? Find(commands, LetterOn(key)) : std::nullopt)
        Keyboard::Press(*known);
    else if (const auto named = Find(keys, key.sym))
        Keyboard::Hold(*named, true);
}

/// An input method shows its choices beside the caret.
void FollowCaret() {
    static SDL_Rect told{};
    const Rect place = Keyboard::CaretPlace;
    const float points = 1 / Window::PixelsPerPoint();
    const SDL_Rect now{static_cast<int>(place.x * points),
                       static_cast<int>((static_cast<float>(Screen::Height()) - place.Top()) * points),
                       static_cast<int>(place.width * points) + 1,
                       static_cast<int>(place.height * points) + 1};
    if (!SDL_RectEquals(&told, &now)) SDL_SetTextInputRect(&now);
    told = now;
}

void TakeWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
    case SDL_WINDOWEVENT_MINIMIZED:
        Scene::ApplicationPause(true);
        break;
    case SDL_WINDOWEVENT_RESTORED:
        return Scene::ApplicationPause(false);
    case SDL_WINDOWEVENT_HIDDEN:
    case SDL_WINDOWEVENT_FOCUS_LOST:
        break;
    default:
        return;
    }
    Pointer::Cancel(); // whether and where the button is let go, the window doesn't hear
}

void Take(const SDL_Event& event) {
    const double time = event.common.timestamp / 1000.0;
    const bool isOfCommand = std::exchange(ignoresText, false);
    switch (event.type) {
    case SDL_QUIT:
        Engine::Quit();
        break;
    case SDL_MOUSEMOTION:
        Pointer::Move(ToScreen(event.motion.x, event.motion.y), time);
        break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            Pointer::Press(ToScreen(event.button.x, event.button.y), time);
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT) break;
        Pointer::Move(ToScreen(event.button.x, event.button.y), time);
        Pointer::Release(time);
        break;
    case SDL_MOUSEWHEEL:
        Pointer::Wheel(event.wheel.preciseY);
        break;
    case SDL_KEYDOWN:
        Press(event.key.keysym);
        break;
    case SDL_KEYUP:
        if (const auto known = Find(keys, event.key.keysym.sym)) Keyboard::Hold(*known, false);
        break;
    case SDL_TEXTINPUT:
        if (!isOfCommand) Keyboard::Type(event.text.text);
        break;
    case SDL_TEXTEDITING:
        Keyboard::Compose(event.edit.text, event.edit.start);
        break;
    case SDL_TEXTEDITING_EXT: // a longer one
        Keyboard::Compose(event.editExt.text, event.editExt.start);
        SDL_free(event.editExt.text);
        break;
    case SDL_WINDOWEVENT:
        TakeWindow(event.window);
        break;
    default:
        break;
    }
}
} // namespace

void WindowInput::Poll() {
    if (Keyboard::TakeEndOfComposition()) {
        SDL_StopTextInput();
        SDL_StartTextInput();
    }
    FollowCaret();
    SDL_Event event;
    while (SDL_PollEvent(&event)) Take(event);
}

void WindowInput::Wait(double seconds) {
    SDL_Event event;
    if (const int milliseconds = static_cast<int>(seconds * 1000); milliseconds == 0)
        std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
    else if (SDL_WaitEventTimeout(&event, milliseconds))
        Take(event);
}
