/*
 * Checks how a SaveHistory grows, and how two devices tell from theirs whether one merely
 * continues the other. Histories are plain values: a test copies one to a second device, adds
 * saves to either side and then asks HasGrownFrom or Has.
 */
#include "net/rules/SaveHistory.h"

#include "net/records/ServerUser.h"

#include <gtest/gtest.h>

TEST(SaveHistory, ARepeatedUploadIsNoNewOneAndAChangedOneIs) {
    SaveHistory phone;
    phone.Add("level 5");
    // A save is compared with the newest one alone: this repeat adds nothing, while going back
    // from "level 6" to "level 5" later makes a third entry.
    phone.Add("level 5");
    ASSERT_EQ(phone.Saves.size(), 1u);
    SaveHistory copy = phone;
    phone.Add("level 6");
    phone.Add("level 5");
    EXPECT_EQ(phone.Saves.size(), 3u) << "the former content is a new upload";
    copy.Add("level 7");
    EXPECT_FALSE(phone.HasGrownFrom(copy));
    EXPECT_FALSE(copy.HasGrownFrom(phone));
}

TEST(SaveHistory, TellsWhetherSomebodyHasPlayedOrOnlyLookedAtTheGame) {
    SaveHistory phone;
    phone.Add("level 5");
    SaveHistory tablet = phone;
    tablet.Add("level 5 and a present");
    EXPECT_TRUE(phone.Has(tablet.PlayedSave));
    tablet.PlayedSave.clear();
    tablet.Add("level 6");
    EXPECT_FALSE(phone.Has(tablet.PlayedSave));
}

TEST(SaveHistory, AGameThatIsKeptReplacesTheOtherAndIsNoMereLook) {
    SaveHistory phone;
    phone.Add("level 5");
    SaveHistory tablet = phone;
    phone.Add("level 6");
    // The tablet takes over the phone's history and so has grown from it, although its next save
    // repeats an old text.
    tablet.Supersede(phone);
    tablet.Add("level 5");
    EXPECT_TRUE(tablet.HasGrownFrom(phone));
    EXPECT_FALSE(phone.Has(tablet.PlayedSave)) << "the phone's player may lose a level";
}

TEST(SaveHistory, TravelsWithTheGame) {
    SaveHistory history;
    for (int save = 0; save < 100; ++save) history.Add(std::to_string(save));
    const std::string newest = history.Newest();
    ServerUser game;
    history.WriteTo(game);
    EXPECT_EQ(SaveHistory::Of(ReadJson<ServerUser>(WriteJson(game))), history);
    history.ForgetOldest();
    EXPECT_EQ(history.Saves.size(), SaveHistory::LeastKept);
    EXPECT_EQ(history.Newest(), newest);
    EXPECT_EQ(SaveHistory::Of(ServerUser()), SaveHistory());
}
