#pragma once

#include "core/LogSender.h"
#include "engine/core/Promise.h"

#include <memory>

class Operation;
struct BaseApiResponse;
struct BaseResponse;

/// Sends operations, which are requests to the game's server, and returns the answers. The device answers
/// many operations itself, without the server. Most operations are declared in `net/operations`.
///
/// If the server refuses an operation, the promise is rejected with a ServerLogicException; if the connection
/// fails, usually with a NoInternetException. The device answers before the call returns. Most of its
/// refusals don't reject the promise, but are an `Error` text in the answer.
class IServiceProvider : public LogSender {
public:
    using Answer = Promise<std::shared_ptr<BaseResponse>>;

    /// Sends the operation. With `needLock`, the player's input is locked until the server has answered, for
    /// about fifteen seconds at most (see ServerWait). It is never locked for an operation that was wrapped
    /// in `Quietly`.
    template <class Op>
    Promise<std::shared_ptr<typename Op::Response>>
    RequestPromise(const Op& operation, bool needLock = true,
                   std::source_location place = std::source_location::current()) {
        return Send(operation, needLock).Then(&Typed<typename Op::Response>, place);
    }
    /// Sends an operation whose class the caller doesn't know. The answer is an object of that class's
    /// `Response`.
    virtual Answer Send(const Operation& operation, bool needLock) = 0;
    /// Sends an operation whose answer nobody waits for. Several such operations may share one request to the
    /// server.
    virtual void MultiRequest(const Operation& operation) { Send(operation, false); }
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override {}

    /// Uploads the journal at once, not only after the usual pause. The journal has the operations that the
    /// device has answered and the server hasn't heard of.
    virtual void ForceLog() {}
    /// Empties the journal, and writes nothing more into it until the game has been loaded anew.
    virtual void ClearLogs() {}
    /// False if this provider no longer sends anything, for example because the account was deleted from the
    /// device.
    virtual bool IsValid() const { return true; }
    /// Resolved when the game has connected to the server after its start. Without a connection this promise
    /// stays pending; it is never rejected.
    virtual Promise<> OnConnect() const { return Promise<>::Resolved(); }
    /// The player's saved game; null if this provider has none.
    virtual BaseApiResponse* Data() const { return nullptr; }

private:
    template <class Response>
    static std::shared_ptr<Response> Typed(const std::shared_ptr<BaseResponse>& answer) {
        if (auto typed = std::dynamic_pointer_cast<Response>(answer)) return typed;
        throw std::logic_error("An operation got an answer that is not its own");
    }
};
