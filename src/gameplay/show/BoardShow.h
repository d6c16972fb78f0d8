#pragma once

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"
#include "gameplay/board/BoardLook.h"
#include "gameplay/chips/ChipType.h"

/// Dresses a level's board: says what its chips look like, and lays the floor under its sections.
class BoardShow : public Component, public BoardLook {
    COMPONENT(BoardShow, Component)
public:
    /// A chip of this kind goes, at this place of the world.
    Event<ChipType, Vector3> ChipTaken;

    void OnCreated() override;
    void ShowSections() override;
    Promise<> ComeIn() override;
    Promise<> LeaveSection(GridView& section) override;

private:
    static void AddMasks(const GridView& section);

    OrderedMap<ChipType, Template> _chips;
};
