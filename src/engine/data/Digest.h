#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// The MD5 digest (RFC 1321). It signs requests and names files; it is no protection against forgery.
std::array<std::uint8_t, 16> Md5(std::string_view bytes);
/// As 32 hexadecimal digits, small or capital.
std::string Md5Text(std::string_view bytes);
std::string Md5TextInCapitals(std::string_view bytes);
