#pragma once

#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/time/Tween.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/RunningAction.h"

class BoardLook;
class CheckMoveEfficiencyHelper;
class ChipsFactory;
class CombinationFinder;
class GameStats;
class CombinationHelperController;
class LevelData;
class SectionsContainerView;
class SwapController;
class TouchController;

/// One attempt at a level. It owns the board with its sections and the controllers that play it, counts the
/// moves, and after every action waits for the board to come to rest: then it looks at the goals, goes down
/// to the next section, or ends the attempt.
class PlayfieldView : public Component {
    COMPONENT(PlayfieldView, Component)
public:
    PlayfieldView();
    ~PlayfieldView() override;

    /// Resolved when the player may begin.
    virtual Promise<> StartGame(Keep<GameStats> stats);
    bool Started() const { return _started; }
    /// Won or lost.
    bool IsFinished() const { return _isFinished; }
    /// Raised once the attempt is over; its result stands in the statistics.
    Event<> OnLevelEnd;

    const Keep<GameStats>& Stats() const { return _stats; }
    LevelData* Level() const;
    /// "Level 12", for the log.
    std::string Place() const;
    /// The finale of a won level runs: every new chip is a colour.
    Observable<bool> IsSuperBoomActive;

    const Ref<SectionsContainerView>& SectionsContainer() const { return _sectionsContainer; }
    const Ref<ChipsFactory>& Factory() const { return _factory; }
    const Keep<::CombinationFinder>& CombinationFinder() const { return _combinationFinder; }
    const Keep<::SwapController>& SwapController() const { return _swapController; }
    const Keep<CheckMoveEfficiencyHelper>& MoveEfficiencyHelper() const { return _moveEfficiencyHelper; }
    /// Is a report of every move kept?
    virtual bool RecordsMoves() const;
    /// Null on boards that nobody touches.
    const Ref<::TouchController>& TouchController() const { return _touchController; }
    /// Null when the player wants no hints.
    const Keep<CombinationHelperController>& Hints() const { return _hints; }
    /// The section that is played now.
    GridView* Grid() const;
    int CurrentGridIndex() const;
    const Ref<ChipsContainerView>& ChipsContainer() const { return Grid()->ChipsContainer(); }

    /// Null on a headless board.
    BoardLook* Look() const;
    /// Fits the board between the panels above and below it, with the current section in the middle.
    void OnScreenResize();

    // --- What the player does ---

    /// Swaps two chips as a move of the player, with all that belongs to it. Resolved when the swap made
    /// something, rejected when it is void or another one runs.
    Promise<> PlayerSwap(CellView* cellFrom, CellView* cellTo);
    /// Sets off the bomb in a cell. Resolved when it has gone off.
    Promise<> PlayerTap(CellView* cell);
    /// After a move is made, and whenever the board has come to rest: waits for rest, looks at the goals, and
    /// sees to it that a move is possible. With `removeMove` it costs one.
    Promise<> OnMove(bool removeMove);

    Event<> OnMoveEvent;
    Event<CellView*, CellView*> OnPlayerActionStartEvent;
    Event<> OnPlayerActionBeforeCollectEvent;
    Event<> OnPlayerActionEndEvent;

    // --- Coming to rest ---

    /// Use RunningAction, which lets go by itself.
    void AddCurrentAction(ActionName name);
    void RemoveCurrentAction(ActionName name);
    bool IsAllActionsComplete() const;
    Promise<> OnAllActionsComplete();
    std::string DescribeRunningActions() const;

    /// A level that begins with the board as it is now.
    Keep<LevelData> CreateNewLevelDataFromProgress() const;

    // --- What chips ask and tell ---

    void CountCollected(ChipType type, int count);
    void CountCollected(ChipType type, int count, int gridIndex);

    /// Are bombs as strong as the player's collections made them? Otherwise all are plain.
    virtual bool HasUpgradedBombs() const;

    void OnDestroyed() override;

protected:
    /// What a person needs to play: touches and hints.
    virtual void AddPlayer();
    virtual void CheckGoals();
    void Finish(bool isWin);
    /// The section after the current one is to be played.
    Promise<> ChangeGrid();
    virtual Promise<> OnCurrentGridIndexChange(int index);
    void OnPlayerActionStart(CellView* cellFrom, CellView* cellTo);
    void OnPlayerActionBeforeCollect(bool isSuccess);
    void OnPlayerActionEnd(bool isSuccess);

private:
    static constexpr float GRID_MOVE_TIME = 1.7f;

    Promise<> Show();
    void OnSecond();
    Promise<> CheckAfterRest();
    Vector3 GetPositionByIndex(int index) const;

    Keep<GameStats> _stats;
    Ref<SectionsContainerView> _sectionsContainer;
    Ref<ChipsFactory> _factory;
    Keep<::CombinationFinder> _combinationFinder;
    Keep<::SwapController> _swapController;
    Keep<CheckMoveEfficiencyHelper> _moveEfficiencyHelper;
    Ref<::TouchController> _touchController;
    Keep<CombinationHelperController> _hints;
    std::vector<ActionName> _currentActions;
    Promise<> _afterRest;
    bool _waitsForRest = false; ///< whoever comes now joins the check that will follow
    Tween _gridMove;
    bool _started = false;
    bool _isFinished = false;
};
