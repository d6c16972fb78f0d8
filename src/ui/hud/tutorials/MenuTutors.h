#pragma once

#include "ui/hud/tutorials/AbstractSaveTutor.h"

class TasksNewWindow;
class UserQuest;

/// The tutorial that leads the player to the first task, and has the player buy it with a star.
class FirstQuestTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "tut_quest";
    static constexpr int FIRST_QUEST_LEVEL = 2;

    FirstQuestTutor()
        : AbstractSaveTutor(KEY) {}
    static bool IsTutorNeed();

private:
    /// The first task of the first location. Null if the player is at a later location.
    static const UserQuest* FirstQuest();
    Promise<> Run() override;
    Promise<> QuestFinishStep();
};

/// The tutorial that leads a player without a team to the teams' tab.
class CommunityTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "tut_community";

    CommunityTutor()
        : AbstractSaveTutor(KEY) {}
    static bool IsTutorNeed();

private:
    Promise<> Run() override;
};

/// The tutorial that shows the player the week's contest and its rules.
class WeeklyContestTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "weekly_contest_tut";

    WeeklyContestTutor()
        : AbstractSaveTutor(KEY) {}
    static bool IsTutorNeed();

private:
    Promise<> Run() override;
};
