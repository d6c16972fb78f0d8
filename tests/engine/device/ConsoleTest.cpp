/*
 * Checks the developer console: a typed line is split into words, these are converted to the
 * parameter types of the command, and the command runs or an answer is logged. The fixture
 * registers two commands that belong to _owner, and _done records what the command received. A
 * recorder catches the answers.
 */
#include "engine/device/Console.h"
#include "EngineTest.h"
#include "engine/core/LogRecorder.h"

#include <gmock/gmock.h>

namespace {
enum class Tea { Green, Black };

class ConsoleTest : public EngineTest {
protected:
    // Commands are added with an owner and vanish with it, so the fixture keeps one that a test
    // can let go.
    struct Owner : Counted {};

    ConsoleTest() {
        Console::Add({"brew", "Makes tea", "/ whole cups"}, _owner,
                     [this](int cups, float sugar, const std::string& guest, bool milk, Tea tea) {
                         _done = std::to_string(cups) + "," + PrintReal(sugar) + "," + guest + "," +
                                 (milk ? "milk" : "no milk") + "," + std::to_string(static_cast<int>(tea));
                     });
        Console::Add({"break"}, _owner, [] { throw std::runtime_error("The cup is broken"); });
    }

    Keep<Owner> _owner = Make<Owner>();
    Keep<LogRecorder> _log = Make<LogRecorder>();
    std::string _done;
};
} // namespace

// Supplies the names accepted for Tea, which also appear in the usage as [Green|Black]. It stands
// outside the unnamed namespace because a specialization must be declared in a namespace enclosing
// its template.
template <>
struct EnumNames<Tea> {
    static std::span<const EnumName> List() {
        static constexpr EnumName names[] = {{0, "Green"}, {1, "Black"}};
        return names;
    }
};

TEST_F(ConsoleTest, LinesAreRunOrAnswered) {
    struct {
        const char* line;
        const char* done; ///< "" when it is refused
        const char* answer;
    } const cases[] = {
        {"  brew 2 0.5 Ann true black ", "2,0.5,Ann,milk,1", "> brew 2"},
        {R"(brew -1 3 "a \"big\" \\ cat" 0 Green)", R"(-1,3,a "big" \ cat,no milk,0)", ""},
        {R"(brew 1 1 "" 1 0)", "1,1,,milk,0", ""},
        {"brew 2.5 1 Ann 1 0", "", "\"2.5\" is no whole number"},
        {"brew 3000000000 1 Ann 1 0", "", "is no whole number"},
        {"brew 1 much Ann 1 0", "", "\"much\" is no number"},
        {"brew 1 1 Ann maybe 0", "", "is no true|false"},
        {"brew 1 1 Ann 1 Red", "", "is no Green|Black"},
        {"brew 1", "", "Usage: brew [whole number] [number] [text] [true|false] [Green|Black] / whole cups"},
        {"brew 1 1 \"Ann 1 0", "", "A quote is not closed"},
        {"coffee", "", "Unknown command \"coffee\""},
        {"break", "", "The cup is broken"},
        {"\"", "", "A quote is not closed"},
        {"  ", "", ""},
    };
    for (const auto& [line, done, answer] : cases) {
        // Cleared so that a refused line leaves "" here, not the result of the case before.
        _done.clear();
        // An empty expected result means that Run must return false, which includes a command that
        // throws and a blank line.
        EXPECT_EQ(Console::Run(line), *done != 0) << line;
        EXPECT_EQ(_done, done) << line;
        EXPECT_TRUE(_log->Has(answer)) << line;
    }
    EXPECT_EQ(_log->Count(LogKind::Error) + _log->Count(LogKind::Exception), 0) << "each could be reported";
}

TEST_F(ConsoleTest, CommandsComeAndGo) {
    EXPECT_THAT(Console::Names("br"), testing::ElementsAre("break", "brew"));
    // Completion goes as far as the matching names agree: "break" and "brew" share "bre". A
    // complete name gets a blank behind it, and an unknown beginning comes back as it was.
    EXPECT_EQ(Console::Complete("br"), "bre");
    EXPECT_EQ(Console::Complete("brew"), "brew ");
    EXPECT_EQ(Console::Complete("x"), "x");
    // Adding a name again replaces the command. This one removes itself while running and then
    // still uses its captured this, so its function must stay alive until the call returns.
    Console::Add({"brew", "Makes coffee"}, _owner, [this] {
        Console::Remove("brew");
        _done = "coffee";
    });
    EXPECT_TRUE(Console::Run("help"));
    EXPECT_TRUE(_log->Has("brew - Makes coffee"));
    EXPECT_TRUE(Console::Run("brew"));
    EXPECT_EQ(_done, "coffee");
    EXPECT_FALSE(Console::Run("brew"));
    _owner = nullptr;
    EXPECT_FALSE(Console::Run("break"));
    EXPECT_THAT(Console::Names("br"), testing::IsEmpty());
    // Lines are kept whether or not they succeeded, but brew, run twice in a row, appears once.
    EXPECT_THAT(Console::History(), testing::ElementsAre("help", "brew", "break"));
}
