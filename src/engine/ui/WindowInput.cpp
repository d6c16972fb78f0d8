#include "engine/ui/WindowInput.h"

#include "engine/device/Screen.h"
#include "engine/draw/Window.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/WindowKeys.h"

#include <SDL.h>

namespace {
Vector2 ToScreen(int x, int y) {
    const float pixels = Window::PixelsPerPoint();
    return {static_cast<float>(x) * pixels,
            static_cast<float>(Screen::Height()) - static_cast<float>(y) * pixels};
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
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Scene::ApplicationPause(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) Scene::ApplicationPause(false);
        break;
    default:
        WindowKeys::Take(event);
        break;
    }
}
} // namespace

void WindowInput::Poll() {
    if (Keyboard::TakeEndOfComposition()) {
        SDL_StopTextInput();
        SDL_StartTextInput();
        WindowKeys::ForgetComposition();
    }
    FollowCaret();
    SDL_Event event;
    while (SDL_PollEvent(&event)) Take(event);
    WindowKeys::Finish();
}
