#pragma once

#include "core/LogSender.h"
#include "engine/core/Promise.h"

#include <memory>

class Operation;
struct BaseApiResponse;
struct BaseResponse;

/// The way to the game's server, and to what is answered on the device. The operations are in net/operations.
///
/// The server's refusal rejects with a ServerLogicException, a missing connection with a NoInternetException.
/// The device answers before the call returns, and most of its refusals are an `Error` text in the answer.
class IServiceProvider : public LogSender {
public:
    using Answer = Promise<std::shared_ptr<BaseResponse>>;

    /// With `needLock` the player's input waits for the server, fifteen seconds at most: see ServerWait. For
    /// what is asked Quietly it never does.
    template <class Op>
    Promise<std::shared_ptr<typename Op::Response>>
    RequestPromise(const Op& operation, bool needLock = true,
                   std::source_location place = std::source_location::current()) {
        return Send(operation, needLock).Then(&Typed<typename Op::Response>, place);
    }
    /// The same for an operation of any class; the answer is of that class's Response.
    virtual Answer Send(const Operation& operation, bool needLock) = 0;
    /// For operations whose answer nobody waits for. Those for the server travel together.
    virtual void MultiRequest(const Operation& operation) { Send(operation, false); }
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override {}

    /// Sends the journal now, for a change whose answer somebody waits for.
    virtual void ForceLog() {}
    /// Empties the journal, and keeps it empty until the game loads again.
    virtual void ClearLogs() {}
    /// False once the account was deleted: nothing is sent any more.
    virtual bool IsValid() const { return true; }
    /// Resolved once the connect sequence is through; never rejected.
    virtual Promise<> OnConnect() const { return Promise<>::Resolved(); }
    /// The player's saved profile; null where there is none.
    virtual BaseApiResponse* Data() const { return nullptr; }

private:
    template <class Response>
    static std::shared_ptr<Response> Typed(const std::shared_ptr<BaseResponse>& answer) {
        if (auto typed = std::dynamic_pointer_cast<Response>(answer)) return typed;
        throw std::logic_error("An operation got an answer that is not its own");
    }
};
