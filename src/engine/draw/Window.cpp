#include "engine/draw/Window.h"

#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>

namespace {
SDL_Window* window = nullptr;
SDL_Renderer* renderer = nullptr;
SDL_Texture* texture = nullptr;
int textureWidth = 0, textureHeight = 0;

void Upload(const Bitmap& screen, const PixelRect& part) {
    const SDL_Rect rect{part.left, part.top, part.right - part.left, part.bottom - part.top};
    SDL_UpdateTexture(texture, &rect, screen.Row(part.top) + part.left, screen.Stride() * 4);
}
/// The game draws every pixel itself: a graphics driver would only take some 90 MB and a good part of the
/// start. Desktops that show nothing without one get it.
SDL_Renderer* MakeRenderer() {
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    if (SDL_Renderer* plain = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE)) return plain;
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, nullptr);
    return SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
}
} // namespace

bool Window::Open(const std::string& title) {
    if (window) return true;
    // Without a desktop the library would try every other way to draw, with complaints of its own.
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) return false;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "dummy" || driver == "offscreen" || driver == "evdev") {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return false;
    }
    // As large as the reference size, or as a smaller desktop allows.
    SDL_Rect room{0, 0, 720, 1280};
    SDL_GetDisplayUsableBounds(0, &room);
    const int height = std::min(1280, std::max(480, room.h - 40));
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, height * 9 / 16,
                              height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window) renderer = MakeRenderer();
    if (!renderer) {
        LogWarning(std::string("No window: ") + SDL_GetError());
        Close();
        return false;
    }
    SDL_SetWindowMinimumSize(window, 270, 480);
    SDL_DisableScreenSaver();
    Update();
    return true;
}

void Window::Close() {
    if (texture) SDL_DestroyTexture(texture);
    if (renderer) SDL_DestroyRenderer(renderer);
    if (window) SDL_DestroyWindow(window);
    texture = nullptr;
    renderer = nullptr;
    window = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::IsOpen() {
    return window;
}

void Window::Update() {
    int width = 0, height = 0;
    if (!renderer || SDL_GetRendererOutputSize(renderer, &width, &height) != 0) return;
    Screen::SetSize(width, height);
    float density = 0;
    SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(window)), &density, nullptr, nullptr);
    Screen::SetDensity(density);
}

void Window::Present() {
    if (!renderer) return;
    const Bitmap& screen = Renderer::LastFrame();
    if (!texture || textureWidth != screen.Width() || textureHeight != screen.Height()) {
        if (texture) SDL_DestroyTexture(texture);
        textureWidth = screen.Width();
        textureHeight = screen.Height();
        texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING,
                                    textureWidth, textureHeight);
        if (!texture) return;
        Renderer::TakeChanged();
        Upload(screen, {0, 0, textureWidth, textureHeight});
    }
    for (const PixelRect& part : Renderer::TakeChanged()) Upload(screen, part);
    SDL_RenderCopy(renderer, texture, nullptr, nullptr);
    SDL_RenderPresent(renderer);
}

float Window::PixelsPerPoint() {
    int points = 0;
    if (window) SDL_GetWindowSize(window, &points, nullptr);
    return points > 0 ? static_cast<float>(Screen::Width()) / static_cast<float>(points) : 1;
}
