#pragma once

#include "core/UtilsScene.h"
#include "core/UtilsText.h"
#include "foundation/UtilsCollections.h"
#include "foundation/UtilsPromises.h"
#include "foundation/UtilsRecords.h"

/// Functions that the whole program uses. Each base class has those for one subject.
class Utils : public UtilsCollections,
              public UtilsPromises,
              public UtilsRecords,
              public UtilsScene,
              public UtilsText {};
