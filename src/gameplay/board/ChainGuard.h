#pragma once

/// Ends chain reactions that would never end by themselves. Levels are downloaded, and one that drops a
/// single colour, or nothing but bombs, would keep the board busy for ever, or run a headless one out of
/// stack. Each action of the player may set off far more than any sound level does; beyond that, hits,
/// matches, new chips and shuffles that only bring a match are left out until the next action.
class ChainGuard {
public:
    void OnPlayerAction() { _hits = _cascades = _newChips = _shuffles = 0; }

    bool AllowsCascade() { return ++_cascades <= MostCascades; }
    bool AllowsNewChip() { return ++_newChips <= MostNewChips; }
    bool AllowsShuffleForMatch() { return ++_shuffles <= MostShuffles; }

    /// Runs the hit unless it is one too many, or too deep inside others.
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
