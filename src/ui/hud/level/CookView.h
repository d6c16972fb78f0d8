#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <optional>

class AbstractAnimationController;
class PlayfieldView;

/// The animated cook above the board. Her mood depends on the number of moves that are left.
class CookView : public Component {
    COMPONENT(CookView, Component)

public:
    void Init(PlayfieldView* playfieldView);
    void Show();
    /// Moves the cook down, out of the player's sight. Resolved when she is gone.
    Promise<> Hide();

    void Happy() { Feel({"to_happy", "happy", "idle"}, {"to_happy", "happy"}); }
    void Shoked() { Feel({"to_shoked", "shoked"}, {"to_shoked", "shoked"}); }
    void Sad() { Feel({"to_sad", "sad"}, {"to_sad", "sad"}); }
    void Idle() { Feel({"idle"}, {"to_happy", "happy", "idle"}); }

private:
    using Clips = std::vector<std::string>;

    /// Plays these clips one after another, and then repeats the last one. Does nothing while a clip of
    /// `unlessPlaying` plays.
    void Feel(Clips clips, const Clips& unlessPlaying);
    void OnMoves(int moves);
    AbstractAnimationController* Figure() const;

    std::optional<Vector3> _basePosition;
    Subscription _moves;
    Tween _ducking;
    int _lastMoves = 0;
};
