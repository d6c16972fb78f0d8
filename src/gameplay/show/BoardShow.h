#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"
#include "engine/time/Tween.h"
#include "gameplay/board/BoardLook.h"

class CellView;
class CombinationCandidate;

/// Draws what belongs to a level's board apart from the chips, such as the floor and the hints. Also holds
/// the templates from which the chips are made.
class BoardShow : public Component, public BoardLook {
    COMPONENT(BoardShow, Component)
public:
    void OnCreated() override;
    void OnDestroyed() override;
    void ShowSections() override;
    Promise<> ComeIn() override;
    void ShowShade(bool isShown) override;
    Promise<> LeaveSection(GridView& section) override;

private:
    /// Enlarges the chip in the cell that the player touches, and marks this cell. If `cell` is null, removes
    /// both effects.
    void ShowHeld(CellView* cell);
    /// Marks the hinted move with a frame. If the move is a swap, also moves a chip a little towards its new
    /// cell and back. Null removes the hint.
    void ShowHint(const CombinationCandidate* hint);
    static void AddMasks(const GridView& section);

    OrderedMap<ChipType, Template> _chips;
    Template _backdropTemplate;
    Ref<Object> _backdrop;
    Tween _shadeFade;
    Ref<Object> _selection;
    Ref<Object> _held;
    Ref<Object> _hintFrame;
    Ref<Object> _nodding;
    Tween _nod;
};
