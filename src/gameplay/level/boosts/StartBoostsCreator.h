#pragma once

#include "core/UpCall.h"
#include "gameplay/level/boosts/BombCells.h"

/// Turns boosters into bombs on the board, which replace plain chips. The boosters are those with which the
/// player begins the level, or those that come with bought moves.
class StartBoostsCreator : public Counted {
public:
    /// Sends the LevelStartUseBoostOperation for a booster. Called after the booster's bomb was put onto the
    /// board.
    static inline ModelCall<Promise<>(int levelId, int itemId, bool isFree)> Book;

    using Boosts = std::vector<Item*>;

    /// Looks for cells of the current section that can get a bomb. `usedCells` already have one: `RunOnStart`
    /// prefers cells at some distance from them.
    explicit StartBoostsCreator(PlayfieldView* playfield, BombCells::List usedCells = {});

    /// Spreads the boosters over the board as bombs, and books their use.
    Promise<> RunOnStart(const Boosts& paid, const Boosts& fromAdverts);
    /// Puts the boosters onto the board as bombs, if possible where they are most useful.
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
    std::vector<Placed> _placed; ///< new bombs for the next call of `ShowAll`
};
