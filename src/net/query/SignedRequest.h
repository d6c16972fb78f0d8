#pragma once

#include "engine/net/HttpRequest.h"

#include <string>

/// The address and the JSON of a request. The signature is put before the JSON when the request is sent.
struct SignedRequest {
    static constexpr std::size_t SignatureLength = 32;

    std::string Uri;
    std::string JsonRequestString;
    bool HasFilesForAnswer = false; ///< the answer has files, and may be larger than others

    static std::string Signature(std::string_view json);
    HttpRequest CreateRequest(int timeout) const;
};
