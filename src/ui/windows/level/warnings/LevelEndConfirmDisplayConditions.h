#pragma once

#include "engine/data/EnumText.h"

#include <vector>

struct LevelStakes;

/// Which warnings are due before a level is given up, and in which order.
class LevelEndConfirmDisplayConditions {
public:
    enum class LevelEndPanel {
        Default = 0,
        Lives = 1,
        MiceBonus = 2,
        EndlessLives = 3,
        CollectOffer = 4,
        CollectOfferReward = 5,
        CollectOfferWithMiceBonus = 6,
        MidnightRace = 7,
        FireHunger = 8,
        FireHungerWithMiceBonus = 9,
    };
    using Panels = std::vector<LevelEndPanel>;

    /// Those of the possible ones that apply, in the order in which they are shown.
    static Panels GetProperConditions(const Panels& possiblePanels, const LevelStakes& stakes);
};

ENUM_NAMES(LevelEndConfirmDisplayConditions::LevelEndPanel, ENUM_NAME(Default), ENUM_NAME(Lives),
           ENUM_NAME(MiceBonus), ENUM_NAME(EndlessLives), ENUM_NAME(CollectOffer),
           ENUM_NAME(CollectOfferReward), ENUM_NAME(CollectOfferWithMiceBonus), ENUM_NAME(MidnightRace),
           ENUM_NAME(FireHunger), ENUM_NAME(FireHungerWithMiceBonus));
