#include "engine/ui/WindowInput.h"

#include "engine/device/Screen.h"
#include "engine/draw/Window.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/WindowKeys.h"

#include <SDL.h>

#include <chrono>
#include <thread>

namespace {
Vector2 ToScreen(int x, int y) {
    const float pixels = Window::PixelsPerPoint();
    return {static_cast<float>(x) * pixels,
            static_cast<float>(Screen::Height()) - static_cast<float>(y) * pixels};
}

/// Tells the system where the caret is, because an input method shows its suggestions there.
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

/// Makes up for a press that isn't reported. The window library may miss the button's release while the
/// window is in the background. It then believes that the button is still down, and reports only the end of
/// the next press.
class MissedMousePress {
public:
    /// Notes whether the button is down, because its release might not be reported.
    static void OnFocusLost() {
        _mayMissPress = SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
        _wasReleased = false;
    }
    /// Reports a missed press while the button is still down, by asking the desktop for the button's state.
    static void OnFrame() {
        if (!_mayMissPress) return;
        const bool isDown = SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
        _wasReleased |= !isDown;
        if (isDown && _wasReleased && SDL_GetMouseFocus()) SendPress(SDL_GetTicks() / 1000.0);
    }
    /// Called when the window library reports a release. If the press before it wasn't reported, reports that
    /// press first.
    static void OnMouseUp(double time) {
        if (_mayMissPress && _wasReleased) SendPress(time);
        _mayMissPress = false;
    }

private:
    static void SendPress(double time) {
        int x = 0, y = 0;
        SDL_GetMouseState(&x, &y);
        Pointer::Press(ToScreen(x, y), time);
        _mayMissPress = false;
    }

    static inline bool _mayMissPress = false, _wasReleased = false;
};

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
    Pointer::Cancel(); // the button's release might not be reported
    MissedMousePress::OnFocusLost();
}

void Take(const SDL_Event& event) {
    const double time = event.common.timestamp / 1000.0;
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
        MissedMousePress::OnMouseUp(time);
        Pointer::Move(ToScreen(event.button.x, event.button.y), time);
        Pointer::Release(time);
        break;
    case SDL_MOUSEWHEEL:
        Pointer::Wheel(event.wheel.preciseY);
        break;
    case SDL_WINDOWEVENT:
        TakeWindow(event.window);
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
    MissedMousePress::OnFrame();
    WindowKeys::Finish();
}

void WindowInput::Wait(double seconds) {
    SDL_Event event;
    if (const int milliseconds = static_cast<int>(seconds * 1000); milliseconds == 0)
        std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
    else if (SDL_WaitEventTimeout(&event, milliseconds))
        Take(event);
}
