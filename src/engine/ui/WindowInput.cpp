#include "engine/ui/WindowInput.h"

#include "engine/device/Screen.h"
#include "engine/draw/Window.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"

#include <SDL.h>

#include <optional>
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

std::optional<Key> KeyOf(SDL_Keycode code) {
    for (const auto& [known, key] : keys)
        if (known == code) return key;
    return {};
}

void Press(const SDL_Keysym& key) {
    const bool isCommand = key.mod & (KMOD_CTRL | KMOD_GUI);
    if (isCommand && key.sym == SDLK_a) {
        Keyboard::Press(Key::MarkAll);
    } else if (isCommand && key.sym == SDLK_v) {
        if (char* text = SDL_GetClipboardText()) {
            Keyboard::Type(text);
            SDL_free(text);
        }
    } else if (const auto known = KeyOf(key.sym)) {
        Keyboard::Press(*known);
        Keyboard::Hold(*known, true);
    }
}

void Take(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT:
        Engine::Quit();
        break;
    case SDL_MOUSEMOTION:
        Pointer::Move(ToScreen(event.motion.x, event.motion.y));
        break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT) Pointer::Press(ToScreen(event.button.x, event.button.y));
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) Pointer::Release();
        break;
    case SDL_MOUSEWHEEL:
        Pointer::Wheel(event.wheel.preciseY);
        break;
    case SDL_KEYDOWN:
        Press(event.key.keysym);
        break;
    case SDL_KEYUP:
        if (const auto known = KeyOf(event.key.keysym.sym)) Keyboard::Hold(*known, false);
        break;
    case SDL_TEXTINPUT:
        Keyboard::Type(event.text.text);
        break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Scene::ApplicationPause(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) Scene::ApplicationPause(false);
        break;
    default:
        break;
    }
}
} // namespace

void WindowInput::Poll() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Take(event);
}
