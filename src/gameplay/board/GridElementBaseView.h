#pragma once

#include "engine/scene/Object.h"

#include <string>

class GridView;
class PlayfieldView;

/// What cells and chips have in common: a number of their own, the level and the section they belong to, and
/// a place in it. Columns are counted from the left, rows from the bottom; a cell is one unit wide.
class GridElementBaseView : public Component {
    COMPONENT(GridElementBaseView, Component)
public:
    static int GenerateId() { return ++_lastId; }

    void Init(PlayfieldView* playfieldView, GridView* gridView);

    int Id() const { return _id; }
    const Ref<PlayfieldView>& Playfield() const { return _playfield; }
    const Ref<GridView>& Grid() const { return _grid; }

    Vector2Int Position() const { return _position; }
    int X() const { return _position.x; }
    int Y() const { return _position.y; }
    /// Moves the object there too.
    virtual void SetPosition(Vector2Int position);

    virtual std::string ToString() const;

protected:
    /// Says where it is, in the name that tools show.
    void StorePosition(Vector2Int position);

    Ref<PlayfieldView> _playfield;
    Ref<GridView> _grid;

private:
    static constexpr int Nowhere = -2147483647 - 1;
    static inline int _lastId = 0;

    int _id = 0;
    Vector2Int _position{Nowhere, Nowhere};
};
