#include "engine/ui/WindowInput.h"

#include "engine/device/Screen.h"
#include "engine/draw/Window.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"

#include <SDL.h>

#include <optional>

namespace {
Vector2 ToScreen(int x, int y) {
    const float pixels = Window::PixelsPerPoint();
    return {static_cast<float>(x) * pixels,
            static_cast<float>(Screen::Height()) - static_cast<float>(y) * pixels};
}

std::optional<Key> KeyOf(SDL_Keycode code) {
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
        return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return Key::Enter;
    case SDLK_BACKSPACE:
        return Key::Backspace;
    case SDLK_DELETE:
        return Key::Delete;
    case SDLK_LEFT:
        return Key::Left;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_UP:
        return Key::Up;
    case SDLK_DOWN:
        return Key::Down;
    case SDLK_HOME:
        return Key::Home;
    case SDLK_END:
        return Key::End;
    case SDLK_TAB:
        return Key::Tab;
    case SDLK_F1:
        return Key::Console;
    case SDLK_KP_MULTIPLY:
        return Key::KeypadMultiply;
    default:
        return {};
    }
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
