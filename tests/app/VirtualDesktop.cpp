#include "app/VirtualDesktop.h"

#include "engine/data/Files.h"
#include "engine/data/Folders.h"

#include <SDL_video.h>
#define Screen XScreen // the game has classes of these names
#define Window XWindow
#include <X11/extensions/XTest.h>
#undef Screen
#undef Window
#include <arpa/inet.h>
#include <dlfcn.h>
#include <fcntl.h>
#include <link.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <filesystem>

namespace {
/// The server takes a free number and tells it when it is ready; nothing is told when it fails.
std::string ReadNumber(int pipe) {
    std::string number;
    for (char digit = 0; read(pipe, &digit, 1) == 1 && digit != '\n';) number += digit;
    return number;
}
} // namespace

VirtualDesktop::VirtualDesktop(int width, int height)
    : _folder(Folders::Cache()) {
    std::filesystem::create_directories(_folder);
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("There is no pipe to be had");
    const std::string writeEnd = std::to_string(ends[1]);
    const std::string screen = std::to_string(width) + "x" + std::to_string(height) + "x24";
    _server = fork();
    if (_server == 0) {
        prctl(PR_SET_PDEATHSIG, SIGTERM);                 // a test that crashes leaves nothing running
        dup2(open("/dev/null", O_WRONLY), STDERR_FILENO); // it complains of each number that is taken
        execlp("Xvfb", "Xvfb", "-displayfd", writeEnd.c_str(), "-screen", "0", screen.c_str(), "-fbdir",
               _folder.c_str(), "-nolisten", "tcp", "-nocursor", "-noreset", nullptr);
        _exit(1);
    }
    close(ends[1]);
    const std::string number = ReadNumber(ends[0]);
    close(ends[0]);
    if (number.empty()) throw std::runtime_error("Xvfb does not start");
    SetVariable("DISPLAY", ":" + number);
    SetVariable("SDL_VIDEODRIVER", "x11");
    SetVariable("MESA_SHADER_CACHE_DISABLE", "true"); // it would lie in the home folder
}

VirtualDesktop::~VirtualDesktop() {
    for (const auto& [name, value] : _formerVariables)
        value ? setenv(name, value->c_str(), 1) : unsetenv(name);
    End();
}

void VirtualDesktop::End() {
    if (_server == 0) return;
    kill(_server, SIGTERM);
    waitpid(std::exchange(_server, 0), nullptr, 0);
}

void VirtualDesktop::SetVariable(const char* name, const std::string& value) {
    const char* former = std::getenv(name);
    _formerVariables.emplace_back(name, former ? std::optional<std::string>(former) : std::nullopt);
    setenv(name, value.c_str(), 1);
}

void VirtualDesktop::KeepDriverLoaded() {
    for (const link_map* library = _r_debug.r_map; library; library = library->l_next)
        if (std::string_view(library->l_name).ends_with("_dri.so"))
            dlopen(library->l_name, RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
}

void VirtualDesktop::TouchWith(const std::function<void(_XDisplay*)>& finger) {
    const std::unique_ptr<_XDisplay, int (*)(_XDisplay*)> display(XOpenDisplay(nullptr), &XCloseDisplay);
    finger(display.get());
    XSync(display.get(), false);
}

void VirtualDesktop::LeaveFree(const PixelRect& part) {
    TouchWith([&](_XDisplay* display) {
        const long area[] = {part.left, part.top, part.Width(), part.Height()};
        XChangeProperty(display, DefaultRootWindow(display), XInternAtom(display, "_NET_WORKAREA", false),
                        XInternAtom(display, "CARDINAL", false), 32, PropModeReplace,
                        reinterpret_cast<const unsigned char*>(area), 4);
    });
}

void VirtualDesktop::MovePointer(Vector2Int place) {
    TouchWith([=](_XDisplay* display) { XTestFakeMotionEvent(display, 0, place.x, place.y, CurrentTime); });
}

void VirtualDesktop::HoldButton(bool isDown) {
    TouchWith([=](_XDisplay* display) { XTestFakeButtonEvent(display, Button1, isDown, CurrentTime); });
}

Bitmap VirtualDesktop::Look(const PixelRect& part) const {
    // A question to the server: when it is answered, all that was sent before is drawn.
    SDL_Rect ignored;
    SDL_GetDisplayUsableBounds(0, &ignored);

    // The screen is a file of the XWD format: a head of numbers, a table of colours, the rows.
    const std::string file = Files::TryReadBytes(_folder + "/Xvfb_screen0").value();
    std::uint32_t head[25];
    std::memcpy(head, file.data(), sizeof head);
    const std::size_t headBytes = ntohl(head[0]), rowBytes = ntohl(head[12]), colors = ntohl(head[19]);
    const char* rows = file.data() + headBytes + colors * 12;
    Bitmap seen(part.Width(), part.Height());
    for (int y = 0; y < seen.Height(); ++y) {
        std::memcpy(seen.Row(y), rows + (part.top + y) * rowBytes + part.left * 4, seen.Width() * 4);
        for (int x = 0; x < seen.Width(); ++x) seen.Row(y)[x] |= 0xff000000;
    }
    return seen;
}
