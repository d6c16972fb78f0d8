#pragma once

#include "config/StaticCollection.h"
#include "config/items/Drop.h"

/// All drops by number. To open one that leads back to itself, or unfolds to more than any reward, would
/// never end: the entry that does so is cut off here.
class Drops : public StaticCollection<Drop> {
public:
    explicit Drops(Map all = {});

    Drop* GetDrop(int id) const { return Get(id); }

private:
    /// Of a drop with all that it leads to.
    struct Extent {
        int Depth = 1, Entries = 0;
    };
    Extent CutEndless(int id, std::vector<int>& way, std::unordered_map<int, Extent>& measured);
};
