#include "app/CommandLine.h"

#include "engine/core/Kind.h"
#include "engine/ui/Moment.h"

#include <algorithm>
#include <string_view>

namespace {
bool ReadSize(std::string_view text, CommandLine& line) {
    const std::size_t by = text.find('x');
    std::int64_t width = 0, height = 0;
    if (by == text.npos || !ParseInteger(text.substr(0, by), width) ||
        !ParseInteger(text.substr(by + 1), height))
        return false;
    if (width < 16 || height < 16 || width > 8192 || height > 8192) return false;
    line.width = static_cast<int>(width);
    line.height = static_cast<int>(height);
    return true;
}

bool ReadDrawing(std::string_view text, Window::Drawing& drawing) {
    drawing = text == "card" ? Window::Drawing::Card : Window::Drawing::Painter;
    return text == "card" || text == "painter";
}

template <int most>
bool ReadCount(std::string_view text, int& count) {
    std::int64_t read = 0;
    if (!ParseInteger(text, read) || read < 1 || read > most) return false;
    count = static_cast<int>(read);
    return true;
}
bool ReadSeconds(std::string_view text, double& seconds) {
    return ParseReal(text, seconds) && seconds >= 0;
}

/// What a word without a value switches on; null for all other words.
bool* FlagOf(std::string_view word, CommandLine& line) {
    if (word == "--offline") return &line.server.offline;
    if (word == "--page") return &line.server.inPage;
    if (word == "--editor") return &line.editor;
    if (word == "--verbose") return &line.verbose;
    if (word == "--help" || word == "-h") return &line.help;
    return nullptr;
}

struct Option {
    std::string_view word;
    /// False when the value makes no sense.
    bool (*read)(const std::string& value, CommandLine& line);
};
constexpr Option options[] = {
    {"--server", [](const std::string& value, CommandLine& line) { return line.server.SetAddress(value); }},
    {"--say", [](const std::string& value, CommandLine& line) { return line.server.AddOrder(value); }},
    {"--data",
     [](const std::string& value, CommandLine& line) { return !(line.server.dataFolder = value).empty(); }},
    {"--serve", [](const std::string& value,
                   CommandLine& line) { return ReadCount<65535>(value, line.server.servePort); }},
    {"--shot", [](const std::string& value, CommandLine& line) { return !(line.shot = value).empty(); }},
    {"--sheet", [](const std::string& value, CommandLine& line) { return !(line.sheet = value).empty(); }},
    {"--size", [](const std::string& value, CommandLine& line) { return ReadSize(value, line); }},
    {"--draw", [](const std::string& value, CommandLine& line) { return ReadDrawing(value, line.drawing); }},
    {"--at", [](const std::string& value, CommandLine& line) { return ReadSeconds(value, line.at); }},
    {"--frames",
     [](const std::string& value, CommandLine& line) { return ReadCount<1'000'000>(value, line.frames); }},
    {"--every", [](const std::string& value, CommandLine& line) { return ReadSeconds(value, line.every); }},
    {"--level",
     [](const std::string& value, CommandLine& line) { return ReadCount<99999>(value, line.level); }},
    {"--trial",
     [](const std::string& value, CommandLine& line) { return ReadCount<100000>(value, line.trial); }},
    {"--curves",
     [](const std::string& value, CommandLine& line) { return ReadCount<100000>(value, line.curves); }},
    {"--wander", [](const std::string& value,
                    CommandLine& line) { return ReadCount<1'000'000'000>(value, line.wander); }},
    {"--taps",
     [](const std::string& value, CommandLine& line) { return ReadCount<1'000'000'000>(value, line.taps); }},
    {"--locale", [](const std::string& value, CommandLine& line) { return !(line.locale = value).empty(); }},
};
} // namespace

std::optional<CommandLine> CommandLine::Read(int count, char** words, std::string& error) {
    CommandLine line;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (bool* const flag = FlagOf(word, line)) {
            *flag = true;
            continue;
        }
        if (!word.starts_with("-") && !line.sheet.empty()) {
            line.pictures.push_back(word);
            continue;
        }
        if (!word.starts_with("-")) {
            if (!line.scene.empty()) {
                error = "One scene at a time: \"" + line.scene + "\" or \"" + word + "\"";
                return {};
            }
            line.scene = word;
            continue;
        }
        const auto option = std::find_if(std::begin(options), std::end(options),
                                         [&](const Option& known) { return known.word == word; });
        if (option == std::end(options)) {
            error = "Unknown option " + word;
            return {};
        }
        if (++i == count) {
            error = word + " needs a value";
            return {};
        }
        if (!option->read(words[i], line)) {
            error = "\"" + std::string(words[i]) + "\" is no value for " + word;
            return {};
        }
    }
    if (!line.shot.empty() && line.frames > 100) {
        error = "One picture holds 100 frames at most";
        return {};
    }
    return line;
}

std::string CommandLine::Help() {
    std::string help = R"(./play                      opens the game
./play SCENE                opens a template or a moment
./play --shot FILE [SCENE]  draws it without a window
./play --sheet FILE FILES   lays pictures side by side on one
./play --editor [FILE]      paints a level: the file, or with --level the game's own of that number
./play --serve PORT         offers the stand-in server to other games on this machine
./play --wander SEED        taps about in a world that misbehaves, until something breaks or --taps 2000 are done
./play --frames 60          quits after so many frames
./play --trial 200          the bot plays each level so often: how many it wins, and the moves left then
./play --curves 200         the same for each win-rate curve of one level; tools/measure_levels.py uses it

  --size 720x1280           the picture's size in pixels
  --at 1                    seconds that pass before the picture is taken
  --frames 12               so many pictures, one after another, put together into one
  --every 0.1               seconds from one to the next; without it every frame of the game
  --level 3                 as a player who has reached this level, in a folder that is thrown away
                            and with the stand-in server, whatever the other options say
  --draw card               through OpenGL, even where no card is behind it; "painter": with the processor
  --locale en               language of the texts
  --server URL              talks to this server, not to the stand-in inside the game
  --say WORD                the stand-in says what it never says by itself, also with --level or --serve:
                            "console" (F1 opens it), "update" (this version is too old), "event-update"
                            (too old for an event), "consent" (asked of a new install: add --level 1)
  --offline                 talks to nobody
  --page                    starts as it does inside a web page; with --server the page's player is
                            GAME_LOCAL_UID, with the key GAME_LOCAL_AUTH_KEY
  --data FOLDER             keeps everything in this folder
  --verbose                 prints the whole log, not only errors and warnings

SCENE is the name of a template, such as Kit/Dialog,)";
    const auto names = Moment::Names();
    if (!names.empty()) help += " or one of these moments:\n ";
    for (const std::string& name : names) help += " " + name;
    return help + "\n";
}
