#include "gameplay/show/Backdrop.h"

COMPONENT_FIELDS(Backdrop, FIELD(_wall));

void Backdrop::OnRectChanged() {
    if (_wall) _wall->SetScale(Owner()->Size().y / _wall->Size().y);
}
