#pragma once

#include <string>

/// Of a fault in a level's data. The same text is logged once in a run, however often the level is played.
void LevelWarning(const std::string& text);
