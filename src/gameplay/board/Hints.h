#pragma once

#include "core/UpCall.h"
#include "engine/core/Event.h"
#include "gameplay/board/CombinationCandidate.h"

#include <optional>

class PlayfieldView;

/// Chooses a move as a hint when the player hasn't moved for a while. BoardShow draws the hint.
class CombinationHelperController : public Counted {
public:
    static constexpr float HINT_DELAY_TIME = 3; ///< seconds for which the board rests before a hint appears
    static constexpr float ShowSeconds = 4;

    /// True if the player has switched hints off in the settings.
    static inline ModelCall<bool()> AreHintsOff;

    explicit CombinationHelperController(PlayfieldView* playfieldView);

    /// The move that is shown as a hint now, or null if there is none.
    const CombinationCandidate* Hint() const { return _hint ? &*_hint : nullptr; }
    /// Raised when a hint appears or disappears.
    Event<> OnHint;

    /// Removes the present hint. The next one can appear after HINT_DELAY_TIME.
    void ResetHintTimer();

private:
    void OnFrame();
    void ShowHint();

    Ref<PlayfieldView> _playfieldView;
    double _nextChange = 0;
    std::optional<CombinationCandidate> _hint;
};
