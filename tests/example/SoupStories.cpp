// The player pays for bowls of soup, and gives them away. docs/example.md leads through all files of this
// feature.

#include "config/items/Item.h"
#include "engine/data/Files.h"
#include "engine/data/OtherAssets.h"
#include "example/SoupWindow.h"
#include "example/UserSoup.h"
#include "stories/StoryTest.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/windows/bank/BankWindow.h"

#include <filesystem>

namespace {
/// The game doesn't carry this example. So the fixture adds what a feature of the game would have in the
/// game's own files: its template, its texts, the name of its window, and its model in `Game::User`.
class SoupStory : public StoryTest {
protected:
    SoupStory() { Windows()["SoupWindow"] = "Windows/SoupWindow"; }
    ~SoupStory() override { Windows().Remove("SoupWindow"); }

    void OpenWindow() {
        _soup = Make<UserSoup>();
        SoupWindow::Of(_soup);
        Hand::WaitFor<SoupWindow>();
    }

private:
    static OrderedMap<std::string, std::string>& Windows() {
        return const_cast<OrderedMap<std::string, std::string>&>(WindowsHolder::Windows());
    }
    /// Copies the game's assets into the folder, and adds the example's.
    static std::string AssetsWithSoup(const std::string& folder) {
        namespace fs = std::filesystem;
        const std::string example = Folders::Packaged() + "/../tests/example";
        fs::copy(Folders::Packaged(), folder, fs::copy_options::recursive);
        fs::copy(example + "/assets", folder, fs::copy_options::recursive);
        const std::string file = folder + "/Static/grp_1/lang_en.json";
        Json texts = Json::Parse(Files::ReadText(file));
        const Json added = Json::Parse(Files::ReadText(example + "/texts.json"));
        for (const auto& [key, text] : added.Members()) texts.MakeMap()["lang"].Set(key, text);
        Files::WriteBytes(file, texts.Print());
        return folder;
    }

    const OtherAssets _assets{AssetsWithSoup(hand.Folder / "assets")};
    Keep<UserSoup> _soup;
};
} // namespace

TEST_F(SoupStory, GivenBowlsArePaidForAndCounted) {
    hand.StartAt(12);
    Hand::ReachMenu();
    const int coins = Saved(Item::MONEY1);
    OpenWindow();
    Hand::Tap("SoupWindow/BtnFive");
    Hand::Tap("SoupWindow/BtnOne");
    Hand::Wait(1);
    EXPECT_TRUE(Hand::SeesText("6 bowls"));
    EXPECT_EQ(Saved(Item::MONEY1), coins - 60);

    hand.Kill();
    hand.Start();
    Hand::ReachMenu();
    OpenWindow();
    EXPECT_TRUE(Hand::SeesText("6 bowls"));
}

TEST_F(SoupStory, APlayerWithoutCoinsIsLedToTheShop) {
    hand.StartAt(12);
    Hand::ReachMenu();
    Hand::Give(Item::MONEY1, 20 - Saved(Item::MONEY1));
    OpenWindow();
    Hand::Tap("SoupWindow/BtnFive");
    Hand::WaitFor<BankWindow>();
    EXPECT_EQ(Saved(Item::MONEY1), 20);
}
