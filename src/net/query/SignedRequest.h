#pragma once

#include "engine/net/HttpRequest.h"

#include <string>

/// A request in the form in which it is sent: the signature, then the JSON. A request that was held back is
/// sent again unchanged.
struct SignedRequest {
    static constexpr std::size_t SignatureLength = 32;

    std::string Uri;
    std::string JsonRequestString;
    bool HasFilesForAnswer = false; ///< the answer has files, and may be larger than others

    static std::string Signature(std::string_view json);
    HttpRequest CreateRequest(int timeout) const;
};
