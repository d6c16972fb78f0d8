#pragma once

#include "core/UpCall.h"
#include "gameplay/level/boosts/BombCells.h"

/// Turns boosters into bombs on the board, each in the place of a plain chip: those that the player brings
/// into a level, and those that come with bought moves. All lie there at once; they show themselves in turn.
class StartBoostsCreator : public Counted {
public:
    /// The server charges a booster that lies on the board, unless it is free.
    static inline ModelCall<Promise<>(int levelId, int itemId, bool isFree)> Book;

    using Boosts = std::vector<Item*>;

    /// The new bombs keep their distance from those in `usedCells` too.
    explicit StartBoostsCreator(PlayfieldView* playfield, BombCells::List usedCells = {});

    /// Spreads them over the board and tells the server of each, which charges the paid ones.
    Promise<> RunOnStart(const Boosts& paid, const Boosts& fromAdverts);
    /// Puts them where they help most.
    Promise<> RunOnBestPositions(const Boosts& boosts);

private:
    struct Placed {
        Ref<ChipBaseView> bomb;
        Item* item;
        bool isFree;
    };

    bool MayPlace(const Item* item) const;
    void Place(Item* item, CellView* cell, ChipType kind, bool isFree);
    Promise<> ShowAll(bool needReport);
    Promise<> Report(Placed placed);

    Ref<PlayfieldView> _playfield;
    BombCells _cells;
    std::vector<Placed> _placed; ///< and not shown yet
};
