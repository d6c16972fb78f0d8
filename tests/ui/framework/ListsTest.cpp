/*
 * Fills lists of rows from one prototype and reads the visible rows back as a single string. One
 * list is filled anew each time, the other keeps a row for as long as its key remains.
 */
#include "GameTest.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/lists/KeyedList.h"

namespace {
class ListsTest : public GameTest {
protected:
    std::string Shown() const {
        std::string shown;
        for (const Text* row : holder->AllBelow<Text>()) shown += row->Get();
        return shown;
    }

    using Names = std::vector<std::string>;
    // Must stay above the prototype, which is created inside it.
    Object* holder = Object::NewRect("Rows");
    Text* prototype = Object::NewRect("Row", holder)->Add<Text>();
};
} // namespace

TEST_F(ListsTest, AListThatIsFilledAgainShowsOnlyItsNewRows) {
    PrototypeList<Text> rows;
    const auto show = [](Text* row, const std::string& name, int i) { row->Set(name + std::to_string(i)); };
    prototype->Set("prototype");
    rows.Fill(prototype, Names{"a", "b", "c"}, show);
    rows.Fill(prototype, Names{"x", "y"}, show);
    EXPECT_EQ(Shown(), "x0y1");
}

TEST_F(ListsTest, KeyedRowsStayWithTheirKeyWhenTheOrderChanges) {
    KeyedList<Text> rows;
    const auto update = [&](const Names& names) {
        rows.Update(prototype, names, std::identity(), [](Text* row, const std::string& name, bool isNew) {
            row->Set(isNew ? name + "*" : name);
        });
    };
    update({"a", "b", "c"});
    const Text* first = rows.Find("a");
    // "b" is dropped, "c" and "a" keep their rows without a star, and the repeated "d" gives one
    // new row at its first place.
    update({"c", "d", "a", "d"});
    EXPECT_EQ(Shown(), "cd*a");
    EXPECT_EQ(rows.Find("a"), first);
    EXPECT_FALSE(rows.Find("b"));
}
