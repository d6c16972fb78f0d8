#pragma once

#include "engine/core/Counted.h"
#include "engine/draw/Material.h"

/// Looks and templates that the whole game shares.
class BaseTemplates : public Counted {
public:
    Material DisableMaterial{"greyed"};
    Material DisableMaterialAlpha{"greyed_clear"};
    Material DefaultSpriteMaterial;
};
