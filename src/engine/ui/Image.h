#pragma once

#include "engine/draw/Picture.h"
#include "engine/ui/CanvasGraphic.h"

/// How a picture fills its rectangle. Sliced ones keep the edges that their margins name; a picture without
/// margins is simply stretched. Cover fills all of it in true proportions and cuts off what stands out.
enum class ImageMode { Simple, Sliced, Tiled, Filled, Cover };
ENUM_NAMES(ImageMode, ENUM_NAME(Simple), ENUM_NAME(Sliced), ENUM_NAME(Tiled), ENUM_NAME(Filled),
           ENUM_NAME(Cover));

/// The side from which a Filled image is shown.
enum class FillFrom { Left, Right, Bottom, Top };
ENUM_NAMES(FillFrom, ENUM_NAME(Left), ENUM_NAME(Right), ENUM_NAME(Bottom), ENUM_NAME(Top));

/// A picture on a canvas. Nothing is seen while it has none.
class Image : public CanvasGraphic {
    COMPONENT(Image, CanvasGraphic)

public:
    ImageMode mode = ImageMode::Sliced;
    bool keepProportions = false; ///< as large as fits, in the middle
    FillFrom fillFrom = FillFrom::Left;
    float fill = 1; ///< the share that is shown

    const Picture& GetPicture() const { return _picture; }
    void SetPicture(Picture picture);

    WantedSize Wanted(Axis axis) const override;
    void Draw(DrawList& list) override;

private:
    Rect Place() const;

    Picture _picture;
};
