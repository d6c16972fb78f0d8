#include "gameplay/show/chips/SlicerLook.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipClips.h"
#include "gameplay/show/ParticlesView.h"

COMPONENT_FIELDS(SlicerLook, FIELD(_innerContent), FIELD(_loaf), FIELD(_stub));

/// Turns the slicer in this direction, and draws its whole loaf. The pictures are made for a loaf that points
/// to the right.
void SlicerLook::Build(Vector2Int direction, int length) {
    _startLength = length;
    _innerContent->SetRotation(90.f * static_cast<float>(direction.y));
    if (direction.x < 0) _innerContent->SetScale({-1, 1, 1});
    const std::string path = ChipClips::PathOf(Get<ChipBaseView>()->Type());
    _stub->picture = CellPicture(path + "_food");
    _stub->Owner()->SetActive(length > 1);
    for (int i = 1; i < length; ++i) {
        Object* piece = Object::New("Piece", _loaf);
        piece->SetLocalPosition({static_cast<float>(i), 0});
        piece->Add<SpriteRenderer>()->picture = CellPicture(path + (i + 1 < length ? "_food" : "_end"));
    }
}

void SlicerLook::Stretch(Vector2Int direction, int length, float seconds) {
    if (!_startLength) return Build(direction, length);
    Object* piece = _loaf->Child(static_cast<std::size_t>(_startLength - length - 1));
    LocalMoveTween(_loaf, {static_cast<float>(length - _startLength), 0}, seconds).Ease(Easing::Linear);
    if (length == 1) ScaleTween(_stub->Owner(), 0, seconds).Ease(Easing::InQuad);
    // The piece of the loaf at the blade gets narrower until nothing of it is left.
    ScaleTween(piece, {0, 1, 1}, seconds).Ease(Easing::Linear);
    LocalMoveTween(piece, {0.5f, 0}, seconds).Relative().Ease(Easing::Linear);
}

void SlicerLook::Hit() {
    Leave(_hitParticlesTemplate)->SetLocalPosition(Owner()->LocalPosition());
}
