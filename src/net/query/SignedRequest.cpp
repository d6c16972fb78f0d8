/*
 * Turns a request's JSON into a POST whose body is the MD5 text of JSON and salt, followed
 * directly by the JSON.
 */
#include "net/query/SignedRequest.h"

#include "core/BuildSettings.h"
#include "engine/data/Digest.h"

std::string SignedRequest::Signature(std::string_view json) {
    return Md5Text(std::string(json) + BuildSettings::SigningSalt());
}

HttpRequest SignedRequest::CreateRequest(int timeout) const {
    // 64 << 20 is 67,108,864 bytes, or 64 MiB; other requests keep the default limit of
    // HttpRequest.
    constexpr std::size_t mostOfFiles = 64 << 20;
    HttpRequest request{.address = Uri,
                        .method = "POST",
                        .body = Signature(JsonRequestString) + JsonRequestString,
                        .contentType = "application/json",
                        .timeout = static_cast<double>(timeout)};
    if (HasFilesForAnswer) request.largestAnswer = mostOfFiles;
    return request;
}
