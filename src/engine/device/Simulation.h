#pragma once

#include "engine/core/Promise.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

/// How a simulated service ends a request. `Cancel` is the player's "no". `Mistaken` reports a failure, but
/// the money for a purchase is still taken some seconds later. The answer comes after `delay` unscaled
/// seconds, at the earliest in the next tween update.
struct SimulatedAnswer {
    enum class Ending : std::uint8_t { Success, Failure, Cancel, Never, Mistaken };
    Ending ending = Ending::Success;
    std::string reason = "";
    float delay = 0;
};

/// Decides how the simulated services end their requests. A test can set the answers in advance. Otherwise
/// the function given to SetPerson answers; without one, the answer is `Success`.
class Simulation {
public:
    struct Question {
        std::string kind; ///< such as "buy", "advert" or "sign in"
        std::vector<std::string> details =
            {};            ///< what a person must know to answer, such as the goods and their price
        float seconds = 0; ///< how long an advert plays
        /// Takes the payment. A dialog calls it when the person says "yes", so that the payment counts even
        /// if the game ends before the service answers.
        std::function<void()> agreed = {};
    };
    using Person = std::function<Promise<SimulatedAnswer>(const Question&)>;

    /// Sets the answer to the next question of this kind. Several answers are given one after the other.
    static void Answer(const std::string& kind, SimulatedAnswer answer);
    /// Sets the answer to all questions of this kind for which `Answer` has set none.
    static void AlwaysAnswer(const std::string& kind, SimulatedAnswer answer);
    /// Sets the function that answers the simulated services' questions for which no answer was set.
    static void SetPerson(Person person);
    static void Reset();

    /// Resolved when the simulated request succeeds. Rejected with a ServiceError if the request fails or the
    /// player refuses.
    static Promise<> Ask(std::string kind, std::vector<std::string> details = {}, float seconds = 0,
                         std::function<void()> agreed = {});
};
