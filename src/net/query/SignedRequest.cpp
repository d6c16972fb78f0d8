#include "net/query/SignedRequest.h"

#include "core/BuildSettings.h"
#include "engine/data/Digest.h"

std::string SignedRequest::Signature(std::string_view json) {
    return Md5Text(std::string(json) + BuildSettings::SigningSalt());
}

HttpRequest SignedRequest::CreateRequest(int timeout) const {
    return {.address = Uri,
            .method = "POST",
            .body = Signature(JsonRequestString) + JsonRequestString,
            .contentType = "application/json",
            .timeout = static_cast<double>(timeout)};
}
