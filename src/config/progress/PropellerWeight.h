#pragma once

#include "config/StaticCollection.h"

/// How much a propeller wants to fly to a kind of chips, by the state of the chip.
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
