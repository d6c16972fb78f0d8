#pragma once

#include "engine/core/Promise.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

/// How a simulated service answers a question: with a success, a failure with its reason, the person's "no",
/// or never; at the next tween update, or so many real seconds later. One that is mistaken reports a failure,
/// and a while later does what it was asked for.
struct SimulatedAnswer {
    enum class Ending : std::uint8_t { Success, Failure, Cancel, Never, Mistaken };
    Ending ending = Ending::Success;
    std::string reason = "";
    float delay = 0;
};

/// Stands between the simulated services and whoever plays the outside world: a test that has written down
/// the answers, or a person in the desktop game who is asked. Where nobody says anything, everything
/// succeeds.
class Simulation {
public:
    struct Question {
        std::string kind; ///< "buy", "advert", "sign in", …: what answers are written down for
        std::vector<std::string> details =
            {};            ///< what a person must know to answer: the goods and their price
        float seconds = 0; ///< how long an advert plays
        /// For a "yes" whose answer comes later: from here on it counts, whatever happens to the game.
        std::function<void()> agreed = {};
    };
    using Person = std::function<Promise<SimulatedAnswer>(const Question&)>;

    /// The next question of this kind gets this answer; several are used up in order.
    static void Answer(const std::string& kind, SimulatedAnswer answer);
    /// All questions of this kind that no other answer is left for.
    static void AlwaysAnswer(const std::string& kind, SimulatedAnswer answer);
    /// Who is asked when nothing is written down.
    static void SetPerson(Person person);
    static void Reset();

    /// Rejected with a ServiceError.
    static Promise<> Ask(std::string kind, std::vector<std::string> details = {}, float seconds = 0,
                         std::function<void()> agreed = {});
};
