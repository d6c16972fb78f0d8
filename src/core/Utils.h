#pragma once

#include "core/UtilsScene.h"
#include "core/UtilsText.h"
#include "foundation/UtilsCollections.h"
#include "foundation/UtilsPromises.h"
#include "foundation/UtilsRecords.h"

/// What the whole program calls: waits, texts, picks from lists, looks of scene objects. Each base is one of
/// these subjects.
class Utils : public UtilsCollections,
              public UtilsPromises,
              public UtilsRecords,
              public UtilsScene,
              public UtilsText {};
