#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

/// How bytes travel: packed, as letters, and inside addresses.

std::string GzipPack(std::string_view bytes);
/// Nothing when the data is broken, cut short, or unpacks to more than the limit.
std::optional<std::string> GzipUnpack(std::string_view packed, std::size_t limit = 64 << 20);

std::string Base64(std::string_view bytes);

/// Escapes everything but ASCII letters, digits and "-._~": fit for any place in an address.
std::string EscapeAddress(std::string_view text);
/// Escapes only what a whole address can't carry: gaps, quotes, letters beyond ASCII. Its own marks stay.
std::string MendAddress(std::string_view address);
