#pragma once

#include "core/BoostType.h"
#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

class BoostView;

/// Runs one use of a booster: an animation in which it hits, moves or shuffles chips. The player's touches
/// are ignored meanwhile. On a headless board, the booster has its effect at once.
class BoostHandlerAbstract : public Counted {
public:
    using Cells = std::vector<Ref<CellView>>;

    BoostHandlerAbstract(PlayfieldView* playfield, BoostType type, const char* lockKey)
        : _playfield(playfield)
        , _type(type)
        , _lockKey(lockKey) {}
    /// Creates the handler for this type of booster. Null if such a booster does nothing on the board.
    static Keep<BoostHandlerAbstract> For(PlayfieldView* playfield, BoostType type);

    /// Uses the booster on these cells. Resolved when its animation is over, while chips may still be
    /// falling.
    Promise<> Run(Cells cells);

protected:
    virtual Promise<> Work(Cells cells) = 0;

    /// Shows the booster at this position of the current section, until `Run` ends. Null if the board is
    /// headless or the booster has no template.
    Ref<BoostView> Show(Vector2 place);
    static Promise<> Play(Ref<BoostView> view, const std::string& clip, bool loop = false);
    /// Moves the booster's figure to this position, at constant speed.
    static Promise<> Move(Ref<BoostView> view, Vector2 place, float seconds);
    Promise<> Wait(float seconds) const;

    Ref<PlayfieldView> _playfield;

private:
    BoostType _type;
    const char* _lockKey;
    std::vector<Ref<Object>> _views;
};

/// The spoon: hits one cell.
class BoostChipRemoveHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
};

/// The knife: hits a whole row, from left to right.
class BoostRowRemoveHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
};

/// The fork: hits a whole column, from the top down.
class BoostColumnRemoveHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
};

/// The oven mitts: swap two chips anywhere on the board, even if that makes no match.
class BoostGloveHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
    Promise<> CollectChipAndMoveTo(Ref<CellView> from, Ref<CellView> to, bool isMirrored);
};

/// The shaker: shuffles the colour chips of the current section.
class BoostShakerHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
};
