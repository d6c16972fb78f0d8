#pragma once

#include "engine/core/Promise.h"

#include <cstddef>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

/// How a request ended.
/// - `ConnectionError`: no whole answer came, for example because the time-out has expired.
/// - `ProtocolError`: mostly a status of 400 or higher.
/// - `DataProcessingError`: the content couldn't be unpacked, or was larger than the request allows.
enum class HttpOutcome : std::uint8_t { Success, ConnectionError, ProtocolError, DataProcessingError };
const char* HttpOutcomeName(HttpOutcome outcome);

struct HttpAnswer {
    HttpOutcome outcome = HttpOutcome::ConnectionError;
    int status = 0; ///< the HTTP status code; 0 if no answer came
    std::string bytes;
    std::string error; ///< a readable reason, "" after a success

    /// True if the request has succeeded with status 200.
    bool IsOk() const { return outcome == HttpOutcome::Success && status == 200; }
};

/// A request to an http or https address. The promise of `Send` is never rejected. `Network::Poll` resolves
/// it, unless `Network::End` is called before.
struct HttpRequest {
    using Pairs = std::vector<std::pair<std::string, std::string>>;

    std::string address; ///< characters that an address can't contain are escaped
    std::string method;  ///< empty: POST if there is a body or a form, else GET
    Pairs headers;
    std::string body;
    std::string contentType;
    Pairs form;                           ///< fields of a web form, sent in place of a body
    double timeout = 0;                   ///< seconds for the whole request; 0 sets no limit
    std::size_t largestAnswer = 16 << 20; ///< in bytes, after unpacking

    Promise<HttpAnswer> Send() const;

    static void PollAll();
    static void EndAll();
};
