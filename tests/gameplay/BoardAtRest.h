#pragma once

#include "gameplay/level/PlayfieldView.h"

#include <string>

/// What must not be on a board that rests: a hole that could fill, a match, a chip without its cell, a lock
/// that nobody will open. Empty when all is well.
std::string FaultsAtRest(PlayfieldView& board);
