#pragma once

#include "config/StaticCollection.h"
#include "config/items/Drop.h"

/// All drops by number. One that leads back to itself would never end: the entry that does so is cut off
/// here.
class Drops : public StaticCollection<Drop> {
public:
    explicit Drops(Map all = {});

    Drop* GetDrop(int id) const { return Get(id); }

private:
    void CutLoops(int id, std::vector<int>& way, std::vector<int>& done);
};
