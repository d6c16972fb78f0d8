#pragma once

#include "engine/core/Promise.h"

#include <cstddef>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

/// How a request ended.
/// - `ConnectionError`: connecting has failed, the connection was lost, or the time-out has expired.
/// - `ProtocolError`: the status was 400 or higher, the answer wasn't HTTP, or the address or a redirection
///   wasn't allowed.
/// - `DataProcessingError`: the content couldn't be unpacked, or was larger than the request allows.
enum class HttpOutcome : std::uint8_t { Success, ConnectionError, ProtocolError, DataProcessingError };
const char* HttpOutcomeName(HttpOutcome outcome);

struct HttpAnswer {
    HttpOutcome outcome = HttpOutcome::ConnectionError;
    int status = 0; ///< the HTTP status code; 0 if no answer came
    std::string bytes;
    std::string error; ///< a readable reason, "" after a success

    /// True if the request has succeeded with status 200, the only one by which the game's servers report a
    /// success.
    bool IsOk() const { return outcome == HttpOutcome::Success && status == 200; }
};

/// A request to an http or https address. Set the members that you need and call `Send`; the object can then
/// be destroyed at once. The promise is never rejected: it resolves in a later frame, on the main thread,
/// unless `Network::End` is called before.
struct HttpRequest {
    using Pairs = std::vector<std::pair<std::string, std::string>>;

    std::string address; ///< characters that an address can't contain are escaped
    std::string method;  ///< empty: POST if there is a body or a form, else GET
    Pairs headers;
    std::string body;
    std::string contentType;
    Pairs form;                           ///< fields of a web form, sent in place of a body
    double timeout = 0;                   ///< seconds for the whole request; 0: no time-out
    std::size_t largestAnswer = 16 << 20; ///< in bytes, after unpacking

    Promise<HttpAnswer> Send() const;

    static void PollAll();
    static void EndAll();
};
