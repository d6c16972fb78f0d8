// Players go on with their saved games after an update that has brought a level and something to build.

#include "core/Game.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/OtherAssets.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "foundation/Format.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"
#include "stories/CompetitionStory.h"
#include "ui/windows/menu/places/NewLocationWindow.h"

#include <filesystem>

namespace {
namespace fs = std::filesystem;

/// A player who has won all levels and built all places is in the league. Then comes a version with one more
/// level.
class NextVersionStory : public CompetitionStory {
protected:
    // The league is joined with the old assets, and the game is closed before they are copied. All
    // changes go into the copy, so the game sees none of them until a story creates OtherAssets.
    NextVersionStory() {
        StartDuringLeague();
        Competitor::Join("royal");
        hand.Quit();
        fs::copy(Folders::Assets(), assets, fs::copy_options::recursive);
        const std::string levels = Files::ReadText(PathOf("levels_split"));
        // Takes the ids to run from 1 without gaps, so that 100 rows would make the new level 101.
        newLevel = RowsOf("levels_probs") + 1;
        // This table holds one JSON object per line and can't go through Change, which parses a
        // file as a whole. The first level is copied under the new id and added as the last line.
        Json easy = Json::Parse(levels.substr(0, levels.find('\n')));
        easy.Set("id", newLevel);
        Write("levels_split", levels + "\n" + easy.Print());
        Add("levels_probs", newLevel, Json::Map{{"id", newLevel}, {"diff", 0}});
        lastPlace = RowsOf("locations");
        Add("quests", NewTask, Json::Map{{"id", NewTask}, {"stars", 1}, {"object", 1}, {"state", 1}});
        AddText("quest_" + std::to_string(NewTask), "Hang up a lantern");
    }

    // Reads the whole table, lets the caller alter it and writes it back. The game has to load the
    // assets afterwards to notice.
    void Change(const std::string& table, const std::function<void(Json::Map&)>& change) const {
        Json content = Json::Parse(Files::ReadText(PathOf(table)));
        change(content.MakeMap());
        Write(table, content.Print());
    }
    // An existing row with the same id is replaced.
    void Add(const std::string& table, int id, Json row) const {
        Change(table, [&](Json::Map& rows) { rows[std::to_string(id)] = std::move(row); });
    }
    void AddText(const std::string& key, const char* text) const {
        Change("lang_en", [&](Json::Map& content) { content["lang"].Set(key, text); });
    }
    // Call it once at most: lastPlace doesn't move on, and fs::copy throws if the target file is
    // already there. The new place borrows the template and pictures of the last one and has
    // NewTask as its only task.
    void AddPlace() const {
        const int newPlace = lastPlace + 1;
        Add("locations", newPlace, Json::Map{{"id", newPlace}, {"quests", Json::List{NewTask}}, {"rwrd", 1}});
        AddText("location_" + std::to_string(newPlace), "The lighthouse");
        for (const char* file : {"/templates/Locations/location_{}.xml", "/img/locations/L{}_pic.svg",
                                 "/img/quests/quest_{}_1_1.svg"})
            fs::copy(assets + Format(file, lastPlace), assets + Format(file, newPlace));
    }

    /// The league that was joined before the update goes on to its end.
    void EndLeague() {
        // OtherAssets has to exist by now, or the game would start with the old assets.
        hand.Start();
        Hand::ReachMenu();
        // This isn't the new level yet: PlayNewLevelAndBuild still finds that one on the button
        // afterwards.
        Hand::PlayLevel();
        EXPECT_GT(GlobalLeagues::Joined()->Room.Scores(), 0);
        Competitor::WaitForEnd(hand, "royal");
        Hand::ReachMenu();
        Hand::Tap("ButtonRoyalLeague");
        Hand::ReachMenu();
        EXPECT_FALSE(GlobalLeagues::Joined());
    }
    static void UnlockNewPlace() {
        Hand::Tap("BtnTasksNew");
        Hand::WaitFor<NewLocationWindow>();
        Hand::Tap("BtnUnlock");
        Hand::ReachMenu();
    }
    void PlayNewLevelAndBuild() {
        EXPECT_EQ(Hand::TextOf("BtnPlay/Text"), "Level " + std::to_string(newLevel));
        Hand::PlayLevel();
        // Winning the new level isn't enough. The league's button is back only after the new task
        // has been built, when PlayInLeague taps it.
        EXPECT_FALSE(Hand::Sees("ButtonRoyalLeague"));
        // Read after the level has been won, so that its coins aren't mistaken for the place's
        // prize.
        const int coins = Saved("Money1");
        Hand::Tap("BtnPlay");
        Hand::Tap("ButtonBuild");
        Hand::ReachMenu();
        EXPECT_GT(Saved("Money1"), coins) << "the place pays its prize";
    }
    void PlayInLeague() {
        Hand::Tap("ButtonRoyalLeague");
        Hand::Tap("ChiefLeagueEnterWindow/EnterButton");
        Hand::ReachMenu();
        Hand::PlayLevel();
        EXPECT_GT(GlobalLeagues::Joined()->Room.Scores(), 0);
        EXPECT_TRUE(IsAtRest());
    }

    static constexpr int NewTask = 9999;
    // Set before the constructor's body runs, which already copies into this folder. It relies on
    // hand, which belongs to the base class and so exists earlier.
    const std::string assets = hand.Folder / "assets";
    int newLevel = 0, lastPlace = 0;

private:
    std::string PathOf(const std::string& table) const { return assets + "/Static/grp_1/" + table + ".json"; }
    int RowsOf(const std::string& table) const {
        return static_cast<int>(Json::Parse(Files::ReadText(PathOf(table))).Count());
    }
    void Write(const std::string& table, const std::string& text) const {
        Files::WriteBytes(PathOf(table), text);
    }
};
} // namespace

TEST_F(NextVersionStory, ANewTaskOpensTheLastPlaceAgainAndThenTheLeague) {
    // The new task joins the list of a place that the player has already finished, so that place
    // has to open again.
    Change("locations", [&](Json::Map& places) {
        Json& place = places[std::to_string(lastPlace)];
        Json quests = place["quests"];
        quests.Add(NewTask);
        place.Set("quests", quests);
    });
    // Created after the tables are changed and before EndLeague starts the game. It has to live
    // until the end of the story.
    const OtherAssets update(assets);
    EndLeague();
    PlayNewLevelAndBuild();
    PlayInLeague();
}

TEST_F(NextVersionStory, ANewPlaceFollowsTheLastOneAndThenTheLeague) {
    AddPlace();
    const OtherAssets update(assets);
    EndLeague();
    UnlockNewPlace();
    PlayNewLevelAndBuild();
    PlayInLeague();
}

TEST_F(NextVersionStory, ADeviceWithoutTheUpdateGoesOnInItsLastPlaceAndInTheLeague) {
    AddPlace();
    {
        // The block limits the update to the phone. The game is closed inside it, and the tablet
        // then starts with the old assets.
        const OtherAssets update(assets);
        EndLeague();
        UnlockNewPlace();
        Hand::PlayLevel();
        // Gives the saved game time to reach the server, from where the tablet has to get it.
        hand.Wait(5);
        hand.Quit();
    }
    hand.SwitchTo("tablet");
    hand.Start();
    Hand::ReachMenu();
    // The saved game is already in the new place, which this device doesn't know, so it falls back
    // on the last one it has.
    EXPECT_EQ(Game::User->Locations->Current->Id(), lastPlace);
    PlayInLeague();
    hand.Wait(5);
    hand.Quit();

    hand.SwitchTo("phone");
    const OtherAssets update(assets);
    hand.Start();
    // Playing on the tablet in between has not cost the player the unlocked place.
    EXPECT_EQ(Game::User->Locations->Current->Id(), lastPlace + 1);
}
