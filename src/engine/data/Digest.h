#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// The MD5 digest (RFC 1321). It is no protection against forgery.
std::array<std::uint8_t, 16> Md5(std::string_view bytes);
/// The MD5 digest as 32 hexadecimal digits, with small or capital letters.
std::string Md5Text(std::string_view bytes);
std::string Md5TextInCapitals(std::string_view bytes);

/// Signs a text with a secret. The result has 32 hexadecimal digits, which nobody can make or check without
/// the secret.
std::string Seal(std::string_view secret, std::string_view text);
/// Makes 32 random hexadecimal digits that nobody can guess.
std::string NewSecret();
