#pragma once

#include "config/StaticCollection.h"
#include "config/items/Drop.h"

/// All tables of random rewards, by number. The constructor disables entries by which a table would contain
/// itself or grow too large.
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
