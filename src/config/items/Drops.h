#pragma once

#include "config/StaticCollection.h"
#include "config/items/Drop.h"

/// All tables of random rewards, by number. A table that contains itself, or that has far too many entries
/// with all tables inside it, could not be opened. The constructor therefore empties the entries that cause
/// this.
class Drops : public StaticCollection<Drop> {
public:
    explicit Drops(Map all = {});

    Drop* GetDrop(int id) const { return Get(id); }

private:
    /// The size of a table, together with all tables inside it.
    struct Extent {
        int Depth = 1, Entries = 0;
    };
    Extent CutEndless(int id, std::vector<int>& way, std::unordered_map<int, Extent>& measured);
};
