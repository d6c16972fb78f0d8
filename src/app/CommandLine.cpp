/*
 * Turns the words of the command line into a CommandLine, or throws an Error whose text tells the
 * player what to change. Read walks the words once: FlagOf knows the options without a value,
 * ReadOption looks up the others in a table, and what remains is a scene or the pictures of a
 * sheet. The options are also noted as typed, and CheckTogether holds them against the tables of
 * what goes together. Help joins a fixed text with the names of the moments.
 */
#include "app/CommandLine.h"

#include "core/GameLocalization.h"
#include "engine/core/Kind.h"
#include "engine/ui/Moment.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace {
// Splits at the first "x", so "720x1280" gives 720 and 1280. `line` is changed only when both
// numbers have passed, so a refused size leaves it as it was.
bool ReadSize(std::string_view text, CommandLine& line) {
    const std::size_t by = text.find('x');
    std::int64_t width = 0, height = 0;
    if (by == text.npos || !ParseInteger(text.substr(0, by), width) ||
        !ParseInteger(text.substr(by + 1), height))
        return false;
    // The limits are checked in 64 bits, which makes the casts below lossless.
    if (width < 16 || height < 16 || width > 8192 || height > 8192) return false;
    line.width = static_cast<int>(width);
    line.height = static_cast<int>(height);
    return true;
}

// Any word but "card" stores Painter, even one that is refused; the false makes ReadOption throw,
// so that value is never used.
bool ReadDrawing(std::string_view text, Window::Drawing& drawing) {
    drawing = text == "card" ? Window::Drawing::Card : Window::Drawing::Painter;
    return text == "card" || text == "painter";
}

// Refuses an empty word. Read takes an empty `shot`, `sheet` or `scene` to mean that none was
// given, so an empty value must not get that far.
bool ReadWord(const std::string& text, std::string& word) {
    word = text;
    return !text.empty();
}

// The text must equal an entry of one of the two lists exactly, including upper and lower case.
bool ReadLocale(const std::string& text, std::string& locale) {
    const auto knows = [&](const std::vector<std::string>& list) {
        return std::ranges::count(list, text) > 0;
    };
    return ReadWord(text, locale) &&
           (knows(GameLocalization::AvailableLangs) || knows(GameLocalization::RU_LANG_AVAILABLE));
}

// Reads into 64 bits first: 3000000000 is then refused for being over `most`, not cut down to some
// other int. Zero is refused too, and `count` keeps its value on failure.
bool ReadCount(std::string_view text, int& count, int most) {
    std::int64_t read = 0;
    if (!ParseInteger(text, read) || read < 1 || read > most) return false;
    count = static_cast<int>(read);
    return true;
}

// Zero and a full day, 86400, are both accepted. A value that is not a number fails the
// comparisons and is refused as well.
bool ReadSeconds(std::string_view text, double& seconds) {
    constexpr double day = 24 * 60 * 60;
    return ParseReal(text, seconds) && seconds >= 0 && seconds <= day;
}

/// The member that an option without a value sets to true, such as `verbose` for --verbose. Null for any
/// other word.
bool* FlagOf(std::string_view word, CommandLine& line) {
    if (word == "--offline") return &line.server.offline;
    if (word == "--page") return &line.server.inPage;
    if (word == "--editor") return &line.editor;
    if (word == "--check-levels") return &line.checkLevels;
    if (word == "--verbose") return &line.verbose;
    if (word == "--help" || word == "-h") return &line.help;
    return nullptr;
}

struct Option {
    std::string_view word;
    // Completes the error text: --serve 0 gives "--serve needs a port, from 1 to 65535, not "0"".
    const char* needs;
    /// Stores the option's value in `line`. Returns false to reject the value.
    bool (*read)(const std::string& value, CommandLine& line);
};
// Each row must have a reader without captures, since it is stored as a plain function pointer.
// Limits stand twice in a row, in the text and in the call, and have to be changed together.
constexpr Option options[] = {
    {"--server", "an address that begins with https:// or http://",
     [](auto& value, auto& line) { return line.server.SetAddress(value); }},
    {"--say", "one of the words that --help lists",
     [](auto& value, auto& line) { return line.server.AddOrder(value); }},
    {"--data", "a folder", [](auto& value, auto& line) { return ReadWord(value, line.server.dataFolder); }},
    {"--serve", "a port, from 1 to 65535",
     [](auto& value, auto& line) { return ReadCount(value, line.server.servePort, 65535); }},
    {"--shot", "a file to write", [](auto& value, auto& line) { return ReadWord(value, line.shot); }},
    {"--sheet", "a file to write", [](auto& value, auto& line) { return ReadWord(value, line.sheet); }},
    {"--size", "a size such as 720x1280, from 16x16 to 8192x8192",
     [](auto& value, auto& line) { return ReadSize(value, line); }},
    {"--draw", "\"card\" or \"painter\"",
     [](auto& value, auto& line) { return ReadDrawing(value, line.drawing); }},
    {"--at", "seconds, a day of them at most",
     [](auto& value, auto& line) { return ReadSeconds(value, line.at); }},
    {"--frames", "a number from 1 to 1000000",
     [](auto& value, auto& line) { return ReadCount(value, line.frames, 1'000'000); }},
    {"--every", "seconds, a day of them at most",
     [](auto& value, auto& line) { return ReadSeconds(value, line.every); }},
    {"--level", "a level's number, from 1 to 99999",
     [](auto& value, auto& line) { return ReadCount(value, line.level, 99999); }},
    {"--trial", "a number of games, from 1 to 100000",
     [](auto& value, auto& line) { return ReadCount(value, line.trial, 100000); }},
    {"--player", "\"careless\", \"casual\", \"good\" or \"sharp\"",
     [](auto& value, auto& line) { return ReadWord(value, line.player); }},
    {"--curves", "a number of games, from 1 to 100000",
     [](auto& value, auto& line) { return ReadCount(value, line.curves, 100000); }},
    {"--wander", "a seed, from 1 to 1000000000",
     [](auto& value, auto& line) { return ReadCount(value, line.wander, 1'000'000'000); }},
    {"--taps", "a number from 1 to 1000000000",
     [](auto& value, auto& line) { return ReadCount(value, line.taps, 1'000'000'000); }},
    {"--compare", "a number of taps, from 1 to 1000000000",
     [](auto& value, auto& line) { return ReadCount(value, line.compare, 1'000'000'000); }},
    {"--locale", "a language of the game, such as en, de or ja",
     [](auto& value, auto& line) { return ReadLocale(value, line.locale); }},
};

/// Reads an option that takes a value. `value` is the next word of the command line; null if there is none.
void ReadOption(const std::string& word, const char* value, CommandLine& line) {
    const auto option = std::ranges::find(options, word, &Option::word);
    if (option == std::end(options)) {
        // For "--level=3" the lookup above fails, but the part before "=" is a known option, so
        // the error can explain the space. Without a "=" the name equals the word, and the option
        // is simply unknown.
        const std::string name = word.substr(0, word.find('='));
        if (name != word && std::ranges::count(options, name, &Option::word) > 0)
            throw CommandLine::Error("A space stands between " + name + " and its value, not \"=\"");
        throw CommandLine::Error("Unknown option " + word);
    }
    // A word that begins with "--" is taken for the next option: "--shot --size 100x100" reports
    // that --shot needs a file. A single dash passes, so "--level -5" gets as far as ReadCount,
    // which refuses it, and the error quotes the "-5".
    const bool isGiven = value && !std::string_view(value).starts_with("--");
    if (!isGiven || !option->read(value, line))
        throw CommandLine::Error(word + " needs " + option->needs +
                                 (isGiven ? ", not \"" + std::string(value) + "\"" : ""));
}

// --- Which options go together ---

constexpr std::string_view AScene = "a scene";
using Words = std::vector<std::string_view>;

/// Options that start a tool instead of the game. Besides --verbose and --locale, each accepts only the
/// options that are listed beside it.
const std::pair<std::string_view, Words> tools[] = {
    {"--serve", {"--say", "--data"}},
    {"--sheet", {}},
    {"--wander", {"--taps", "--compare"}},
    {"--check-levels", {}},
    {"--curves", {"--level", "--data", "--offline"}},
    {"--trial", {"--player", "--level", "--data", "--offline"}},
};
// The first of each pair is refused without the second, but not the other way round: --level may
// stand without --curves, while --curves can't do without --level.
const std::pair<std::string_view, std::string_view> needs[] = {
    {"--taps", "--wander"}, {"--compare", "--wander"}, {"--player", "--trial"}, {"--at", "--shot"},
    {"--every", "--shot"},  {"--size", "--shot"},      {"--curves", "--level"},
};
/// If no tool is started, each of these excludes the options that are listed beside it.
const std::pair<std::string_view, Words> clashes[] = {
    {"--level", {"--server", "--offline", "--page", "--data"}},
    {"--editor", {"--server", "--offline", "--page", "--data"}},
    {AScene, {"--server", "--offline", "--page", "--data", "--level"}},
    {"--say", {"--server", "--offline"}},
    {"--server", {"--offline"}},
    {"--shot", {"--draw"}},
};

// Throws at the first rule that is broken, so the order of the checks decides which error is
// shown. `given` holds the options as typed, and AScene in place of a scene's name.
void CheckTogether(const Words& given) {
    const auto isGiven = [&](std::string_view word) { return std::ranges::count(given, word) > 0; };
    const auto refuse = [](std::string_view word, const char* how, std::string_view other) {
        throw CommandLine::Error(std::string(word) + how + std::string(other));
    };
    // Only --say may be repeated, as each one adds an order of its own. Flags count too: a second
    // --verbose is refused.
    for (const std::string_view word : given)
        if (word != "--say" && std::ranges::count(given, word) > 1) refuse(word, " is given twice", "");
    // Comes before the tools, so "--serve 8000 --taps 5" says that --taps goes with --wander,
    // which helps more than a clash with --serve would.
    for (const auto& [word, other] : needs)
        if (isGiven(word) && !isGiven(other)) refuse(word, " goes with ", other);
    // The first tool of the table that is given decides. Since no tool is listed beside another,
    // two of them are refused: --serve with --trial ends in "--serve doesn't go with --trial". A
    // scene is refused in the same way.
    for (const auto& [tool, heeded] : tools) {
        if (!isGiven(tool)) continue;
        for (const std::string_view word : given)
            if (word != tool && word != "--verbose" && word != "--locale" &&
                std::ranges::count(heeded, word) == 0)
                refuse(tool, " doesn't go with ", word);
        // The clashes below hold only for the game. Without this return, --trial with --level and
        // --data would pass here and then be refused there.
        return;
    }
    for (const auto& [word, others] : clashes)
        for (const std::string_view other : others)
            if (isGiven(word) && isGiven(other)) refuse(word, " doesn't go with ", other);
}
} // namespace

// `words` has to be laid out as main receives it: the program's name first, which the loop skips,
// and a null pointer after the last word.
CommandLine CommandLine::Read(int count, char** words) {
    CommandLine line;
    Words given;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        // Stores the pointer from `words`, not `word`: the views in `given` are read after the
        // loop, when this string is gone.
        if (word.starts_with("-")) given.push_back(words[i]);
        // The order of these branches matters. An option with a value moves `i` past that value,
        // so it isn't read again as a scene. Other words are pictures only once --sheet has been
        // read; one that stands before it becomes the scene, which CheckTogether then refuses
        // beside --sheet.
        if (bool* const flag = FlagOf(word, line))
            *flag = true;
        else if (word.starts_with("-"))
            ReadOption(word, words[++i], line); // `words` ends with a null pointer
        else if (!line.sheet.empty())
            line.pictures.push_back(word);
        else if (line.scene.empty())
            line.scene = word;
        else
            throw Error("One scene at a time: \"" + line.scene + "\" or \"" + word + "\"");
    }
    // Help is given even for options that don't go together, but an unknown option or a bad value
    // has already thrown in the loop.
    if (line.help) return line;
    // Noted under a fixed name, so that the tables can treat a scene like an option.
    if (!line.scene.empty()) given.push_back(AScene);
    CheckTogether(given);
    // The last one in this order wins, wherever it stood on the command line: with --say and
    // --data, `ownGame` is "--say".
    for (const std::string_view word : {"--server", "--offline", "--page", "--data", "--say"})
        if (std::ranges::count(given, word) > 0) line.ownGame = word;
    // The limit holds only for a picture; without --shot, --frames may go up to 1,000,000.
    if (!line.shot.empty() && line.frames > 100) throw Error("One picture holds 100 frames at most");
    if (!line.sheet.empty() && line.pictures.empty()) throw Error("--sheet needs the pictures to lay on it");
    return line;
}

/// Puts the names into lines for the help. Names with the same word before the "/" share lines.
static std::string Lines(const std::vector<std::string>& names) {
    constexpr std::size_t longest = 118;
    std::string text, group;
    // Starts as if the line were full, so that the first name opens a new one.
    std::size_t length = longest;
    for (const std::string& name : names) {
        // Puts the new group in place and hands back that of the name before. A name without "/"
        // is a group by itself.
        const std::string former = std::exchange(group, name.substr(0, name.find('/')));
        // With 100 characters in the line, a name of 17 still fits, as 100 + 1 + 17 = 118, and one
        // of 18 goes to the next. A name is never split, even if it alone is longer than a line.
        if (group != former || length + 1 + name.size() > longest) {
            text += "\n ";
            length = 1;
        }
        text += " " + name;
        length += 1 + name.size();
    }
    return text;
}

// The text is written by hand and not made from the tables above, so a new option or a changed
// limit has to be entered here as well.
std::string CommandLine::Help() {
    std::string help = R"(./play                      opens the game
./play SCENE                opens a template or a moment
./play --shot FILE [SCENE]  draws it without a window
./play --sheet FILE FILES   lays pictures side by side on one
./play --editor [FILE]      paints a level: the file, or with --level the game's own of that number
./play --serve PORT         offers the stand-in server to other games on this machine
./play --wander SEED        taps about in a world that misbehaves, until something breaks or --taps 2000 are done
./play --frames 60          quits after so many frames
./play --trial 200          the bot plays each level so often, as dealt to a player at the first try and at the
                            third: how many it wins, and the moves left then
./play --check-levels       says what is wrong with the levels that tools/make_levels.py has packed
./play --curves 200 --level 3   the same for each win-rate curve of one level; tools/measure_levels.py uses it

  --size 720x1280           the size in pixels of what --shot draws
  --at 1                    seconds that pass before the picture is taken
  --frames 12               so many pictures, one after another, put together into one
  --every 0.1               seconds from one to the next; without it every frame of the game
  --level 3                 as a player who has reached this level, in a folder that is thrown away
                            and with the stand-in server
  --compare 5               with --wander: compares the game with itself, such as before and after a restart, once
                            in 5 taps, not in 250; the walk takes several times as long
  --player casual           with --trial: how the bot plays; also "careless", "good", "sharp"
  --draw card               through OpenGL, even where no card is behind it; "painter": with the processor
  --locale en               language of the texts
  --server URL              talks to this server, not to the stand-in inside the game
  --say WORD                the stand-in says what it never says by itself, also with --level or --serve:
                            "console" (F1 opens it), "advert" (one after each level), "catalogue" (some
                            scenes are downloaded), "consent" (asked of a new install: add --level 1); in the
                            menu, with --level 3, "update" (this version is too old) and "event-update" (too
                            old for an event)
  --offline                 talks to nobody
  --page                    starts as it does inside a web page; with --server or --offline the page's player
                            is GAME_LOCAL_UID, with the key GAME_LOCAL_AUTH_KEY
  --data FOLDER             keeps everything in this folder
  --verbose                 prints the whole log, not only errors and warnings

SCENE is the name of a template, such as Kit/Dialog,)";
    // Asked for at each call, so the list of moments needs no upkeep in the text.
    const auto names = Moment::Names();
    if (!names.empty()) help += " or one of these moments:";
    return help + Lines(names) + "\n";
}
