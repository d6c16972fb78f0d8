#pragma once

// This header is precompiled for all sources outside of the engine, and for the tests. It includes headers
// that many of them need and that seldom change. tools/check-borders finds sources that get a standard header
// such as <vector> only from here.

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
