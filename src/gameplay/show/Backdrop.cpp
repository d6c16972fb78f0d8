#include "gameplay/show/Backdrop.h"

#include "engine/ui/Image.h"

COMPONENT_FIELDS(Backdrop);

void Backdrop::OnRectChanged() {
    const Vector2 size = Owner()->Size();
    Get<Image>()->mode = size.x > size.y ? ImageMode::Tiled : ImageMode::Cover;
}
