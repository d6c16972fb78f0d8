#pragma once

#include <ctime>
#include <string>
#include <string_view>

/// Numbers and dates as texts. The decimal sign is a point whatever the device's language is, unless another
/// is given.

/// "#,##0.##": thousands apart, up to two decimals. 1234567.5 gives "1,234,567.5".
std::string GroupedNumber(double value);
/// Up to seven significant digits, never with an exponent. 4.990000001 gives "4.99".
std::string ShortNumber(double value);
/// Always so many decimals; halves go away from zero.
std::string FixedNumber(double value, int decimals, std::string_view decimalSign = ".");

/// Pattern letters yyyy, yy, MM, dd, HH (24 hours), hh (12 hours), mm, ss; everything else stands as it is.
std::string DateText(const std::tm& date, std::string_view pattern);
