#pragma once

#include "core/ChipTypeForward.h"
#include "core/ColorableDictionary.h"
#include "engine/core/Promise.h"

#include <string>

class Object;

/// One of these scenes, for a window of a collect offer: berries, a coffee grinder, or else the chip that is
/// asked for.
Promise<> ShowCollectScene(std::string scenes, ChipType chip, Object* container);
/// What both windows are framed in.
FrameColor CollectFrameColor(ChipType chip);
