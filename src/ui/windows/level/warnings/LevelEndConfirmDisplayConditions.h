#pragma once

#include "engine/data/EnumText.h"

#include <vector>

struct LevelStakes;

/// Decides which warnings a player gets before giving up a level, and in which order.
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

    /// Returns those of `possiblePanels` that apply now, in the order in which the player gets them.
    static Panels GetProperConditions(const Panels& possiblePanels, const LevelStakes& stakes);
};

ENUM_NAMES(LevelEndConfirmDisplayConditions::LevelEndPanel, ENUM_NAME(Default), ENUM_NAME(Lives),
           ENUM_NAME(MiceBonus), ENUM_NAME(EndlessLives), ENUM_NAME(CollectOffer),
           ENUM_NAME(CollectOfferReward), ENUM_NAME(CollectOfferWithMiceBonus), ENUM_NAME(MidnightRace),
           ENUM_NAME(FireHunger), ENUM_NAME(FireHungerWithMiceBonus));
