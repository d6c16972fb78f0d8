#pragma once

#include "config/StaticCollection.h"

/// How strongly propellers prefer one kind of chips as their target. `Weights` has a value named "default",
/// and others for certain states of such a chip.
class PropellerWeight : public StaticCollectionItemCode {
public:
    std::string Name;
    OrderedMap<std::string, int> Weights;

    int Default() const { return Weights.Get("default"); }
    int GetWeight(const std::string& name) const { return Weights.Get(name, Default()); }

    RECORD(PropellerWeight);
};

class PropellerWeightsData : public StaticCollectionCode<PropellerWeight> {
public:
    explicit PropellerWeightsData(Map all = {});
};
