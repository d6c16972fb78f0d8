#pragma once

#include "config/StaticData.h"
#include "core/Game.h"
#include "net/operations/Operation.h"
#include "net/records/TakeIfPresent.h"
#include "service/local/DropEngine.h"
#include "service/local/ErrorCodes.h"

class LocalServiceProvider;

/// What a handler works with: the profile, the answer that it builds, and the steps that many handlers take.
class LocalCall : public DropEngine {
public:
    LocalCall(LocalServiceProvider& server, BaseApiResponse& response, const BaseApiRequest& request);

    LocalServiceProvider& server;

    /// Refuses the operation: `return call.Error(…)`.
    void Error(std::string text) { response.Error = std::move(text); }

    /// Takes items and reports the new count; refuses the operation, and gives false, when there are too few.
    bool Spend(int itemId, int count);

    /// One of the player's settings as a whole number; 0 when it is missing.
    int Setting(std::string_view key) const;
    /// In the profile and in the answer.
    void SetSetting(const std::string& key, const Json& value);
    /// Adds the id to the list in this setting; false when it is there already. It is saved together with
    /// what it stands for, so that nothing is given twice, wherever the game may end. An empty one is always
    /// new.
    bool NoteOnce(const std::string& key, const std::string& id);
    /// Moves the player to another state if the rules say so, and reports it.
    void TryChangeState();
};

/// How one kind of operation is answered on the device: by a function with the parameters (call),
/// (call, request) or (call, request, response). The function refuses with LocalCall::Error, or throws to
/// reject. Each source of handlers ends with its table:
///
///     const bool KNOWN = LocalHandler::Know({Handle<ItemUseOperation, UseItem>(), …});
struct LocalHandler {
    const OperationKind* kind;
    void (*run)(LocalCall&, const Operation&);
    bool commits = true;

    /// For what changes nothing, or may wait for the next save. Such a handler must not fail half-way.
    LocalHandler WithoutCommit() const { return {kind, run, false}; }

    static bool Know(std::initializer_list<LocalHandler> handlers);
    /// Null for operations that go to the server.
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

/// Null for an index outside the list: requests name steps, fields and chests by theirs.
template <class List>
auto* ElementAt(List& list, int index) {
    return index >= 0 && index < std::ssize(list) ? &list[static_cast<std::size_t>(index)] : nullptr;
}
