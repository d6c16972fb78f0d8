#include "engine/draw/Window.h"

#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/WorkerThreads.h"
#include "engine/draw/card/GraphicsCard.h"

#include <SDL.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <dlfcn.h>
#include <unistd.h>
#include <utility>

namespace {
SDL_Window* window = nullptr;
std::unique_ptr<GraphicsCard> card;
/// True if the desktop needs the whole frame, for example after the window was uncovered.
bool needsAll = true;

int NoteDamage(void*, SDL_Event* event) {
    if (event->type == SDL_WINDOWEVENT && (event->window.event == SDL_WINDOWEVENT_EXPOSED ||
                                           event->window.event == SDL_WINDOWEVENT_SIZE_CHANGED))
        needsAll = true;
    return 0;
}

/// Ends the program when the X server is gone. Xlib would call exit(), which destroys static objects while
/// the interrupted frame still uses them.
int OnDisplayGone(void*) {
    std::fputs("The display has gone away\n", stderr);
    std::raise(SIGHUP);
    _exit(1);
}

void EndWithDisplay() {
    using SetHandler = void* (*)(decltype(&OnDisplayGone));
    if (const auto set = reinterpret_cast<SetHandler>(dlsym(RTLD_DEFAULT, "XSetIOErrorHandler")))
        set(&OnDisplayGone);
}

bool StartVideo() {
    // Without a desktop, SDL would try other video drivers, and print their errors.
    const auto isNamed = [](const char* kind) {
        const char* const name = std::getenv(kind);
        return name && *name;
    };
    if (!isNamed("DISPLAY") && !isNamed("WAYLAND_DISPLAY")) return false;
    if (!isNamed("WAYLAND_DISPLAY")) SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "dummy" || driver == "offscreen" || driver == "evdev") {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return false;
    }
    // Under X11, SDL can show the Painter's pixels without loading a graphics driver. Other desktops need
    // one.
    if (driver == "x11") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    EndWithDisplay();
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // else Japanese typing is cut after ten letters
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // else the click that activates the window is lost
    return true;
}

/// Creates a hidden window in the middle of the desktop: 720 x 1280, or smaller if there is less room.
SDL_Window* NewHiddenWindow(const std::string& title, std::uint32_t flags) {
    constexpr int titleBar = 40; // room for the title bar that desktops add above the picture
    SDL_Rect room{0, 0, 720, 1280};
    SDL_GetDisplayUsableBounds(0, &room);
    const int height = std::clamp(std::min(room.h, room.w * 16 / 9) - titleBar, 480, 1280);
    const int width = height * 9 / 16;
    return SDL_CreateWindow(title.c_str(), room.x + std::max(0, (room.w - width) / 2),
                            room.y + std::max(0, (room.h - titleBar - height) / 2), width, height,
                            flags | SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

void UseCard(std::unique_ptr<GraphicsCard> next) {
    card = std::move(next);
    Renderer::SetPaintsEveryFrame(!card);
    needsAll = true;
}

void GiveUpCard(const std::exception& failure) {
    LogWarning(std::string("Drawing without the graphics card: ") + failure.what());
    UseCard(nullptr);
}

/// Opens the window with the graphics card. If there is no suitable card, destroys the window again.
void OpenWithCard(const std::string& title, bool takesImitation) {
    try {
        window = NewHiddenWindow(title, GraphicsCard::PrepareWindow());
        if (!window) throw std::runtime_error(SDL_GetError());
        auto found = std::make_unique<GraphicsCard>(window);
        if (takesImitation || !found->IsImitated()) return UseCard(std::move(found));
    } catch (const std::exception& failure) {
        GiveUpCard(failure);
    }
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
}

void Copy(const Bitmap& picture, const SDL_Rect& part, SDL_Surface& surface) {
    char* to =
        static_cast<char*>(surface.pixels) + part.y * surface.pitch + part.x * surface.format->BytesPerPixel;
    SDL_ConvertPixels(part.w, part.h, SDL_PIXELFORMAT_XRGB8888, picture.Row(part.y) + part.x,
                      picture.Stride() * 4, surface.format->format, to, surface.pitch);
}

/// Sends the painted frame to the desktop, usually only its changed parts.
void ShowPainted() {
    SDL_Surface* surface = SDL_GetWindowSurface(window);
    if (!surface) return;
    const Bitmap& picture = Renderer::LastFrame();
    std::vector<PixelRect> changed = Renderer::TakeChanged();
    if (std::exchange(needsAll, false)) changed = {{0, 0, picture.Width(), picture.Height()}};
    std::vector<SDL_Rect> parts;
    for (const PixelRect& one : changed)
        if (const PixelRect seen = one & PixelRect{0, 0, surface->w, surface->h}; !seen.Empty())
            parts.push_back({seen.left, seen.top, seen.Width(), seen.Height()});
    if (parts.empty()) return;
    WorkerThreads::ParallelFor(parts.size(), [&](std::size_t i) { Copy(picture, parts[i], *surface); });
    SDL_UpdateWindowSurfaceRects(window, parts.data(), static_cast<int>(parts.size()));
}
} // namespace

bool Window::Open(const std::string& title, Drawing drawing) {
    if (window) return true;
    if (!StartVideo()) return false;
    if (drawing == Drawing::Card || (drawing == Drawing::Best && GraphicsCard::MayBeThere()))
        OpenWithCard(title, drawing == Drawing::Card);
    if (!window) window = NewHiddenWindow(title, 0);
    if (!window || (!card && !SDL_GetWindowSurface(window))) {
        LogWarning(std::string("No window: ") + SDL_GetError());
        Close();
        return false;
    }
    SDL_AddEventWatch(&NoteDamage, nullptr);
    SDL_SetWindowMinimumSize(window, 270, 480);
    SDL_ShowWindow(window);
    SDL_DisableScreenSaver();
    Update();
    return true;
}

void Window::SetIcon(const Picture& icon) {
    if (!window || !icon) return;
    constexpr int side = 128; // the icon's width and height in pixels
    std::vector<std::uint8_t> bytes = icon.Pixels()->Resized(side, side)->ToRgba();
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), side, side, 32, side * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

void Window::Close() {
    UseCard(nullptr);
    SDL_DelEventWatch(&NoteDamage, nullptr);
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::DrawsWithCard() {
    return card != nullptr;
}

bool Window::IsMinimized() {
    return window && SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED;
}

void Window::Update() {
    if (!window) return;
    if (card) {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        Screen::SetSize(width, height);
    } else if (const SDL_Surface* surface = SDL_GetWindowSurface(window)) {
        Screen::SetSize(surface->w, surface->h);
    }
    float density = 0;
    SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(window)), &density, nullptr, nullptr);
    Screen::SetDensity(density);
}

void Window::Present() {
    try {
        if (card) return card->Show(Renderer::LastList());
    } catch (const std::exception& failure) {
        GiveUpCard(failure);
    }
    if (window) ShowPainted();
}

float Window::PixelsPerPoint() {
    int points = 0;
    if (window) SDL_GetWindowSize(window, &points, nullptr);
    return points > 0 ? static_cast<float>(Screen::Width()) / static_cast<float>(points) : 1;
}
