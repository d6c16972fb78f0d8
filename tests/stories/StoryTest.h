#pragma once

#include "UnheardErrors.h"
#include "devtools/hand/Hand.h"
#include "engine/core/LogRecorder.h"

#include <gmock/gmock.h>

/// A story tells what a person did with the whole game. It fails when the log has an error, an exception or a
/// missing text that it doesn't expect.
class StoryTest : public testing::Test {
protected:
    StoryTest();
    void TearDown() override;

    /// Errors that hold these words belong to the story.
    void Expect(const std::string& words) {
        _expected.push_back(words);
        UnheardErrors::Expect(words);
    }
    /// As the counters show it.
    static int Count(std::string_view itemCode);
    /// As the saved profile has it.
    static int Saved(std::string_view itemCode);
    /// In the menu with nothing open, locked or flying, and every count as the saved profile has it.
    static testing::AssertionResult IsAtRest();

    /// Answers the window which says that the account is gone, or lets nobody in.
    void GoOnAsNewPlayer();
    /// The same from a launch on, at which the server lets nobody in.
    void GoOnDuringMaintenance();

    const Keep<LogRecorder> log = Make<LogRecorder>();
    Hand hand;

private:
    std::vector<std::string> _expected;
};
