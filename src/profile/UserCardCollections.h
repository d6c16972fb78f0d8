#pragma once

#include "engine/core/Counted.h"

#include <set>

/// The collections whose reward the player has taken.
class UserCardCollections : public Counted {
public:
    bool IsOppened(int collectionId) const { return _opened.contains(collectionId); }
    void Open(int collectionId) { _opened.insert(collectionId); }

private:
    std::set<int> _opened;
};
