#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Component.h"

class DrawList;

/// Layers of the one drawing order; their numbers are stored and put back.
enum class SortingLayer : int { Default = 0, Foreground = 1 };
ENUM_NAMES(SortingLayer, ENUM_NAME(Default), ENUM_NAME(Foreground));

/// A place in the drawing order: the layer first, then the number; equal ones follow the tree.
struct SortingPlace {
    SortingLayer layer = SortingLayer::Default;
    int order = 0;

    auto operator<=>(const SortingPlace&) const = default;
};

/// How a graphic of the world takes the sprite masks that are active.
enum class MaskInteraction { None, Inside, Outside };
ENUM_NAMES(MaskInteraction, ENUM_NAME(None), ENUM_NAME(Inside), ENUM_NAME(Outside));

/// Whatever is seen: pictures and texts of interface and world, particles, skeletons. A whole tree is faded,
/// tinted or greyed by the members of each graphic in it. A graphic of the interface is drawn where its
/// canvas stands in the order; see WorldGraphic for the others.
class Graphic : public Component {
    COMPONENT(Graphic, Component)

public:
    Color color;
    Material material;

    /// Draws into the list in the object's own space. Its group's opacity and region are set already.
    virtual void Draw(DrawList& list) = 0;

private:
    friend class Renderer;
    virtual const SortingPlace* OwnPlace() const { return nullptr; }
    virtual MaskInteraction Masked() const { return MaskInteraction::None; }
};

/// A graphic with a place of its own in the drawing order.
class WorldGraphic : public Graphic {
    COMPONENT(WorldGraphic, Graphic)

public:
    SortingLayer layer = SortingLayer::Default;
    int order = 0;
    MaskInteraction mask = MaskInteraction::None;
    bool inCanvas = false; ///< stands where its canvas does, as interface graphics do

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
