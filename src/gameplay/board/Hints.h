#pragma once

#include "core/UpCall.h"
#include "engine/core/Event.h"
#include "gameplay/board/CombinationCandidate.h"

#include <optional>

class PlayfieldView;

/// Hints at the best move when the player has not moved for a while. It says what to show and when; whoever
/// draws the board frames the cells and lets the chip that has to be moved wiggle.
class CombinationHelperController : public Counted {
public:
    static constexpr float HINT_DELAY_TIME = 3; ///< of a resting board
    static constexpr float ShowSeconds = 4;

    /// The player has switched hints off.
    static inline ModelCall<bool()> AreHintsOff;

    explicit CombinationHelperController(PlayfieldView* playfieldView);

    /// The move that is being shown, null in between.
    const CombinationCandidate* Hint() const { return _hint ? &*_hint : nullptr; }
    /// Raised when Hint has changed.
    Event<> OnHint;

    /// Takes the hint away and begins to wait anew.
    void ResetHintTimer();

private:
    void OnFrame();
    void ShowHint();

    Ref<PlayfieldView> _playfieldView;
    double _nextChange = 0;
    std::optional<CombinationCandidate> _hint;
};
