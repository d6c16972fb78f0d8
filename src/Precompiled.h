#pragma once

// Compiled once and given to every source of the game and its tests: what most of them need and what seldom
// changes, and the records, whose many containers take seconds to compile. Sources still include the
// standard headers that they use: tools/check-borders sees to that.

#include "core/EventController.h"
#include "core/GameEvents.h"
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
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "net/records/BaseApiResponse.h"
