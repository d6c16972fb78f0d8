#include "devtools/capture/ScreenShotMovie.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "foundation/Format.h"

#include <algorithm>

COMPONENT_FIELDS(ScreenShotMovie, FIELD(folder), FIELD(frameRate), FIELD(framesToCapture));

namespace {
/// Makes one picture with a transparent background. The screen must show the scene on black in its left half,
/// and on white in its right half. The more a pixel differs between the halves, the more transparent it is.
/// Colours on black are already multiplied by their opacity, as bitmaps store them.
Bitmap WithoutBackground(const Bitmap& screen) {
    Bitmap clear(screen.Width() / 2, screen.Height());
    const auto channel = [](std::uint32_t pixel, int shift) {
        return static_cast<int>(pixel >> shift & 255);
    };
    for (int y = 0; y < clear.Height(); ++y)
        for (int x = 0; x < clear.Width(); ++x) {
            const std::uint32_t left = screen.Row(y)[x], right = screen.Row(y)[clear.Width() + x];
            const int alpha = std::min(255 + channel(left, 16) - channel(right, 16), 255);
            std::uint32_t& pixel = clear.Row(y)[x] = static_cast<std::uint32_t>(alpha) << 24;
            for (const int shift : {16, 8, 0})
                pixel |= static_cast<std::uint32_t>(std::min(channel(left, shift), alpha)) << shift;
        }
    return clear;
}
} // namespace

void ScreenShotMovie::OnStart() {
    Clock::SetFrameRate(frameRate);
    realFolder = folder;
    for (int number = 1; Files::FolderExists(realFolder); ++number)
        realFolder = folder + std::to_string(number);
    Files::MakeFolder(realFolder);
    StartRoutine(Capture());
}

Routine ScreenShotMovie::Capture() {
    for (; frame < framesToCapture; ++frame) {
        co_await EndOfFrameWait();
        std::string number = std::to_string(Clock::Frame());
        number.insert(0, 4 - std::min<std::size_t>(number.size(), 4), '0');
        Files::WriteBytes(Format("{}/{} shot.png", realFolder, number),
                          WithoutBackground(Renderer::Pixels()).EncodePng());
        LogMessage(Format("Frame {}", frame));
    }
}
