#pragma once

#include <string>
#include <string_view>

/// Returns a JSON text for the log, in which keys, tokens and receipts are replaced by "***". The text may be
/// cut off or malformed.
std::string WithoutSecrets(std::string_view json);
