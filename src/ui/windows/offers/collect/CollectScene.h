#pragma once

#include "core/ChipTypeForward.h"
#include "core/ColorableDictionary.h"
#include "engine/core/Promise.h"

#include <string>

class Object;

/// The scene of a window ("enter" or "reward") of a collect offer: berries, a coffee grinder, or else the
/// chip that is asked for.
Promise<> ShowCollectScene(std::string window, ChipType chip, Object* container);
/// What both windows are framed in.
FrameColor CollectFrameColor(ChipType chip);
