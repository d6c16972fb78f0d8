#pragma once

#include "core/ChipTypeForward.h"
#include "core/ColorableDictionary.h"
#include "engine/core/Promise.h"

#include <string>

class Object;

/// Adds the picture at the top of a collect offer's window, which depends on the chip to collect. The
/// templates' names begin with `scenes`.
Promise<> ShowCollectScene(std::string scenes, ChipType chip, Object* container);
/// The colour of the frame of a collect offer's windows.
FrameColor CollectFrameColor(ChipType chip);
