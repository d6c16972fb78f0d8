/*
 * Damages, locks or write-protects the files of a saved game and checks that the level survives
 * and that nothing is replaced unasked. `All` and `Restore` keep and bring back the folder, so
 * that one sound game serves many kinds of damage. `ForEachKindOfValue` walks the saved JSON to
 * spoil it value by value. Refusals are pretended through `Files`, and an `InfoWindow` then stands
 * between the player and the game until a button is tapped. The files are compared directly, not
 * through the game.
 */
#include "stories/StoryTest.h"

#include "core/Game.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/time/Engine.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "ui/framework/windows/InfoWindow.h"

#include <cerrno>
#include <set>

namespace {
constexpr int Level = 40;

class SaveStory : public StoryTest {
protected:
    SaveStory() {
        for (const char* words : {"Loaded data from", "preferences.json", "register_data"}) Expect(words);
    }
    // The refusal is not bound to one object, so it would last into the next story if this one
    // ended early at a failed ASSERT.
    ~SaveStory() override { Files::PretendRefusal({}); }

    std::string PathOf(const std::string& name) const { return hand.Folder / name; }
    /// Everything in the folder that belongs to the saved game.
    std::map<std::string, std::string> All() const {
        std::map<std::string, std::string> all;
        for (const std::string& name : Files::List(hand.Folder.path, "*"))
            all[name] = Files::ReadBytes(PathOf(name));
        return all;
    }
    // Clears the folder first, because writing alone would leave files such as the ".broken" ones
    // behind. The preferences are forgotten last, when the old files are in place again.
    void Restore(const std::map<std::string, std::string>& all) const {
        std::filesystem::remove_all(hand.Folder.path);
        Files::MakeFolder(hand.Folder.path);
        for (const auto& [name, bytes] : all) Files::WriteBytes(PathOf(name), bytes);
        Preferences::Forget();
    }
    static void RefuseToWrite() {
        Files::PretendRefusal(
            [](const std::string&, bool isToBeWritten) { return isToBeWritten ? EROFS : 0; });
    }
};

/// Calls `use(path, value)` for one value of each kind: lists and maps of the same make are represented by
/// their first members.
template <class F>
void ForEachKindOfValue(Json& value, std::set<std::string>& seen, const std::string& path, const F& use) {
    // The path stands for a kind, not for one value: "/user/items/1" and "/user/items/2" both
    // become "/user/items/#", and the second is passed over with all its members. The root has an
    // empty path; it is walked through but not handed to `use`.
    if (!path.empty() && !seen.insert(path).second) return;
    // Comes before the descent, so `use` has to put the value back, or its members would not be
    // visited.
    if (!path.empty()) use(path, value);
    if (value.IsMap())
        for (auto& [key, member] : value.MakeMap()) {
            const bool isNumber = key.find_first_not_of("0123456789") == key.npos;
            ForEachKindOfValue(member, seen, path + "/" + (isNumber ? "#" : key), use);
        }
    if (value.IsList())
        for (Json& element : value.MakeList()) ForEachKindOfValue(element, seen, path + "/#", use);
}
} // namespace

TEST_F(SaveStory, AValueOfAnotherTypeCostsNothingElse) {
    hand.StartAt(Level);
    hand.ReachMenu();
    const int coins = Saved("Money1");
    hand.Quit();
    Json saved = Json::Parse(Files::ReadText(PathOf("user_data.json")));
    std::filesystem::remove(PathOf("user_data.json.safe"));
    int damages = 0;
    std::set<std::string> seen;
    ForEachKindOfValue(saved, seen, "", [&](const std::string& path, Json& value) {
        // The replacement always has another type: a text becomes the list [7], anything else the
        // text "x".
        const Json sound = std::exchange(value, value.IsText() ? Json(Json::List{7}) : Json("x"));
        const std::string text = saved.Print();
        // Put back as soon as the text is printed, so each round has exactly one damage and an
        // early return leaves none behind.
        value = sound;
        // The copies get the same damage, so no sound one can stand in for the value.
        for (const char* name : {"user_data", "user_data_back", "user_data_last_session"})
            Files::WriteText(PathOf(std::string(name) + ".json"), text, Sync::Later);
        Preferences::SetText("user_data_prefs", text);
        ProfileStore store;
        const SavedProfile found = store.Load().profile;
        ++damages;
        // Only a broken level, or a broken user as a whole, may make the game count as lost. The
        // return goes on to the next value.
        if (store.HasOnlyDamaged()) {
            EXPECT_TRUE(path.starts_with("/user/level_data") || path == "/user") << path;
            return;
        }
        ASSERT_TRUE(found.User) << path;
        EXPECT_EQ(found.User->LevelData->LevelId, Level) << path;
        // Coins can't be expected when the items themselves were hit, nor with "/user/server".
        // Elsewhere it is enough that some are left: `min` asks for 1 if there were any, and for 0
        // if there were none.
        if (!path.starts_with("/user/items") && path != "/user/server")
            EXPECT_GE(BaseApiResponse(found).GetItems().GetCount(1), std::min(coins, 1)) << path;
        EXPECT_EQ(Files::ReadText(PathOf("user_data.json")), text) << "reading changes nothing";
    });
    // Would fail if the walk found next to nothing, in which case the checks above would prove
    // little.
    EXPECT_GT(damages, 100);
}

TEST_F(SaveStory, ADamagedFileIsKeptAndTheLevelStays) {
    hand.StartAt(Level);
    hand.ReachMenu();
    hand.Quit();
    const auto all = All();
    // Four damages for each of six files. Half of a file, or 900 zero bytes, can be read but not
    // understood; the other two leave no file to read.
    const std::pair<const char*, std::function<void(const std::string&)>> damages[] = {
        {"cut",
         [](const std::string& path) {
             const std::string bytes = Files::ReadBytes(path);
             Files::WriteBytes(path, bytes.substr(0, bytes.size() / 2));
         }},
        {"zeros", [](const std::string& path) { Files::WriteBytes(path, std::string(900, '\0')); }},
        {"gone", [](const std::string& path) { Files::Delete(path); }},
        {"a folder in its place", [](const std::string& path) {
             Files::Delete(path);
             Files::MakeFolder(path + "/inner");
         }}};
    for (const char* name : {"user_data.json", "user_data_back.json", "user_data_last_session.json",
                             "preferences.json", "register_data.json", "logs.json"})
        for (const auto& [what, damage] : damages) {
            SCOPED_TRACE(std::string(name) + ": " + what);
            Restore(all);
            // Not each game has each of these files, and there is nothing to damage in one that is
            // missing.
            if (!Files::Exists(PathOf(name))) continue;
            damage(PathOf(name));
            // Empty when the file is gone or is a folder. Only the cut and the zeroed file have
            // bytes that must turn up again under ".broken".
            const std::string damaged = Files::TryReadBytes(PathOf(name)).value_or("");
            hand.Start();
            EXPECT_EQ(Game::User->Level(), Level);
            const bool isOfGame = std::string_view(name) == "user_data.json";
            if (isOfGame && !damaged.empty())
                EXPECT_EQ(Files::ReadBytes(PathOf(std::string(name) + ".broken")), damaged);
            hand.Quit();
            // After quitting, the main file must be whole again and at level 40, whichever file
            // was hit.
            EXPECT_EQ(Json::Parse(Files::ReadText(PathOf("user_data.json")))["user"]["level_data"]["level_id"]
                          .Integer(),
                      Level);
        }
}

TEST_F(SaveStory, AGameThatCantBeOpenedIsWaitedFor) {
    hand.StartAt(Level);
    hand.ReachMenu();
    hand.Quit();
    const auto all = All();
    Expect("can't be opened");
    Expect("Permission denied");
    for (const std::string closed : {"user_data.json", "preferences.json", "register_data.json"}) {
        SCOPED_TRACE(closed);
        // Refuses reading as well as writing, but only for this one file. With "user_data.json"
        // the two other copies can still be read, and yet the game must wait instead of going on
        // with an older one.
        Files::PretendRefusal(
            [&](const std::string& path, bool) { return path.ends_with(closed) ? EACCES : 0; });
        hand.Launch();
        // The green button tries again. While the file stays closed the window has to come back,
        // and no service provider may exist.
        for (int i = 0; i < 2; ++i) {
            hand.WaitFor<InfoWindow>();
            EXPECT_TRUE(hand.SeesText(closed));
            EXPECT_FALSE(Game::ServiceProvider);
            hand.Tap("InfoWindow/GreenButton");
        }
        hand.WaitFor<InfoWindow>();
        // Lifted while the third window is open, so the next tap succeeds. Before it, the files
        // are compared: waiting must not have changed a byte.
        Files::PretendRefusal({});
        for (const auto& [name, bytes] : all)
            if (name.starts_with("user_data") || name == closed)
                EXPECT_EQ(Files::ReadBytes(PathOf(name)), bytes) << name;
        hand.Tap("InfoWindow/GreenButton");
        hand.WaitUntilEntered();
        EXPECT_EQ(Game::User->Level(), Level);
        hand.Quit();
        Restore(all);
    }
}

TEST_F(SaveStory, NoNewGameTakesThePlaceOfADamagedOneUnasked) {
    hand.StartAt(Level);
    hand.Quit();
    const std::string sound = Files::ReadBytes(PathOf("user_data.json"));
    // Without a connection the server can't supply the game, so the question is put to the player.
    hand.SetOnline(false);
    const auto damageAll = [&] {
        for (const std::string& name : Files::List(hand.Folder.path, "user_data*"))
            Files::WriteBytes(PathOf(name), "rubbish");
        Preferences::SetText("user_data_prefs", "rubbish too");
        Preferences::Flush();
    };
    damageAll();
    hand.Launch();
    hand.WaitFor<InfoWindow>();
    // The open window has written nothing yet, so there is still time to bring the file back.
    EXPECT_EQ(Files::ReadBytes(PathOf("user_data.json")), "rubbish");
    // Somebody brings the file back.
    Files::WriteBytes(PathOf("user_data.json"), sound);
    hand.Tap("InfoWindow/GreenButton");
    hand.WaitUntilEntered();
    EXPECT_EQ(Game::User->Level(), Level);
    hand.Quit();

    damageAll();
    hand.Launch();
    hand.WaitFor<InfoWindow>();
    // The red button is the player's consent to a new game. It begins at level 1 and notes the
    // loss, and the unreadable file is kept as ".broken".
    hand.Tap("InfoWindow/RedButton");
    hand.WaitUntilEntered();
    EXPECT_EQ(Game::User->Level(), 1);
    EXPECT_TRUE(MobileServiceProvider::Current()->Local->Data.HasLosses);
    EXPECT_EQ(Files::ReadBytes(PathOf("user_data.json.broken")), "rubbish");
}

TEST_F(SaveStory, AFolderThatTakesNothingIsToldOnceAndWrittenWhenItOpens) {
    hand.StartAt(Level);
    hand.ReachMenu();
    // Reads the file on the disk, not the running game, which already has the new coins.
    const auto savedCoins = [&] {
        return Json::Parse(Files::ReadText(PathOf("user_data.json")))["user"]["items"]["1"].Integer();
    };
    const std::int64_t coins = savedCoins();
    Expect("Read-only file system");
    RefuseToWrite();
    hand.Give("Money1", 10);
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(hand.SeesText(hand.Folder.path));
    hand.Tap("InfoWindow/GreenButton");
    // A second change that can't be written must not open a second window.
    hand.Give("Money1", 10);
    hand.Wait(20);
    EXPECT_TRUE(IsAtRest()) << "told twice";
    EXPECT_EQ(savedCoins(), coins);
    // Tells that the changes have not reached the disk.
    EXPECT_FALSE(MobileServiceProvider::WaitForDisk());
    Files::PretendRefusal({});
    hand.Wait(6);
    // Both gifts of 10 arrive without another change to set off the writing.
    EXPECT_EQ(savedCoins(), coins + 20);
    // Killed, not quit, so the next start finds only what had been written before.
    hand.Kill();
    hand.Start();
    EXPECT_EQ(Saved("Money1"), coins + 20);
}
