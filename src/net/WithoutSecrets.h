#pragma once

#include <string>
#include <string_view>

/// A JSON text as it may stand in a log: keys, tokens and receipts are blanked, however deep they lie. The
/// text need not be whole or sound, since what went wrong is logged most of all.
std::string WithoutSecrets(std::string_view json);
