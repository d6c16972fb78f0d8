#pragma once

#include "engine/core/Event.h"
#include "engine/time/DelayedCall.h"
#include "gameplay/board/CombinationCandidate.h"

#include <optional>

class PlayfieldView;

/// Hints at the best move when the player has not moved for a while. It says what to show and when; whoever
/// draws the board frames the cells and lets the chip that has to be moved wiggle.
class CombinationHelperController : public Counted {
public:
    static constexpr float HINT_DELAY_TIME = 3; ///< of a resting board
    static constexpr float ShowSeconds = 4;

    /// The player's own setting; the profile puts it here.
    static inline bool (*ReadIsHintsOn)() = nullptr;

    explicit CombinationHelperController(PlayfieldView* playfieldView);

    /// The move that is being shown, null in between.
    const CombinationCandidate* Hint() const { return _hint ? &*_hint : nullptr; }
    /// Raised when Hint has changed.
    Event<> OnHint;

    /// Takes the hint away and begins to wait anew, from when the board has come to rest.
    void ResetHintTimer();

private:
    void ShowHint();
    void Set(std::optional<CombinationCandidate> hint);
    bool IsOff() const;

    Ref<PlayfieldView> _playfieldView;
    DelayedCall _hintTimer;
    std::optional<CombinationCandidate> _hint;
    bool _waitsForRest = false;
};
