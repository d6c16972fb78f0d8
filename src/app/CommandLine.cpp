#include "app/CommandLine.h"

#include "engine/core/Kind.h"
#include "engine/ui/Moment.h"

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
} // namespace

std::optional<CommandLine> CommandLine::Read(int count, char** words, std::string& error) {
    CommandLine line;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--help" || word == "-h") {
            line.help = true;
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
        if (word != "--shot" && word != "--size" && word != "--locale" && word != "--at") {
            error = "Unknown option " + word;
            return {};
        }
        if (++i == count) {
            error = word + " needs a value";
            return {};
        }
        const std::string value = words[i];
        if (word == "--shot") line.shot = value;
        if (word == "--locale") line.locale = value;
        if ((word == "--size" && !ReadSize(value, line)) ||
            (word == "--at" && (!ParseReal(value, line.at) || !(line.at >= 0)))) {
            error = "\"" + value + "\" is no value for " + word;
            return {};
        }
    }
    return line;
}

std::string CommandLine::Help() {
    std::string help = R"(./play                      opens the game
./play SCENE                opens a template or a moment
./play --shot FILE [SCENE]  draws it without a window

  --size 720x1280           the picture's size in pixels
  --at 1                    seconds that pass before the picture is taken
  --locale en               language of the texts

SCENE is the name of a template (Windows/TeamWindow)";
    const auto names = Moment::Names();
    if (!names.empty()) help += " or one of these moments:\n ";
    for (const std::string& name : names) help += " " + name;
    return help + (names.empty() ? ").\n" : ").\n");
}
