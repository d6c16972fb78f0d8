#pragma once

#include <string>
#include <string_view>

/// Returns a JSON text for the log, in which secrets such as account keys and receipts are replaced by "***".
/// The JSON may be cut off or malformed.
std::string WithoutSecrets(std::string_view json);
