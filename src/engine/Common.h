#pragma once

// Compiled once and given to every source of the game and its tests. Only what hardly ever changes belongs
// here; sources still include what they use.

#include "engine/Standard.h"
#include "engine/core/Callback.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Log.h"
#include "engine/core/Observable.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"
#include "engine/data/Records.h"
#include "engine/data/Template.h"
#include "engine/scene/Object.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/Streams.h"
#include "engine/time/TweenSequence.h"
