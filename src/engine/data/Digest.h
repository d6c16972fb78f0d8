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

/// Can only be made, and checked, by who knows the secret. 32 hexadecimal digits.
std::string Seal(std::string_view secret, std::string_view text);
/// 32 hexadecimal digits that nobody can guess.
std::string NewSecret();
