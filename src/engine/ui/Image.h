#pragma once

#include "engine/draw/Picture.h"
#include "engine/ui/CanvasGraphic.h"

/// How an image fills its object's rectangle. `Sliced` stretches a picture, but keeps the size of the edges
/// that the picture's margins mark. `Cover` fills the whole rectangle without distortion, and cuts off what
/// stands out.
enum class ImageMode { Simple, Sliced, Tiled, Filled, Cover };
ENUM_NAMES(ImageMode, ENUM_NAME(Simple), ENUM_NAME(Sliced), ENUM_NAME(Tiled), ENUM_NAME(Filled),
           ENUM_NAME(Cover));

/// The side at which the visible part of a `Filled` image begins.
enum class FillFrom { Left, Right, Bottom, Top };
ENUM_NAMES(FillFrom, ENUM_NAME(Left), ENUM_NAME(Right), ENUM_NAME(Bottom), ENUM_NAME(Top));

/// Shows a picture on a canvas. Without a picture, nothing is drawn.
class Image : public CanvasGraphic {
    COMPONENT(Image, CanvasGraphic)

public:
    ImageMode mode = ImageMode::Sliced;
    bool keepProportions = false; ///< shows the picture undistorted, as large as it fits, in the middle
    FillFrom fillFrom = FillFrom::Left;
    float fill = 1; ///< the visible share of a `Filled` image, from 0 to 1

    const Picture& GetPicture() const { return _picture; }
    void SetPicture(Picture picture);

    WantedSize Wanted(Axis axis) const override;
    void Draw(DrawList& list) override;

private:
    Rect Place() const;

    Picture _picture;
};
