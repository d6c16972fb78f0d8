/*
 * Checks that a request stays open while the player chooses between two saved games, and that
 * either choice ends in a forced reload.
 */
#include "service/SaveChoice.h"

#include "net/WireTest.h"
#include "net/operations/TaskOperations.h"
#include "net/query/QueryManager.h"

using SaveChoiceTest = WireTest;

TEST_F(SaveChoiceTest, ThePlayerChoosesBetweenTwoSavedGames) {
    const auto queries = Make<QueryManager>();
    queries->Server = "https://host/";
    int reloads = 0;
    Promise<bool> choice;
    const auto may = SaveChoice::MayAskPlayer.AnswerInstead([] { return true; });
    const auto reload = Game::Reload.AnswerInstead([&](bool newSession, bool force) {
        reloads += newSession && force;
        return Promise<>::Resolved();
    });
    const auto choose = SaveChoice::AskPlayer.AnswerInstead([&](const ServerRemoteUser& remote) {
        EXPECT_EQ(remote.level, 30);
        return choice = Promise<bool>::Pending();
    });
    for (const bool takesServers : {true, false}) {
        reloads = 0;
        const auto asked = queries->RequestPromise(TaskGenerateOperation());
        wire->Answer(R"({"profile_changed":true,"remote_profile":{"level":30,"auth_key":"other-secret"}})");
        // The request waits, but the game must not be locked, or the player couldn't answer.
        EXPECT_TRUE(asked.IsPending() && !Game::Locker->IsLocked);
        choice.Resolve(takesServers);
        EXPECT_TRUE(asked.IsRejected());
        EXPECT_EQ(reloads, takesServers);
    }
    // Keeping the device's game has sent a third request, and the reload comes only with its
    // answer. With the server's game the reload came at once.
    wire->Answer("{}");
    EXPECT_EQ(reloads, 1);
    EXPECT_EQ(wire->sent.size(), 3u);
    EXPECT_FALSE(log->Has("secret"));
}
