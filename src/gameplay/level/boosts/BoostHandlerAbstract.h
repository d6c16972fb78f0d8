#pragma once

#include "core/BoostType.h"
#include "engine/core/Promise.h"
#include "gameplay/board/CellView.h"

class BoostView;

/// One use of a booster: a short scene that hits, moves or shuffles chips while the player's input is locked.
/// Without a look, and on a headless board, it does the same at once.
class BoostHandlerAbstract : public Counted {
public:
    using Cells = std::vector<Ref<CellView>>;

    BoostHandlerAbstract(PlayfieldView* playfield, BoostType type, const char* lockKey)
        : _playfield(playfield)
        , _type(type)
        , _lockKey(lockKey) {}
    /// Null for a booster that does nothing on the board.
    static Keep<BoostHandlerAbstract> For(PlayfieldView* playfield, BoostType type);

    /// Resolved when the booster is gone; what it hit may still be falling.
    Promise<> Run(Cells cells);

protected:
    virtual Promise<> Work(Cells cells) = 0;

    /// At this place of the current section; null when nothing is to be seen. It goes when the work is done.
    Ref<BoostView> Show(Vector2 place);
    static Promise<> Play(Ref<BoostView> view, const std::string& clip, bool loop = false);
    /// At an even pace.
    static Promise<> Move(Ref<BoostView> view, Vector2 place, float seconds);
    Promise<> Wait(float seconds) const;

    Ref<PlayfieldView> _playfield;

private:
    BoostType _type;
    const char* _lockKey;
    std::vector<Ref<Object>> _views;
};

/// The spoon: one hit on one cell.
class BoostChipRemoveHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
};

/// The knife: the whole row, from the left.
class BoostRowRemoveHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
};

/// The fork: the whole column, from the top. Nothing falls in before it has reached the bottom.
class BoostColumnRemoveHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
};

/// The oven mitts: two chips change places, whether or not that makes a match.
class BoostGloveHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
    Promise<> CollectChipAndMoveTo(Ref<CellView> from, Ref<CellView> to, bool isMirrored);
};

/// Mixes the colours of the current section.
class BoostShakerHandler : public BoostHandlerAbstract {
    using BoostHandlerAbstract::BoostHandlerAbstract;
    Promise<> Work(Cells cells) override;
};
