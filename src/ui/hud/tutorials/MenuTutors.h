#pragma once

#include "ui/hud/tutorials/AbstractSaveTutor.h"

class TasksNewWindow;
class UserQuest;

/// Leads from the first star to the first thing that is rebuilt.
class FirstQuestTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "tut_quest";
    static constexpr int FIRST_QUEST_LEVEL = 2;

    FirstQuestTutor()
        : AbstractSaveTutor(KEY) {}
    static bool IsTutorNeed();

private:
    /// Null once the player has left the first place.
    static const UserQuest* FirstQuest();
    Promise<> Run() override;
    Promise<> QuestFinishStep();
};

/// Leads a player without a team to the teams' tab.
class CommunityTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "tut_community";

    CommunityTutor()
        : AbstractSaveTutor(KEY) {}
    static bool IsTutorNeed();

private:
    Promise<> Run() override;
};

/// Shows where the week's contest is, and its rules.
class WeeklyContestTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "weekly_contest_tut";

    WeeklyContestTutor()
        : AbstractSaveTutor(KEY) {}
    static bool IsTutorNeed();

private:
    Promise<> Run() override;
};
