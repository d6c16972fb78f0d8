/*
 * Decides how simulated requests end. Ask looks for a written answer, then turns to the person,
 * and otherwise uses a default answer; it then waits, resolves or throws a ServiceError. The
 * script is shared by the whole program, and Reset empties it.
 */
#include "engine/device/Simulation.h"

#include "engine/device/ServiceError.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"

#include <deque>
#include <map>
#include <optional>

namespace {
struct Script {
    std::map<std::string, std::deque<SimulatedAnswer>> next;
    std::map<std::string, SimulatedAnswer> always;
    Simulation::Person person;
};
// Created at first use, so it exists no matter which static initializer needs it first.
Script& Written() {
    static Script script;
    return script;
}
[[maybe_unused]] const bool KNOWN = RegisterReset(&Simulation::Reset);

std::optional<SimulatedAnswer> Find(const std::string& kind) {
    Script& script = Written();
    // Queued answers go before the lasting one: with two in the queue, the third request is the
    // first to get the answer from AlwaysAnswer.
    if (auto& answers = script.next[kind]; !answers.empty()) {
        const SimulatedAnswer answer = answers.front();
        answers.pop_front();
        return answer;
    }
    if (const auto found = script.always.find(kind); found != script.always.end()) return found->second;
    return {};
}

// Takes a copy, because the coroutine outlives the reference that Give receives.
Promise<> GiveLater(SimulatedAnswer answer) {
    using Ending = SimulatedAnswer::Ending;
    co_await DelayedCall::UnscaledWait(answer.delay, nullptr);
    const bool cancelled = answer.ending == Ending::Cancel;
    if (answer.ending == Ending::Success) co_return;
    // Mistaken gets here too, so to the caller it looks like a failure.
    if (answer.reason.empty()) answer.reason = cancelled ? "UserCancelled" : "Unknown";
    throw ServiceError(answer.reason, cancelled);
}

// Carries out the action after the failure was reported: with a delay of 1, the request fails at 1
// second and the action follows at 4.
Promise<> DoAllTheSame(float delay, std::function<void()> action) {
    constexpr float Lateness = 3;
    co_await DelayedCall::UnscaledWait(delay + Lateness, nullptr);
    action();
}

Promise<> Give(const SimulatedAnswer& answer) {
    return answer.ending == SimulatedAnswer::Ending::Never ? Promise<>::Pending() : GiveLater(answer);
}
} // namespace

void Simulation::Answer(const std::string& kind, SimulatedAnswer answer) {
    Written().next[kind].push_back(std::move(answer));
}
void Simulation::AlwaysAnswer(const std::string& kind, SimulatedAnswer answer) {
    Written().always[kind] = std::move(answer);
}
void Simulation::SetPerson(Person person) {
    Written().person = std::move(person);
}
void Simulation::Reset() {
    Written() = {};
}

Promise<> Simulation::Ask(std::string kind, std::vector<std::string> details, float seconds,
                          std::function<void()> agreed) {
    // The copies of this closure share one action, which is emptied before it runs. So it happens
    // at most once, whether the person, the late call or Ask triggers it.
    const auto once = [left = std::make_shared<std::function<void()>>(std::move(agreed))] {
        if (const auto bring = std::exchange(*left, nullptr)) bring();
    };
    SimulatedAnswer answer;
    // The person is copied before the wait, so that a Reset meanwhile doesn't destroy the function
    // in use.
    if (const auto written = Find(kind))
        answer = *written;
    else if (const Person person = Written().person)
        answer = co_await person({kind, std::move(details), seconds, once});
    // Not awaited, because it has to go on after the next line has thrown.
    if (answer.ending == SimulatedAnswer::Ending::Mistaken) DoAllTheSame(answer.delay, once);
    co_await Give(answer);
    // Reached only on success, and before the caller resumes, so the caller finds the action done.
    once();
}
