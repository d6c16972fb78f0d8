#pragma once

#include "engine/core/Promise.h"

#include <cstddef>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

/// How a request went. An expired time-out is a ConnectionError. A ProtocolError is a status from 400 on, an
/// answer that is no HTTP, or a redirection that leads nowhere; a DataProcessingError is content that can't
/// be unpacked or is larger than the request allows.
enum class HttpOutcome : std::uint8_t { Success, ConnectionError, ProtocolError, DataProcessingError };
const char* HttpOutcomeName(HttpOutcome outcome);

struct HttpAnswer {
    HttpOutcome outcome = HttpOutcome::ConnectionError;
    int status = 0; ///< 0 when none came
    std::string bytes;
    std::string error; ///< a readable reason, "" after a success

    /// What the game's servers mean by success.
    bool IsOk() const { return outcome == HttpOutcome::Success && status == 200; }
};

/// One request to an http or https address. Fill in what is needed and send it; the object itself may go at
/// once. The promise always resolves, on the main thread, in a later frame, unless the program ends before.
struct HttpRequest {
    using Pairs = std::vector<std::pair<std::string, std::string>>;

    std::string address; ///< letters that an address can't carry are escaped
    std::string method;  ///< when empty: POST with a body or a form, else GET
    Pairs headers;
    std::string body;
    std::string contentType;
    Pairs form;         ///< fields of a web form, sent in place of a body
    double timeout = 0; ///< seconds for the whole exchange; 0 waits for as long as the server lives
    std::size_t largestAnswer = 16 << 20; ///< unpacked

    Promise<HttpAnswer> Send() const;

    static void PollAll();
    static void EndAll();
};
