#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Promise.h"

#include <vector>

class CellView;
class Object;
class PlayfieldView;

/// The finale of a won level, between the last move and the window. The player's input is locked meanwhile.
/// Headless boards and test levels have none.
class SuperBoomControllerAbstract : public Counted {
public:
    explicit SuperBoomControllerAbstract(PlayfieldView* playfield)
        : _playfield(playfield) {}

    /// Resolved when it is over, in whatever way. It runs once.
    Promise<> Run();

protected:
    virtual const char* LockKey() const = 0;
    virtual Promise<> Play() = 0;
    /// The board comes to rest, the cook leaves for the banner, and the music stops.
    Promise<> SetStage();

    Ref<PlayfieldView> _playfield;

private:
    Promise<> RunLocked();

    bool _hasRun = false;
};

/// After the banner every move that is left flies onto the board as a bomb; then all bombs go off, and each
/// pays coins. A tap cuts it short, and costs the player nothing.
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

    /// Holds all that flies, so that a skip ends every flight at once.
    Ref<Object> _flights;
    Promise<> _end;
    int _movesCountWhenLevelComplete = 0;
};

/// Only a banner: the coins were won in play.
class SuperBoomBonusLevelController : public SuperBoomControllerAbstract {
public:
    using SuperBoomControllerAbstract::SuperBoomControllerAbstract;

private:
    const char* LockKey() const override { return "SuperBoomBonusLevelController"; }
    Promise<> Play() override;
};
