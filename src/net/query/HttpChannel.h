#pragma once

#include "net/IServiceProvider.h"
#include "net/query/ServerAddress.h"
#include "net/query/SignedRequest.h"

struct ServerAnswer : HttpAnswer {
    std::int64_t seconds = 0; ///< between request and answer, by a clock that runs on while the device sleeps

    /// True if the answer took so long that the device has probably slept meanwhile. Then the time stamp in
    /// the answer may be outdated.
    bool IsOld() const;
};

/// Sends requests to the server, and reads the answers. Base of QueryManager and QueryManagerAsync.
class HttpChannel : public IServiceProvider {
public:
    /// How many answers have set the game's clock.
    static inline int TimesTold = 0;

    std::string Server; ///< the server's address, to which the name of an endpoint's file is added
    int DefaultRequestTimeout = 15; ///< seconds

    bool IsValid() const override { return _isValid; }
    /// Stops this channel from sending further requests.
    virtual void Invalidate() { _isValid = false; }

protected:
    explicit HttpChannel(const char* tag)
        : _tag(tag) {}

    /// Throws std::invalid_argument if `Server` is empty.
    void RequireServer() const;
    SignedRequest Prepare(const Operation& operation, const ServerAddress::Query& query) const;
    Promise<ServerAnswer> SendWebRequest(const SignedRequest& request) const;
    /// Parses the answer. Throws a ServerLogicException if the answer has an error text, or can't be used.
    std::shared_ptr<BaseResponse> ReadAnswer(const Operation& operation, const ServerAnswer& answer) const;

    const std::string _tag;
    bool _isValid = true;
};
