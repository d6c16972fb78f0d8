#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

/// Functions for gzip, Base64 and percent-encoding.

std::string GzipPack(std::string_view bytes);
/// Unpacks gzip data. Nothing if the data is broken or cut short, or if the result would have more than
/// `limit` bytes.
std::optional<std::string> GzipUnpack(std::string_view packed, std::size_t limit = 64 << 20);

std::string Base64(std::string_view bytes);

/// Percent-encodes everything but ASCII letters, digits and "-._~", for example for a value in a URL.
std::string EscapeAddress(std::string_view text);
/// Percent-encodes only what a URL can't contain, such as spaces and letters beyond ASCII. "/", "?" and "%"
/// stay.
std::string MendAddress(std::string_view address);
