#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <optional>

class AbstractAnimationController;
class PlayfieldView;

/// The cook who watches the level from her window. She frets over the last moves, is sad when none is left,
/// and glad of new ones.
class CookView : public Component {
    COMPONENT(CookView, Component)

public:
    void Init(PlayfieldView* playfieldView);
    void Show();
    /// She ducks out of her window.
    Promise<> Hide();

    void Happy() { Feel({"to_happy", "happy", "idle"}, {"to_happy", "happy"}); }
    void Shoked() { Feel({"to_shoked", "shoked"}, {"to_shoked", "shoked"}); }
    void Sad() { Feel({"to_sad", "sad"}, {"to_sad", "sad"}); }
    void Idle() { Feel({"idle"}, {"to_happy", "happy", "idle"}); }

private:
    using Clips = std::vector<std::string>;

    /// The last clip repeats.
    void Feel(Clips clips, const Clips& unlessPlaying);
    void OnMoves(int moves);
    AbstractAnimationController* Figure() const;

    std::optional<Vector3> _basePosition;
    Subscription _moves;
    Tween _ducking;
    int _lastMoves = 0;
};
