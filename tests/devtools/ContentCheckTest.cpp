/*
 * Spoils the content tables in one way at a time and checks that the Python checker complains
 * about each mistake. The test writes a script into a temporary folder, runs it with python3 and
 * reads back its output, which has one line for each mistake in the order of the table.
 */
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/TemporaryFolder.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <sstream>

/// Each mistake is made in the tables that tools/check_content.py has read.
TEST(ContentCheck, NamesWhatAnUpdateWouldTakeFromPlayers) {
    // The first text is Python code that can use content and last; the second has to occur in the
    // line printed for it.
    const std::pair<const char*, const char*> mistakes[] = {
        {"content.quests['608']['stars'] += 1", "nobody builds all places"},
        {"content.quests['608']['stars'] -= 1", "nobody gets to the last level"},
        {"content.quests['105']['stars'] = 1; content.quests['608']['stars'] += 1",
         "task 105 of place 1 costs 2"},
        {"content.locations['2']['quests'].remove(205)", "task 205 of place 2 costs 2"},
        {"content.locations['2']['quests'].append(999)", "place 2 is built with 8 tasks"},
        {"last['quests'].append(999)", "not listed yet, first: task 999"},
        {"last['unlock_card_colls'] = [2]", "says which place comes next"},
        {"del content.items['54']", "item 54 is col_tnt_1"},
        {"del content.items['106']", "item 106 is ava_owl"},
        {"del content.items['201']", "item 201 is card_coll_1_1"},
        {"del content.bank['107']", "bank 107"},
        {"del content.win_rate_sections['10']", "levels 81 to 90 need a row"},
    };
    const TemporaryFolder folder;
    // The content is loaded anew for each change, so mistakes do not add up, and the shared list
    // of faults is cleared after printing. The keys are text, so key=int is needed to find the
    // highest place: as text, '9' would come after '10'.
    std::string script = R"(
import check_content as check
def tell(change):
    content = check.Content()
    last = content.locations[max(content.locations, key=int)]
    exec(change)
    check.check_places(content)
    check.check_saved_games(content)
    check.check_sections(content, 90)
    print(*check.faults)
    check.faults.clear()
)";
    // Each change is put between double quotes, so it may use only single quotes itself.
    for (const auto& [change, line] : mistakes) script += "tell(\"" + std::string(change) + "\")\n";
    Files::WriteBytes(folder / "mistakes.py", script);
    const std::string tools = std::filesystem::path(Folders::Packaged()).parent_path() / "tools";
    // The -B option keeps Python from writing bytecode files next to the tools.
    const std::string command =
        "cd '" + folder.path + "' && PYTHONPATH='" + tools + "' python3 -B mistakes.py > told";
    // An exception in the script gives a non-zero status and stops the test here, before
    // incomplete output is compared.
    ASSERT_EQ(std::system(command.c_str()), 0);
    std::istringstream told(Files::ReadText(folder / "told"));
    for (const auto& [change, line] : mistakes) {
        std::string faults;
        std::getline(told, faults);
        EXPECT_THAT(faults, testing::HasSubstr(line)) << change;
    }
}
