/*
 * Checks the rules of the command line without starting the program: one test lists lines that
 * must be refused, each with its message, the other lines that must be taken. Both go through
 * Read(), which makes the arguments of main() from a single string. Some refused lines have a
 * counterpart among the accepted ones, and the two together mark where a rule ends.
 */
#include "app/CommandLine.h"

#include <gmock/gmock.h>
#include <sstream>

namespace {
// Splits at white space only and knows no quotes, so no argument can hold a blank. For "--level 3"
// the count is 3, with ./play first; the closing null isn't counted, as in main().
CommandLine Read(const std::string& line) {
    std::istringstream text("./play " + line);
    std::vector<std::string> words{std::istream_iterator<std::string>(text), {}};
    std::vector<char*> list;
    // These pointers lead into words, which must not grow or go away while the list is in use.
    for (std::string& word : words) list.push_back(word.data());
    list.push_back(nullptr);
    return CommandLine::Read(static_cast<int>(words.size()), list.data());
}
} // namespace

// In "--shot --size 720x1280" the second option isn't taken as the file for --shot, whereas the -1
// after --every is taken as its value and then refused as a time.
TEST(CommandLineTest, WhatWouldBeIgnoredIsRefused) {
    const std::pair<const char*, const char*> cases[] = {
        {"--shot --size 720x1280", "--shot needs a file to write"},
        {"--data --offline", "--data needs a folder"},
        {"--say", "--say needs one of the words that --help lists"},
        {"--at inf --shot a.png", "--at needs seconds, a day of them at most, not \"inf\""},
        {"--at nan --shot a.png", "--at needs seconds, a day of them at most, not \"nan\""},
        {"--every -1 --shot a.png", "--every needs seconds, a day of them at most, not \"-1\""},
        {"--locale xx", "--locale needs a language of the game, such as en, de or ja, not \"xx\""},
        {"--level=3", "A space stands between --level and its value, not \"=\""},
        {"--shot a.png --shot b.png", "--shot is given twice"},
        {"--taps 5", "--taps goes with --wander"},
        {"--size 720x1280", "--size goes with --shot"},
        {"--curves 200", "--curves goes with --level"},
        {"--shot a.png --serve 41000", "--serve doesn't go with --shot"},
        {"--check-levels --level 4", "--check-levels doesn't go with --level"},
        {"--wander 3 --level 4", "--wander doesn't go with --level"},
        {"--wander 3 --data d", "--wander doesn't go with --data"},
        {"--trial 5 Board/Tnt", "--trial doesn't go with a scene"},
        {"--level 3 --server https://cafe.example", "--level doesn't go with --server"},
        {"--editor --data d", "--editor doesn't go with --data"},
        {"--editor 7.json --level 3", "a scene doesn't go with --level"},
        {"--offline --say update", "--say doesn't go with --offline"},
        {"Kit/Dialog Kit/Window", "One scene at a time: \"Kit/Dialog\" or \"Kit/Window\""},
    };
    // ThrowsMessage with a plain string asks for equality, so a change of wording in a message
    // fails here too.
    for (const auto& [line, fault] : cases)
        EXPECT_THAT([&] { Read(line); }, testing::ThrowsMessage<CommandLine::Error>(fault)) << line;
}

TEST(CommandLineTest, WhatBelongsTogetherIsTaken) {
    // --say may be repeated, unlike --shot, and --taps needs no --wander once --help is there.
    // --editor goes with --level as long as it names no file.
    for (const char* line : {
             "--page --server https://cafe.example --data d --draw painter --verbose",
             "--say console --say advert --level 3 --locale de",
             "--serve 41000 --say update --data d",
             "--offline --data d --curves 200 --level 3",
             "--shot a.png --at 0.5 --every 0.1 --frames 12 --size 360x640 Board/Tnt",
             "--shot a.png --editor --level 3",
             "--wander 3 --taps 10 --compare 5 --locale ru",
             "--trial 50 --player casual --level 3",
             "--sheet a.png b.png c.png",
             "--help --taps 5",
         })
        EXPECT_NO_THROW(Read(line)) << line;
    // ownGame holds the name of the option, not its value, and stays empty for --locale.
    EXPECT_EQ(Read("--say advert --data d").ownGame, "--say");
    EXPECT_EQ(Read("--locale de").ownGame, "");
}
