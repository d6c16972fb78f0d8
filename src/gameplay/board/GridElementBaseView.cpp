/*
 * Gives board elements their ID and position, and keeps the object's place and name in step with
 * them.
 */
#include "gameplay/board/GridElementBaseView.h"

#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/GridView.h"
#include "gameplay/level/PlayfieldView.h"

#include <cstdio>

COMPONENT_FIELDS(GridElementBaseView);

void GridElementBaseView::Init(PlayfieldView* playfieldView, GridView* gridView) {
    _playfield = playfieldView;
    _grid = gridView;
    _id = GenerateId();
}

void GridElementBaseView::SetPosition(Vector2Int position) {
    // The position begins at `Nowhere`, so a first call with (0, 0) still counts as a change.
    if (position == _position) return;
    StorePosition(position);
    Owner()->SetLocalPosition(Vector2(position));
}

void GridElementBaseView::StorePosition(Vector2Int position) {
    _position = position;
    if (GamePlayConst::IsHeadless()) return;
    // Four numbers of at most 11 characters and 9 characters of fixed text make 53, so the name
    // fits and `length` stays within the buffer.
    char name[64];
    const int length = std::snprintf(name, sizeof name, "Id_%d (S%d.%d:%d)", _id,
                                     _grid ? _grid->GridIndex() : -1, position.x, position.y);
    Owner()->SetName(std::string_view(name, static_cast<std::size_t>(length)));
}

std::string GridElementBaseView::ToString() const {
    return "[ID:" + std::to_string(_id) + "] Position: (" + std::to_string(X()) + ":" + std::to_string(Y()) +
           ")";
}
