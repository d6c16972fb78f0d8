/*
 * Logs each distinct warning text once, and starts afresh when the registered reset clears the
 * remembered texts.
 */
#include "gameplay/level/LevelFault.h"

#include "engine/core/Log.h"
#include "engine/time/Engine.h"

#include <unordered_set>

namespace {
std::unordered_set<std::string> told;
const bool KNOWN = RegisterReset([] { told.clear(); });
} // namespace

void LogLevelFault(const std::string& text) {
    if (told.insert(text).second) WriteLog(LogKind::Warning, text, "levels");
}
