#pragma once

#include "core/UpCall.h"
#include "gameplay/level/boosts/BombCells.h"

/// Turns boosters into bombs on the board, which replace plain chips. The boosters are those with which the
/// player begins the level, or those that come with bought moves.
class StartBoostsCreator : public Counted {
public:
    /// Takes the booster from the player's supply, unless it is free. Called when its bomb lies on the board.
    static inline ModelCall<Promise<>(int levelId, int itemId, bool isFree)> Book;

    using Boosts = std::vector<Item*>;

    /// Looks for free cells in the current section. `usedCells` already have a bomb, and the new bombs keep
    /// their distance from them.
    explicit StartBoostsCreator(PlayfieldView* playfield, BombCells::List usedCells = {});

    /// Spreads the boosters over the board as bombs, and takes the paid ones from the player's supply.
    Promise<> RunOnStart(const Boosts& paid, const Boosts& fromAdverts);
    /// Puts each booster onto the board as a bomb, in the cell where it is most useful.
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
    std::vector<Placed> _placed; ///< bombs on the board that haven't been shown yet
};
