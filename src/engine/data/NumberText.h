#pragma once

#include <ctime>
#include <string>
#include <string_view>

/// Functions that write numbers and dates as texts. The decimal sign is a point in every language, unless the
/// caller gives another one.

/// Writes a number with commas between thousands and up to two decimals: 1234567.5 gives "1,234,567.5".
std::string GroupedNumber(double value);
/// Writes a number with up to seven significant digits, and never with an exponent: 4.990000001 gives "4.99".
std::string ShortNumber(double value);
/// Writes a number with exactly this many decimals. Halves are rounded away from zero.
std::string FixedNumber(double value, int decimals, std::string_view decimalSign = ".");

/// Writes a date by a pattern with yyyy, yy, MM, dd, HH (24 hours), hh (12 hours), mm and ss. All other
/// letters stay as they are.
std::string DateText(const std::tm& date, std::string_view pattern);
