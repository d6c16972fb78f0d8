/*
 * Gathers shared assets in one counted object, whose default member initialisers name each asset.
 * Constructing the object is therefore the whole setup, and moving an asset means changing its
 * path here.
 */
#pragma once

#include "core/ColorableDictionary.h"
#include "engine/core/Counted.h"
#include "engine/data/Template.h"
#include "engine/draw/Material.h"

/// Common materials, templates and pictures, such as the template of floating texts.
class BaseTemplates : public Counted {
public:
    Material DisableMaterial{"greyed"};
    Material DisableMaterialAlpha{"greyed_clear"};
    // Has no name, unlike the two materials above, so it is whatever a default `Material` is.
    Material DefaultSpriteMaterial;

    ColorableDictionary colorableDictionary;
    Template TemplateFloatingText{"Kit/FloatingText"};
    Template TemplateFloatingTextDark{"Kit/FloatingTextDark"};
    Template TemplateSecondTap{"Kit/SecondTap"};
    Template DropItemCount{"Drops/Item"};
    Template CoinsParticles{"Drops/Coins"};
    Template CoinFlash{"Drops/Flash"};
    Template StarParticles{"Drops/Star"};

    // Calls `Load` whenever a `BaseTemplates` is constructed.
    Picture DefaultAvatar = Picture::Load("profile/ava_default");
    Template AvatarItemView{"Kit/AvatarItemView"};
};
