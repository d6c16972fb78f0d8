#pragma once

/// Ends chain reactions that would go on for ever, as in a faulty level where all new chips have the same
/// colour. Each action of the player can set off only a limited number of hits, new chips and other effects.
/// What exceeds a limit is left out.
class ChainGuard {
public:
    void OnPlayerAction() { _hits = _cascades = _newChips = _shuffles = 0; }

    bool AllowsCascade() { return ++_cascades <= MostCascades; }
    bool AllowsNewChip() { return ++_newChips <= MostNewChips; }
    bool AllowsShuffleForMatch() { return ++_shuffles <= MostShuffles; }

    /// Calls `hit`, unless the player's action has already set off too many hits. Also limits how many of
    /// them run inside each other, or the stack would overflow.
    template <class F>
    void Hit(F&& hit) {
        if (++_hits > MostHits || _depth >= MostDepth) return;
        const Deeper deeper(_depth);
        hit();
    }

private:
    static constexpr int MostCascades = 150, MostHits = 6000, MostDepth = 150, MostNewChips = 1500,
                         MostShuffles = 10;

    struct Deeper {
        int& depth;
        explicit Deeper(int& counter)
            : depth(++counter) {}
        ~Deeper() { --depth; }
    };

    int _hits = 0, _cascades = 0, _newChips = 0, _shuffles = 0, _depth = 0;
};
