#pragma once

#include "core/LogSender.h"
#include "engine/core/Promise.h"

#include <memory>

class Operation;
struct BaseApiResponse;
struct BaseResponse;

/// Sends operations, which are requests to the game's server, and returns the answers. The device answers
/// many operations itself, before the call returns.
///
/// If the server refuses an operation, the promise is rejected with a ServerLogicException. If the connection
/// fails, the error is usually a NoInternetException. If the device refuses an operation, the answer usually
/// has an `Error` text, and the promise isn't rejected.
class IServiceProvider : public LogSender {
public:
    using Answer = Promise<std::shared_ptr<BaseResponse>>;

    /// Sends the operation. With `needLock`, the player's input is usually locked until the server has
    /// answered: see ServerWait.
    template <class Op>
    Promise<std::shared_ptr<typename Op::Response>>
    RequestPromise(const Op& operation, bool needLock = true,
                   std::source_location place = std::source_location::current()) {
        return Send(operation, needLock).Then(&Typed<typename Op::Response>, place);
    }
    /// Sends an operation of any class. The answer is an object of that class's `Response`.
    virtual Answer Send(const Operation& operation, bool needLock) = 0;
    /// Sends an operation whose answer nobody waits for. Several such operations may share one request to the
    /// server.
    virtual void MultiRequest(const Operation& operation) { Send(operation, false); }
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override {}

    /// Uploads the journal without the usual pause. The journal tells the server of operations that the
    /// device has answered.
    virtual void ForceLog() {}
    /// Empties the journal, and writes nothing more into it until the game has been loaded anew.
    virtual void ClearLogs() {}
    /// If false, this provider no longer sends operations.
    virtual bool IsValid() const { return true; }
    /// Resolved when the game has connected to the server. Never rejected.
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
