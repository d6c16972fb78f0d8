/*
 * Turns the stakes of the level into an ordered list of warnings. Each warning has a row with its
 * condition in a table, and the result keeps the rows that hold and that the caller offers.
 */
#include "ui/windows/level/warnings/LevelEndConfirmDisplayConditions.h"

#include "ui/windows/level/warnings/LevelStakes.h"

LevelEndConfirmDisplayConditions::Panels
LevelEndConfirmDisplayConditions::GetProperConditions(const Panels& possiblePanels,
                                                      const LevelStakes& stakes) {
    using enum LevelEndPanel;
    const bool canLose = !stakes.IsFree;
    const bool mouse = stakes.HasMouseBonus, chips = stakes.HasCollectedForOffer,
               fire = stakes.HasFireHungerScores;
    const bool mouseLeaves = canLose && mouse && !stakes.IsTutorLevel;
    // In these cases, another warning also mentions the mouse bonus.
    const bool isMouseMentioned = chips || stakes.HasMidnightScores || fire;

    // The order of the rows is the order of the result; the enum's numbers and the order of
    // `possiblePanels` play no part. With chips, a mouse bonus and the fire event, but no mouse
    // race, a level that can be lost and isn't a tutorial gets CollectOfferWithMiceBonus and
    // FireHunger, so the mouse is mentioned once.
    const std::pair<LevelEndPanel, bool> conditions[] = {
        {Default, true},
        {Lives, canLose && !stakes.AreLivesEternal},
        {EndlessLives, !canLose || stakes.AreLivesEternal},
        {MiceBonus, mouseLeaves && (stakes.HasMouseRaceActive || !isMouseMentioned)},
        {CollectOffer, canLose && chips && !mouse && !stakes.WouldBeAbleToCollectOfferReward},
        {CollectOfferWithMiceBonus, mouseLeaves && chips},
        {CollectOfferReward, canLose && stakes.WouldBeAbleToCollectOfferReward},
        {MidnightRace, canLose && stakes.HasMidnightScores},
        {FireHunger, canLose && fire && (!mouse || chips)},
        {FireHungerWithMiceBonus, canLose && fire && mouse && !chips},
    };
    Panels due;
    for (const auto& [panel, holds] : conditions)
        if (holds && std::ranges::count(possiblePanels, panel) > 0) due.push_back(panel);
    return due;
}
