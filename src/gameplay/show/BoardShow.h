#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"
#include "engine/time/Tween.h"
#include "gameplay/board/BoardLook.h"

class CellView;
class CombinationCandidate;

/// Draws what belongs to a level's board apart from the chips: the floor, the background, the hints and the
/// table cloths. It also has the templates from which the chips are made.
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
    /// Enlarges the chip in the cell that the player touches, and marks this cell. Null when the player lets
    /// go.
    void ShowHeld(CellView* cell);
    /// Draws a frame around the chips that the hinted move would take, and moves its chip a little towards
    /// the new cell and back. Null removes the hint.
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
