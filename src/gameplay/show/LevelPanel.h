#pragma once

#include "core/ChipType.h"
#include "engine/data/Template.h"
#include "engine/time/Tween.h"

#include <vector>

class GameGoal;
class PlayfieldView;
class Text;

/// One goal over the board: what to collect, and how many are left. Chips that were taken fly here first, and
/// the number follows when they arrive.
class GoalPlate : public Component {
    COMPONENT(GoalPlate, Component)
public:
    void Show(const GameGoal* goal);
    const GameGoal* Goal() const { return _goal; }
    /// Sends a copy of the icon from there if a chip was just counted whose arrival is still to be shown;
    /// false otherwise.
    bool Fly(Vector3 from);

    /// The number is looked up once a frame: chips are counted before they are seen to go.
    void OnLateUpdate() override;

private:
    int LeftToShow() const;

    Ref<Object> _icon;
    Ref<Text> _count;
    Ref<Object> _done;
    const GameGoal* _goal = nullptr;
    int _shown = -1;
    int _flying = 0;
    Tween _bounce;
};

/// What the player must know during a level: its goals, and the moves that are left.
class LevelPanel : public Component {
    COMPONENT(LevelPanel, Component)
public:
    void Show(PlayfieldView* level);
    /// A chip of this kind was taken there. True if it flies to its goal from now on.
    bool TakeChip(ChipType kind, Vector3 place);

    /// Where the cloths of finished sections are put; null when the level has none.
    Object* ClothTarget() const { return _cloths; }

private:
    static constexpr int FewMoves = 5;

    void ShowGoals();
    void ShowCloths(int left);
    void ShowMoves(int moves);

    Ref<PlayfieldView> _level;
    Ref<Text> _moves;
    Ref<Object> _goals;
    Template _goal;
    Template _clothGoal;
    Ref<Object> _cloths;
    std::vector<Ref<GoalPlate>> _plates;
    Tween _bounce;
};
