/*
 * Checks which warning panels are due when a player leaves a level, given what would be lost.
 * Stakes turns a string of letters into the flags, and GetProperConditions picks from the offered
 * panels those that fit.
 */
#include "ui/windows/level/warnings/LevelEndConfirmDisplayConditions.h"
#include "ui/windows/level/warnings/LevelStakes.h"

#include <gtest/gtest.h>

namespace {
using Conditions = LevelEndConfirmDisplayConditions;
using enum Conditions::LevelEndPanel;

// Each letter found sets one flag and the rest stay false: "MF" means a mouse bonus and fire
// hunger scores.
LevelStakes Stakes(std::string_view letters) {
    const auto has = [&](char letter) { return letters.find(letter) != letters.npos; };
    return {.IsFree = has('B'),
            .IsTutorLevel = has('T'),
            .AreLivesEternal = has('E'),
            .HasMouseBonus = has('M'),
            .HasCollectedForOffer = has('C'),
            .WouldBeAbleToCollectOfferReward = has('W'),
            .HasMidnightScores = has('N'),
            .HasFireHungerScores = has('F'),
            .HasMouseRaceActive = has('R')};
}
} // namespace

TEST(LevelWarnings, EachLossIsToldOnceAndInOrder) {
    const Conditions::Panels all{FireHungerWithMiceBonus,
                                 FireHunger,
                                 MidnightRace,
                                 CollectOfferWithMiceBonus,
                                 CollectOfferReward,
                                 CollectOffer,
                                 EndlessLives,
                                 MiceBonus,
                                 Lives,
                                 Default};
    // A mouse bonus is told together with another loss where it can be. In "MF" it joins fire
    // hunger; in "MFC" it joins the offer and fire hunger stands alone. With "R" it is also told
    // by itself. A free level leaves out all these losses, and a tutor level those of the bonus
    // and the offer.
    const std::pair<const char*, Conditions::Panels> cases[] = {
        {"", {Default, Lives}},
        {"E", {Default, EndlessLives}},
        {"BMCWNFR", {Default, EndlessLives}},
        {"M", {Default, Lives, MiceBonus}},
        {"MT", {Default, Lives}},
        {"MCT", {Default, Lives}},
        {"MF", {Default, Lives, FireHungerWithMiceBonus}},
        {"MFC", {Default, Lives, CollectOfferWithMiceBonus, FireHunger}},
        {"MN", {Default, Lives, MidnightRace}},
        {"MCR", {Default, Lives, MiceBonus, CollectOfferWithMiceBonus}},
        {"C", {Default, Lives, CollectOffer}},
        {"CW", {Default, Lives, CollectOfferReward}},
        {"MCW", {Default, Lives, CollectOfferWithMiceBonus, CollectOfferReward}},
        {"NF", {Default, Lives, MidnightRace, FireHunger}},
    };
    for (const auto& [letters, due] : cases)
        EXPECT_EQ(Conditions::GetProperConditions(all, Stakes(letters)), due) << letters;

    // Default and Lives are not offered here and so do not appear; EndlessLives is offered but not
    // due without "E".
    EXPECT_EQ(Conditions::GetProperConditions({MiceBonus, EndlessLives}, Stakes("M")),
              Conditions::Panels{MiceBonus});
}
