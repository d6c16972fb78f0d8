#pragma once

#include "engine/net/HttpRequest.h"

#include <string>

/// A request as it goes over the wire: its signature, then its JSON. One that is held back goes again
/// unchanged.
struct SignedRequest {
    static constexpr std::size_t SignatureLength = 32;

    std::string Uri;
    std::string JsonRequestString;
    bool HasFilesForAnswer = false; ///< which may be larger than any other

    static std::string Signature(std::string_view json);
    HttpRequest CreateRequest(int timeout) const;
};
