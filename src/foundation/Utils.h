#pragma once

#include "foundation/UtilsCollections.h"
#include "foundation/UtilsPromises.h"
#include "foundation/UtilsRecords.h"
#include "foundation/UtilsScene.h"
#include "foundation/UtilsText.h"

/// What the whole program calls: waits, texts, picks from lists, looks of scene objects. Each base is one of
/// these subjects.
class Utils : public UtilsCollections,
              public UtilsPromises,
              public UtilsRecords,
              public UtilsScene,
              public UtilsText {};
