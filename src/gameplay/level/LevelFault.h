#pragma once

#include <string>

/// Logs a warning about a fault in a level's data. The same text is logged only once.
void LogLevelFault(const std::string& text);
