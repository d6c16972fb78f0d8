#pragma once

#include "engine/scene/Object.h"

#include <string>

class GridView;
class PlayfieldView;

/// The base class of cells and chips, which have a position in a section of the level. Columns are counted
/// from the left and rows from the bottom, beginning with 0. A cell is one unit wide.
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
    /// Changes the position on the board, and moves the object there.
    virtual void SetPosition(Vector2Int position);

    virtual std::string ToString() const;

protected:
    /// Stores the position, but doesn't move the object.
    void StorePosition(Vector2Int position);

    Ref<PlayfieldView> _playfield;
    Ref<GridView> _grid;

private:
    static constexpr int Nowhere = -2147483647 - 1;
    static inline int _lastId = 0;

    int _id = 0;
    Vector2Int _position{Nowhere, Nowhere};
};
