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

/// One attempt at a level. It owns the board with its sections and the controllers that play it, counts the
/// moves, and after every action waits for the board to come to rest: then it looks at the goals, goes down
/// to the next section, or ends the attempt.
class PlayfieldView : public Component {
    COMPONENT(PlayfieldView, Component)
public:
    PlayfieldView();
    ~PlayfieldView() override;

    /// Resolved when the board has come in, its lesson is over, and all bombs of the start lie on it.
    virtual Promise<> StartGame(Keep<GameStats> stats);
    bool Started() const { return _started; }
    /// Won or lost.
    bool IsFinished() const { return _isFinished; }
    /// The same, or about to be: the board may still settle.
    bool IsDecided() const;
    /// Raised when the attempt is over, after the finale of a won one; its result stands in the statistics.
    /// More moves open a lost attempt again.
    Event<> OnLevelEnd;
    /// Whoever calls it adds the moves, before or within the same frame.
    void OnAddMoves();
    /// The player leaves: the clock stops, and nothing is decided any more.
    void OnEndBonusLevel();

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
    const Keep<LevelTutorsController>& TutorController() const { return _tutorController; }
    bool IsLessonRunning() const;
    /// Null when the player wants no hints.
    const Keep<CombinationHelperController>& Hints() const { return _hints; }
    virtual GridView* AddSection(Object* object) const;
    /// The section that is played now.
    GridView* Grid() const;
    int CurrentGridIndex() const;
    const Ref<ChipsContainerView>& ChipsContainer() const;

    /// Null on a headless board.
    BoardLook* Look() const;
    /// For what the running level's board says. Null where nobody hears it: on a headless board, and once the
    /// level is won and its finale over or skipped.
    static SoundManager* Sounds();
    /// Fits the board between the panels above and below it, with the current section in the middle.
    virtual void OnScreenResize();
    /// Darkens what lies behind the board, and lets it come back.
    void ShowFade() const;
    void HideFade() const;
    /// So many seconds of the board's time. Never over when the board goes first.
    Promise<> Wait(float seconds);

    // --- What the player does ---

    /// Swaps two chips as a move of the player, with all that belongs to it. Resolved when the swap made
    /// something, rejected when it is void or another one runs.
    Promise<> PlayerSwap(CellView* cellFrom, CellView* cellTo);
    /// Sets off the bomb in a cell. Resolved when it has gone off.
    Promise<> PlayerTap(CellView* cell);
    /// A booster on the cells that the player chose, or `count` bought moves. Neither costs a move.
    Promise<> BoostUse(const Item* item, int count, std::vector<Ref<CellView>> cells = {});
    /// After a move is made, and whenever the board has come to rest: waits for rest, looks at the goals, and
    /// sees to it that a move is possible. With `removeMove` it costs one.
    Promise<> OnMove(bool removeMove);

    Event<> OnMoveEvent;
    Event<CellView*, CellView*> OnPlayerActionStartEvent;
    Event<> OnPlayerActionBeforeCollectEvent;
    Event<> OnPlayerActionEndEvent;

    // --- Coming to rest ---

    /// Use RunningAction, which lets go by itself.
    virtual void AddCurrentAction(ActionName name);
    virtual void RemoveCurrentAction(ActionName name);
    bool IsAllActionsComplete() const;
    /// Whoever waits hears it in the same frame: what turns after a move has turned before the next.
    Promise<> OnAllActionsComplete();
    std::string DescribeRunningActions() const;
    void LogAllForDebug() const;

    /// A level that begins with the board as it is now.
    Keep<LevelData> CreateNewLevelDataFromProgress() const;

    // --- What chips ask and tell ---

    ChainGuard Chains;
    void CountCollected(ChipType type, int count);
    void CountCollected(ChipType type, int count, int gridIndex);

    /// Are bombs as strong as the player's collections made them? Otherwise all are plain.
    virtual bool HasUpgradedBombs() const;

    void OnDestroyed() override;

protected:
    /// The sections with their chips, and nothing that plays them yet.
    void Build(Keep<GameStats> stats, Keep<::CombinationFinder> finder);
    /// What a person needs to play: touches and hints.
    virtual void AddPlayer();
    virtual void CheckGoals();
    Promise<> Finish(bool isWin);
    /// The section after the current one is to be played.
    Promise<> ChangeGrid();
    virtual Promise<> OnCurrentGridIndexChange(int index);
    void OnPlayerActionStart(CellView* cellFrom, CellView* cellTo);
    void OnPlayerActionBeforeCollect(bool isSuccess);
    void OnPlayerActionEnd(bool isSuccess);

private:
    static constexpr float GRID_MOVE_TIME = 1.7f;

    /// Destroyed: chains that the ending chips have woken still come here.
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
    Promise<> _nextLook;        ///< when those who wait for rest look again
    bool _waitsForRest = false; ///< whoever comes now joins the check that will follow
    Tween _gridMove;
    float _gridMoveShare = 1; ///< of the way from the section before
    bool _started = false;
    bool _isFinished = false;
};
