#pragma once

#include <string>
#include <string_view>

/// Returns a JSON text for the log, in which keys, tokens and receipts are replaced by "***", at any depth.
/// The text may be cut off or malformed, because answers that can't be parsed are logged, too.
std::string WithoutSecrets(std::string_view json);
