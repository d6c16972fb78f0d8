#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Component.h"

class DrawList;

/// Layers of the drawing order, from back to front.
enum class SortingLayer : int { Default = 0, Foreground = 1 };
ENUM_NAMES(SortingLayer, ENUM_NAME(Default), ENUM_NAME(Foreground));

/// A position in the drawing order: first by layer, then by number. Graphics with equal positions are drawn
/// in the order of the object tree.
struct SortingPlace {
    SortingLayer layer = SortingLayer::Default;
    int order = 0;

    auto operator<=>(const SortingPlace&) const = default;
};

/// Whether a world graphic ignores the sprite masks, shows only inside them, or only outside.
enum class MaskInteraction { None, Inside, Outside };
ENUM_NAMES(MaskInteraction, ENUM_NAME(None), ENUM_NAME(Inside), ENUM_NAME(Outside));

/// Base class of everything that is drawn, in the interface and in the world. `color` and `material` hold
/// only for this graphic, not for its children.
class Graphic : public Component {
    COMPONENT(Graphic, Component)

public:
    Color color;
    Material material;

    /// Adds this graphic to the list. The renderer has already set the object's transform, the opacity and
    /// the region where the graphic may show.
    virtual void Draw(DrawList& list) = 0;

private:
    friend class Renderer;
    virtual const SortingPlace* OwnPlace() const { return nullptr; }
    virtual MaskInteraction Masked() const { return MaskInteraction::None; }
};

/// Base class of graphics that need no canvas, such as sprites and particles.
class WorldGraphic : public Graphic {
    COMPONENT(WorldGraphic, Graphic)

public:
    SortingLayer layer = SortingLayer::Default;
    int order = 0;
    MaskInteraction mask = MaskInteraction::None;
    bool inCanvas = false; ///< has its canvas's drawing order; `layer` and `order` are ignored

protected:
    const SortingPlace* OwnPlace() const override {
        if (inCanvas) return nullptr;
        _place = {layer, order};
        return &_place;
    }
    MaskInteraction Masked() const override { return mask; }

private:
    mutable SortingPlace _place;
};
