#pragma once

#include "net/IServiceProvider.h"
#include "net/query/ServerAddress.h"
#include "net/query/SignedRequest.h"

struct ServerAnswer : HttpAnswer {
    std::int64_t seconds = 0; ///< between request and answer, by a clock that runs on while the device sleeps

    /// It took longer than any request may: its time was the server's before that sleep.
    bool IsOld() const;
};

/// What the queued and the direct way to the server share: writing a request, sending it, reading its answer,
/// and logging all three without the player's secrets.
class HttpChannel : public IServiceProvider {
public:
    /// How often an answer has set the game's clock in this run. Refusals do, too.
    static inline int TimesTold = 0;

    std::string Server;             ///< the endpoint's file is added to it
    int DefaultRequestTimeout = 15; ///< seconds

    bool IsValid() const override { return _isValid; }
    /// Nothing more is sent.
    virtual void Invalidate() { _isValid = false; }

protected:
    explicit HttpChannel(const char* tag)
        : _tag(tag) {}

    /// Throws std::invalid_argument without an address.
    void RequireServer() const;
    SignedRequest Prepare(const Operation& operation, const ServerAddress::Query& query) const;
    Promise<ServerAnswer> SendWebRequest(const SignedRequest& request) const;
    /// An error text in the answer is thrown as a ServerLogicException, and so is one that can't be read.
    std::shared_ptr<BaseResponse> ReadAnswer(const Operation& operation, const ServerAnswer& answer) const;

    const std::string _tag;
    bool _isValid = true;
};
