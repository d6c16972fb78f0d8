#include "app/BotShow.h"
#include "app/CommandLine.h"
#include "app/EndAtOnce.h"
#include "app/GameLoop.h"
#include "app/LevelTrial.h"
#include "app/PictureSheet.h"
#include "app/PictureStrip.h"
#include "app/Stage.h"
#include "core/GameLocalization.h"
#include "devtools/OutsideDialog.h"
#include "devtools/hand/Proofreader.h"
#include "devtools/moments/PlayerMoment.h"
#include "devtools/wander/Wanderer.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/device/Screen.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/BitmapSizes.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Window.h"
#include "engine/sound/SoundDevice.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"

#include <algorithm>
#include <cerrno>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>
#include <unistd.h>

namespace {
/// Writes the picture that --shot asks for, without opening a window. Then prints the mistakes that
/// `Proofreader` finds in the visible texts.
void Shoot(const std::string& file, const CommandLine& line) {
    if (const int most = PictureStrip::MostFrames(Screen::Width(), Screen::Height()); line.frames > most)
        throw std::runtime_error("One picture holds " + std::to_string(most) +
                                 " frames of this size at most");
    Engine::RunSeconds(line.at);
    Renderer::SetOn(line.frames > 1); // effects with a trail need all frames to be drawn
    Engine::Frame();
    BitmapSizes::SetExactAtOnce(true);
    PictureStrip strip;
    for (int i = 0; i < std::max(1, line.frames); ++i) {
        if (i > 0)
            Engine::RunFrames(std::max(1, static_cast<int>(std::lround(line.every * Clock::FrameRate()))));
        strip.Add();
    }
    Files::WriteBytes(std::filesystem::absolute(file).string(), strip.Whole()->EncodePng());
    for (const std::string& fault : Proofreader::Faults()) std::cerr << fault << "\n";
}

int MegabytesInUse() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == "VmRSS:" && status >> word) return std::stoi(word) / 1024;
    return 0;
}

/// Makes a callback that ends the program after a number of drawn frames.
std::function<void()> QuitAfter(int frames) {
    return [frames, drawn = 0]() mutable {
        if (++drawn == 1) std::cout << "The first frame is drawn." << std::endl;
        if (drawn < frames) return;
        std::cout << drawn << " frames are drawn, with " << MegabytesInUse() << " MB of memory.\n";
        Engine::Quit();
    };
}

/// Throws a FileError if `file` can't be written. Called before the long work whose result the file gets.
void CheckTakesFile(const std::string& file) {
    const std::string folder = std::filesystem::absolute(file).parent_path().string();
    std::error_code error;
    if (access(folder.c_str(), W_OK) != 0)
        throw FileError("Can't write into " + folder + ": " + std::strerror(errno));
    if (std::filesystem::is_directory(file, error)) throw FileError(file + " is a folder");
}

void Wander(const CommandLine& line) {
    Wanderer wanderer(static_cast<std::uint64_t>(line.wander));
    wanderer.Run(line.taps, line.compare);
    std::cout << wanderer.Report();
}

/// Runs the tool that the options ask for. Tools need no display. False if the options ask for none.
bool RunTool(const CommandLine& line) {
    if (line.wander || line.trial) EndAtOnce::OnSignals();
    if (line.server.servePort)
        line.server.Serve();
    else if (!line.sheet.empty())
        PictureSheet::Write(line.sheet, line.pictures);
    else if (line.checkLevels)
        LevelTrial::CheckAll();
    else if (line.curves)
        LevelTrial::PrintCurves(line.level, line.curves);
    else if (line.wander)
        Wander(line);
    else if (line.trial)
        LevelTrial::Run(line.level, line.trial, line.player);
    else
        return false;
    return true;
}

int Run(const CommandLine& line) {
    PrintLogMessages(line.verbose);
    line.server.UseDataFolder();
    if (!line.locale.empty()) GameLocalization::DEBUG_LOCALE_KEY = line.locale;
    if (RunTool(line)) return 0;
    if (!line.shot.empty()) CheckTakesFile(line.shot);
    const bool window = line.shot.empty() && Window::Open("Spoonful", line.drawing);
    if (window) {
        Window::SetIcon(Picture::Load("app_icon"));
    } else {
        const bool isStrip = line.shot.empty() ? line.frames == 0 : line.frames > 1;
        const Vector2Int size = isStrip ? Vector2Int{360, 640} : Vector2Int{720, 1280};
        Screen::SetSize(line.width ? line.width : size.x, line.height ? line.height : size.y);
    }
    EndAtOnce::OnSignals();
    if (!window && line.shot.empty() && line.frames == 0 && line.scene.empty() && !line.editor) {
        const std::string pictures = std::filesystem::absolute("spoonful.png").string();
        if (!line.ownGame.empty())
            throw std::runtime_error("There is no display, so " + line.ownGame +
                                     " has no use: the bot would play on a device that is thrown away");
        CheckTakesFile(pictures);
        BotShow::Run(std::max(line.level, 1), pictures);
        return 0;
    }
    // With a simulated clock, a picture of a scene looks the same however busy the computer is.
    if (!line.shot.empty() && !line.scene.empty()) Clock::Simulate(Clock::Utc());
    Stage::Open(line);
    line.server.GiveOrders();
    if (!line.shot.empty()) {
        Shoot(line.shot, line);
    } else if (window || line.frames > 0) {
        if (window) SoundDevice::Open();
        OutsideDialog::SwitchOn();
        GameLoop::Run(line.frames > 0 ? QuitAfter(line.frames) : nullptr);
        // Ends the program if the sound server hangs, so that the folder of saved games doesn't stay locked.
        alarm(5);
        SoundDevice::Close();
        alarm(0);
    } else {
        std::cerr << "There is no display. Draw it with --shot FILE\n";
        return 1;
    }
    return 0;
}

/// False if a part of the output was lost, as on a full disk.
bool IsAllPrinted() {
    return std::cout.flush() && std::fflush(stdout) == 0 && !std::ferror(stdout);
}
} // namespace

int main(int count, char** words) {
    Files::KeepStandardOnesTaken();
    int result = 1;
    try {
        const CommandLine line = CommandLine::Read(count, words);
        if (line.help) {
            std::cout << CommandLine::Help();
            result = 0;
        } else {
            result = Run(line);
        }
        if (!IsAllPrinted()) {
            std::cerr << "Not everything could be printed\n";
            result = 1;
        }
    } catch (const CommandLine::Error& misuse) {
        std::cerr << misuse.what() << "\n./play --help lists all options, scenes and moments\n";
        return 2;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
    }
    Window::Close(); // before the graphics driver is unloaded at the program's end
    PlayerMoment::End();
    Engine::Reset();
    return result;
}
