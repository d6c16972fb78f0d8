#pragma once

#include "config/StaticData.h"
#include "core/Game.h"
#include "net/operations/Operation.h"
#include "net/records/TakeIfPresent.h"
#include "service/local/DropEngine.h"
#include "service/local/ErrorCodes.h"

class LocalServiceProvider;

/// What a handler gets for one operation: the player's profile, the answer that it fills, and functions that
/// many handlers need.
class LocalCall : public DropEngine {
public:
    LocalCall(LocalServiceProvider& server, BaseApiResponse& response, const BaseApiRequest& request);

    LocalServiceProvider& server;

    /// Refuses the operation: `return call.Error(…)`.
    void Error(std::string text) { response.Error = std::move(text); }

    /// Takes items from the player, and puts the new count into the answer. If the player has too few,
    /// refuses the operation and returns false.
    bool Spend(int itemId, int count);

    /// One of the player's settings as a whole number; 0 when it is missing.
    int Setting(std::string_view key) const;
    /// Changes one of the player's settings, in the profile and in the answer.
    void SetSetting(const std::string& key, const Json& value);
    /// Adds an id to the list in the setting `key`. False if the list has it already: then a gift or a
    /// payment has come twice, and must not be credited again. An empty id always counts as new.
    bool NoteOnce(const std::string& key, const std::string& id);
    /// Moves the player to another entry in the table of player states, if its rules say so, and reports the
    /// new state in the answer.
    void TryChangeState();
};

/// Answers one kind of operation on the device, by a function with the parameters (call), (call, request) or
/// (call, request, response). Each file with such functions ends with a call of `Know`, which lists them.
struct LocalHandler {
    const OperationKind* kind;
    void (*run)(LocalCall&, const Operation&);
    bool commits = true;

    /// Returns this handler without the save after each operation. Such a handler must not fail half-way,
    /// because its changes aren't undone.
    LocalHandler WithoutCommit() const { return {kind, run, false}; }

    static bool Know(std::initializer_list<LocalHandler> handlers);
    /// Returns the handler for a kind of operation. Null if the server answers that kind.
    static const LocalHandler* Of(const OperationKind& kind);
};

template <class Op, auto Function>
LocalHandler Handle() {
    return {&Op::Kind, [](LocalCall& call, const Operation& operation) {
                const typename Op::Request& request = operation.RequestAs<Op>();
                auto& response = static_cast<typename Op::Response&>(call.response);
                if constexpr (requires { Function(call, request, response); })
                    Function(call, request, response);
                else if constexpr (requires { Function(call, request); })
                    Function(call, request);
                else
                    Function(call);
            }};
}

/// Returns an element of a list. Null if the index is outside the list.
template <class List>
auto* ElementAt(List& list, int index) {
    return index >= 0 && index < std::ssize(list) ? &list[static_cast<std::size_t>(index)] : nullptr;
}
