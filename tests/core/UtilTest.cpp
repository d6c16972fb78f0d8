/*
 * Checks searching, visiting and clearing object trees, and walking two lists in step. The fixture
 * grows one small tree from paths, with the name x at two places, so that the results show in
 * which order a search goes.
 */
#include "core/Util.h"
#include "GameTest.h"

#include <gmock/gmock.h>

class UtilTest : public GameTest {
protected:
    UtilTest() {
        // Parents have to stand before their children, because Grow looks the parent up by its
        // path.
        for (const char* path : {"a1", "a1/b2", "a1/b2/x", "a3", "a3/x", "c"}) Grow(path);
    }
    void Grow(const std::string& path) {
        const std::size_t slash = path.rfind('/');
        // Without a slash, npos + 1 wraps to 0 and the whole path becomes the name.
        Object::New(path.substr(slash + 1), slash == path.npos ? _root : _root->Find(path.substr(0, slash)));
    }
    static std::string Names(const auto& found) {
        std::string names;
        for (const auto& [object, match] : found) names += object->Name() + " ";
        return names;
    }
    Object* _root = Object::New("root");
};

TEST_F(UtilTest, NamesAreFoundInTheirOrder) {
    // The x nearer to the root wins, although a1 comes before a3.
    EXPECT_EQ(Util::FindInChildrenRecursively(_root, "x"), _root->Find("a3/x"));
    EXPECT_EQ(Util::FindInChildrenRecursively(_root, "b2/x"), _root->Find("a1/b2/x"));
    EXPECT_EQ(Util::FindInChildrenRecursively(_root, "y"), nullptr);
    const Regex digits("[0-9]");
    EXPECT_EQ(Names(Util::FindInChildrenByName(_root, digits)), "a1 a3 ");
    EXPECT_EQ(Names(Util::FindInChildrenByName(_root, digits, true)), "a1 b2 a3 ");
    // The function cuts off the last character before matching: a1 becomes a and fits, while x and
    // c become empty and do not.
    const auto last = Util::FindAllInChildrenRecursivelyByRegEx(
        _root, Regex("^.$"), [](const std::string& name) { return name.substr(0, name.size() - 1); });
    EXPECT_EQ(Names(last), "a1 b2 a3 ");
}

TEST_F(UtilTest, ChildrenMayGoWhileTheyAreVisited) {
    std::string seen;
    Util::ForeachChild(_root, [&](Object* child) {
        seen += child->Name();
        // Visiting a1 destroys a3, so c comes next.
        if (Object* next = _root->Child(child->Index() + 1)) next->DestroyNow();
    });
    EXPECT_EQ(seen, "a1c");
    Util::DestroyAllChildren(_root);
    EXPECT_EQ(_root->ChildCount(), 2u);
    Engine::Frame();
    EXPECT_EQ(_root->ChildCount(), 0u);
}

TEST_F(UtilTest, ListsGoSideBySide) {
    std::vector<std::pair<int, int>> pairs;
    const auto collect = [&](int a, int b) { pairs.emplace_back(a, b); };
    const std::vector<int> three{1, 2, 3}, one{9};
    // With true, the shorter list is filled up with zeros; without it, the walk stops where the
    // shorter list ends.
    Util::Pairwise(three, one, collect, true);
    Util::Pairwise(one, three, collect, true);
    Util::Pairwise(three, one, collect);
    using P = std::pair<int, int>;
    EXPECT_THAT(pairs, testing::ElementsAre(P(1, 9), P(2, 0), P(3, 0), P(9, 1), P(0, 2), P(0, 3), P(1, 9)));
}
