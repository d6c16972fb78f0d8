#pragma once

#include "core/ChipTypeForward.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"
#include "engine/time/Tween.h"
#include "gameplay/board/BoardLook.h"

class CellView;
class CombinationCandidate;

/// Dresses a level's board: says what its chips look like, and lays the floor under its sections.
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
    /// The cell under the player's finger.
    void ShowHeld(CellView* cell);
    /// Frames what a move would take, and lets the chip that is to be moved nod towards its place.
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
