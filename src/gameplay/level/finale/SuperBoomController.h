#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Promise.h"

#include <vector>

class CellView;
class Object;
class PlayfieldView;

/// Runs the finale of a won level, which comes before the window with the result. Headless boards and test
/// levels have no finale.
class SuperBoomControllerAbstract : public Counted {
public:
    explicit SuperBoomControllerAbstract(PlayfieldView* playfield)
        : _playfield(playfield) {}

    /// Runs the finale. Resolved when it is over, even if it has failed or the player has skipped it. A
    /// second call does nothing.
    Promise<> Run();

protected:
    virtual const char* LockKey() const = 0;
    virtual Promise<> Play() = 0;
    /// Prepares the finale: waits until the board rests, lets the cook leave the panel, and stops the music.
    Promise<> SetStage();

    Ref<PlayfieldView> _playfield;

private:
    Promise<> RunLocked();

    bool _hasRun = false;
};

/// The finale of an ordinary level. After a banner, the moves that are left fly onto the board as bombs. Then
/// all bombs go off, and pay coins. A player who skips this still gets the coins for all moves that were
/// left.
class SuperBoomController : public SuperBoomControllerAbstract {
public:
    using SuperBoomControllerAbstract::SuperBoomControllerAbstract;

    void Skip();

private:
    const char* LockKey() const override { return "SuperBoomController"; }
    Promise<> Play() override;
    Promise<> Celebrate();
    Promise<> FlyAllBombs();
    Promise<> FlyOneBomb(Ref<CellView> cell, float delay);
    Promise<> ExplodeAllBombsIterated();
    Promise<> DropMoney(Vector3 from);

    /// The parent of the flying moves and coins. When the player skips the finale, this object is destroyed,
    /// which ends their flights at once.
    Ref<Object> _flights;
    Promise<> _end;
    int _movesCountWhenLevelComplete = 0;
};

/// The finale of a bonus level. It shows only a banner, because the player has earned all coins during play.
class SuperBoomBonusLevelController : public SuperBoomControllerAbstract {
public:
    using SuperBoomControllerAbstract::SuperBoomControllerAbstract;

private:
    const char* LockKey() const override { return "SuperBoomBonusLevelController"; }
    Promise<> Play() override;
};
