/*
 * Draws the settings of one run at random from a `Dice` and puts them into a sentence for people
 * to read.
 */
#include "devtools/wander/RunSettings.h"

#include "devtools/hand/Dice.h"
#include "foundation/Format.h"
#include "standin/StandInRules.h"

/// Chooses the level at which the player begins. New players, and those who have won all levels, are more
/// frequent than players at any other level.
static int DrawFirstLevel(Dice& dice) {
    const int levels = StandInRules().LastLevel;
    // `levels + 1` stands for a player who has won every level, so both branches can yield it, as
    // they can level 1.
    return dice.OneIn(6) ? dice.OneOf({1, levels + 1}) : 1 + dice.Below(levels + 1);
}

// Members draw from the shared dice in the order the class declares them, whatever the order here,
// so moving or adding one changes what later ones draw. A repeated value, such as 1 in {1, 1, 2,
// 4}, gets more weight.
RunSettings::RunSettings(Dice& dice)
    : firstLevel(DrawFirstLevel(dice))
    , speaksRussian(dice.OneIn(2))
    , screen(dice.OneOf<Vector2Int>({{360, 640}, {360, 800}, {480, 640}, {800, 450}}))
    , framesAPicture(dice.OneOf({1, 1, 2, 4}))
    , isAskedForConsent(dice.OneIn(4))
    , stepsPerMishap(dice.OneOf({8, 25, 25, 100}))
    , stepsPerRestart(dice.OneOf({100, 300, 1000, 10'000}))
    , stepsPerAbsence(dice.OneOf({60, 200, 600}))
    , stepsPerGift(dice.OneOf({30, 100, 2000}))
    , stepsPerSpree(dice.OneOf({50, 150, 500}))
    , isInPage(dice.OneIn(8))
    , weeksPerWeek(dice.OneOf({1, 1, 24, 168}))
    , server(dice.OneOf({Server::Kind, Server::Kind, Server::Unheeding, Server::PlainSpoken})) {}

std::string RunSettings::Describe() const {
    // Indexed by the numeric value of `server`, so the texts must keep the order of that enum and
    // cover each value.
    constexpr const char* servers[] = {"", ", with a server that heeds nothing",
                                       ", with a plain-spoken server"};
    // The choices 1, 2 and 4 for `framesAPicture` divide 60 evenly, giving 60, 30 and 15 fps.
    return Format("from level {}, in {}, on {} x {} at {} fps{}{}{}", firstLevel,
                  speaksRussian ? "Russian" : "English", screen.x, screen.y, 60 / framesAPicture,
                  isInPage ? ", in a page" : "",
                  weeksPerWeek > 1 ? Format(", with {} weeks of events in one", weeksPerWeek) : "",
                  servers[static_cast<int>(server)]);
}
