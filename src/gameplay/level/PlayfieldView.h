#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/time/Tween.h"
#include "gameplay/board/ChainGuard.h"
#include "gameplay/board/RunningAction.h"

class BoardLook;
class CellView;
class CheckMoveEfficiencyHelper;
class ChipsContainerView;
class ChipsFactory;
class CombinationFinder;
class GameStats;
class GridView;
class CombinationHelperController;
class Item;
class LevelData;
class LevelTutorsController;
class SectionsContainerView;
class SoundManager;
class SuperBoomControllerAbstract;
class SwapController;
class TouchController;

/// Runs one attempt at a level. This class owns the board with its sections, and controllers such as those
/// for touches and matches. After each move it waits until the board rests, and then checks the goals.
class PlayfieldView : public Component {
    COMPONENT(PlayfieldView, Component)
public:
    PlayfieldView();
    ~PlayfieldView() override;

    /// Begins the attempt. Resolved when the board is on the screen, the level's lesson is over, and the
    /// bombs that the player brings along lie on the board.
    virtual Promise<> StartGame(Keep<GameStats> stats);
    bool Started() const { return _started; }
    /// True when the attempt is over.
    bool IsFinished() const { return _isFinished; }
    /// True if the attempt is over, if all goals are reached, or if no move is left.
    bool IsDecided() const;
    /// Raised when the level is won or lost, after the finale if it was won. The result is in `Stats()`. Also
    /// raised, without a result, when the player leaves a bonus level. The event may come again, because a
    /// lost attempt goes on if the player gets more moves.
    Event<> OnLevelEnd;
    /// Lets a lost attempt go on, because the player has got more moves. The caller adds these moves to
    /// `Stats()` before this call, or in the same frame.
    void OnAddMoves();
    /// Stops the clock and the checks of the goals, because the player leaves the level. Doesn't set the
    /// result.
    void OnEndBonusLevel();

    const Keep<GameStats>& Stats() const { return _stats; }
    LevelData* Level() const;
    /// The level's name in log messages, such as "Level 12".
    std::string Place() const;
    /// True during the finale of a won level.
    Observable<bool> IsSuperBoomActive;

    const Ref<SectionsContainerView>& SectionsContainer() const { return _sectionsContainer; }
    const Ref<ChipsFactory>& Factory() const { return _factory; }
    const Keep<::CombinationFinder>& CombinationFinder() const { return _combinationFinder; }
    const Keep<::SwapController>& SwapController() const { return _swapController; }
    const Keep<CheckMoveEfficiencyHelper>& MoveEfficiencyHelper() const { return _moveEfficiencyHelper; }
    /// True if a report of every move is kept.
    virtual bool RecordsMoves() const;
    /// Null if no person plays on this board.
    const Ref<::TouchController>& TouchController() const { return _touchController; }
    const Keep<LevelTutorsController>& TutorController() const { return _tutorController; }
    bool IsLessonRunning() const;
    /// Null if the player has switched hints off, or if no person plays on this board.
    const Keep<CombinationHelperController>& Hints() const { return _hints; }
    virtual GridView* AddSection(Object* object) const;
    /// The section that is played now.
    GridView* Grid() const;
    int CurrentGridIndex() const;
    const Ref<ChipsContainerView>& ChipsContainer() const;

    /// The component that draws the floor and the background of the board. Null if the board isn't drawn.
    BoardLook* Look() const;
    /// Returns `Game::Sound`, or null when the board must be silent, such as after the finale of a won level.
    static SoundManager* Sounds();
    /// Fits the board between the panels above and below it.
    virtual void OnScreenResize();
    /// Darkens the background of the board. `HideFade` makes it light again.
    void ShowFade() const;
    void HideFade() const;
    /// Resolved after so many seconds, or at once on a headless board. Never resolved if the board is
    /// destroyed before that.
    Promise<> Wait(float seconds);

    // --- Moves of the player ---

    /// Swaps two chips for the player. Resolved when the swap has made a match or set off a bomb, and
    /// rejected if the swap has no effect or if another one is running.
    Promise<> PlayerSwap(CellView* cellFrom, CellView* cellTo);
    /// Sets off the bomb in a cell. Resolved when it has gone off.
    Promise<> PlayerTap(CellView* cell);
    /// Uses a booster on the cells that the player chose, or adds `count` moves if the item stands for moves.
    /// This doesn't cost the player a move.
    Promise<> BoostUse(const Item* item, int count, std::vector<Ref<CellView>> cells = {});
    /// Waits until the board rests, checks the goals, and shuffles the chips if no move is possible. With
    /// `removeMove`, first takes one off the moves that are left, except in a level against the clock.
    Promise<> OnMove(bool removeMove);

    Event<> OnMoveEvent;
    Event<CellView*, CellView*> OnPlayerActionStartEvent;
    Event<> OnPlayerActionBeforeCollectEvent;
    Event<> OnPlayerActionEndEvent;

    // --- Coming to rest ---

    /// Adds an action for which the end of the turn must wait. Don't call this: create a RunningAction, which
    /// also removes the action.
    virtual void AddCurrentAction(ActionName name);
    virtual void RemoveCurrentAction(ActionName name);
    bool IsAllActionsComplete() const;
    /// Resolved when the board has come to rest.
    Promise<> OnAllActionsComplete();
    std::string DescribeRunningActions() const;
    void LogAllForDebug() const;

    /// Copies the level, but with the chips that lie on the board now, and with what the goals still need.
    Keep<LevelData> CreateNewLevelDataFromProgress() const;

    // --- Functions for chips ---

    ChainGuard Chains;
    void CountCollected(ChipType type, int count);
    void CountCollected(ChipType type, int count, int gridIndex);

    /// True if bombs have the level to which the player has upgraded them. Otherwise all bombs have level 1.
    virtual bool HasUpgradedBombs() const;

    void OnDestroyed() override;

protected:
    /// Creates the sections, but no controllers that let the level be played.
    void Build(Keep<GameStats> stats, Keep<::CombinationFinder> finder);
    /// Adds what only a person needs, such as touches and hints.
    virtual void AddPlayer();
    virtual void CheckGoals();
    Promise<> Finish(bool isWin);
    /// Changes to the next section, because the goals of the current one are reached.
    Promise<> ChangeGrid();
    virtual Promise<> OnCurrentGridIndexChange(int index);
    void OnPlayerActionStart(CellView* cellFrom, CellView* cellTo);
    void OnPlayerActionBeforeCollect(bool isSuccess);
    void OnPlayerActionEnd(bool isSuccess);

private:
    static constexpr float GRID_MOVE_TIME = 1.7f;

    /// True after the board was destroyed. A coroutine that was waiting may still continue then.
    bool IsGone() const { return !_combinationFinder; }

    Promise<> Show();
    Promise<> Begin();
    void OnSecond();
    void SaveAttempt();
    void RecalculateMoveEfficiencyHelper() const;
    void BuyMoves(int count);
    Promise<> CheckAfterRest();
    Promise<> WaitForNextLook();
    Vector3 GetPositionByIndex(int index) const;
    void PutInPlace();

    Keep<GameStats> _stats;
    Ref<SectionsContainerView> _sectionsContainer;
    Ref<ChipsFactory> _factory;
    Keep<::CombinationFinder> _combinationFinder;
    Keep<::SwapController> _swapController;
    Keep<CheckMoveEfficiencyHelper> _moveEfficiencyHelper;
    Ref<::TouchController> _touchController;
    Keep<CombinationHelperController> _hints;
    Keep<LevelTutorsController> _tutorController;
    Keep<SuperBoomControllerAbstract> _superBoomController;
    Subscription _timer;
    std::vector<ActionName> _currentActions;
    Promise<> _afterRest;
    Promise<> _nextLook; ///< resolved when `OnAllActionsComplete` looks at the board again
    /// True while a call of `CheckAfterRest` has yet to check the goals, so that no second call begins.
    bool _waitsForRest = false;
    Tween _gridMove;
    float _gridMoveShare = 1; ///< share of the way from the former section to the current one
    bool _started = false;
    bool _isFinished = false;
};
