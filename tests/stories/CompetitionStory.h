#pragma once

#include "devtools/hand/Competitor.h"
#include "stories/StoryTest.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

/// A player who has come far enough, at a time at which a certain race, cup or league runs.
class CompetitionStory : public StoryTest {
protected:
    void StartDuring(const std::string& type, int level = 29) {
        hand.SkipTo(level);
        StartInRun(type);
    }
    /// The league is for those who have won all levels.
    void StartDuringLeague(int levelsLeft = 0) {
        hand.SkipToEnd(levelsLeft);
        StartInRun("royal");
    }
    void StartInRun(const std::string& type) {
        Competitor::WaitForRun(hand, type);
        hand.Start();
        hand.ReachMenu();
    }
    void JoinAtStart(const std::string& type) {
        StartDuring(type);
        Competitor::Join(type);
    }
    /// Past whatever else comes first.
    template <class Window>
    void Reach() {
        for (int glance = 0; glance < 200 && !dynamic_cast<Window*>(hand.ReadyWindow()); ++glance) {
            hand.Wait(0.25);
            if (hand.ReadyWindow() && !dynamic_cast<Window*>(hand.ReadyWindow())) {
                hand.Back();
                if (dynamic_cast<RewardAbstractWindow*>(hand.ReadyWindow())) hand.TapAt();
            }
        }
        hand.WaitFor<Window>(1);
    }
    void Win() {
        hand.EnterLevel();
        hand.WinLevel();
    }
};
