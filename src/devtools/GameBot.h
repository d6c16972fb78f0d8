#pragma once

#include "engine/core/Counted.h"

class PlayfieldView;

/// Plays a level by itself, one move after the other.
class GameBot : public Counted {
public:
    explicit GameBot(PlayfieldView* playfieldView);

    /// On a headless board chips fall only when they are told to: lets everything fall, fill up and match
    /// until nothing changes.
    void Tick();

private:
    bool MoveAll();
    bool MoveOnce();

    Ref<PlayfieldView> _playfieldView;
};
