#pragma once

#include "config/StaticCollection.h"
#include "config/progress/NeedWaitChipChecker.h"
#include "engine/core/Geometry.h"

#include <optional>
#include <vector>

/// A part of the level's screen that a tutorial can leave undimmed.
enum class TutorShowPanels { Goal, Pers, Moves, Field, Boost1, Boost2, Boost3, Boost4, PastaWall, Boost5 };
ENUM_NAMES(TutorShowPanels, ENUM_NAME(Goal), ENUM_NAME(Pers), ENUM_NAME(Moves), ENUM_NAME(Field),
           ENUM_NAME(Boost1), ENUM_NAME(Boost2), ENUM_NAME(Boost3), ENUM_NAME(Boost4), ENUM_NAME(PastaWall),
           ENUM_NAME(Boost5));

enum class TutorBoostScreenSettings { NoShade, NoTop, NoMoveButton };
ENUM_NAMES(TutorBoostScreenSettings, ENUM_NAME(NoShade), ENUM_NAME(NoTop), ENUM_NAME(NoMoveButton));

enum class InteractionTilesMode { Click, ClickRange, Move, MoveRange };
ENUM_NAMES(InteractionTilesMode, ENUM_NAME(Click), ENUM_NAME(ClickRange), ENUM_NAME(Move),
           ENUM_NAME(MoveRange));

enum class TutorArrowDirection { Up, Left, Down, Right };
ENUM_NAMES(TutorArrowDirection, ENUM_NAME(Up), ENUM_NAME(Left), ENUM_NAME(Down), ENUM_NAME(Right));

/// A position on the board (`TutorPlace`), or one of its cells (`TutorCell`). Both are objects with "x" and
/// "y" in the file "tutors".
struct TutorPlace : Vector2 {
    RECORD(TutorPlace);
};
struct TutorCell : Vector2Int {
    RECORD(TutorCell);
};

/// Where on the board the player must tap or swipe in a step of a tutorial.
struct InteractionTiles {
    std::vector<TutorCell> Positions;
    InteractionTilesMode Mode = InteractionTilesMode::Click;

    RECORD(InteractionTiles);
};

struct TutorBoardArrow {
    TutorPlace Position;
    TutorArrowDirection Direction = TutorArrowDirection::Up;

    RECORD(TutorBoardArrow);
};

/// One step of the tutorial that explains something new in a level.
class LocationTutorData {
public:
    static constexpr const char* NO_PERS = "nopers";

    std::string Text; ///< key of the message; empty for none
    std::vector<TutorPlace> TextPos;
    std::vector<TutorCell> ShowTiles;        ///< cells that aren't dimmed
    std::vector<TutorCell> ShowTilesInRange; ///< lower left and upper right cell of an undimmed rectangle
    std::optional<int> BoostItemID;
    std::vector<TutorBoardArrow> BoardArrows;
    std::optional<float> TutorDelay;
    std::optional<float> FadeTime;

    bool ShowMove() const { return _showMove.value_or(1) > 0; }
    bool NeedWait() const { return _needWait.value_or(1) > 0; }
    const std::vector<ChipType>& ShowChips() const { return _chips; }
    /// Parts of the level's screen that aren't dimmed. The cook (`Pers`) is one of them, unless the step
    /// lists "nopers".
    const std::vector<TutorShowPanels>& ShowPanels() const { return _panels; }
    std::optional<TutorShowPanels> ClickPanel() const;
    std::optional<TutorShowPanels> ArrowPanel() const;
    const std::vector<TutorBoostScreenSettings>& BoostOptions() const { return _boostOptions; }
    /// Where on the board the player must tap or swipe. A range of cells to tap is listed cell by cell.
    const std::optional<InteractionTiles>& InterTiles() const { return _interaction; }
    /// The chips that must be on the board before the next step begins. Empty if the tutorial doesn't wait
    /// for any.
    const std::optional<::NeedWaitChipChecker>& NeedWaitChipChecker() const { return _checker; }

    RECORD(LocationTutorData);
    void AfterRead();

private:
    // Values as the file "tutors" has them.
    std::optional<int> _showMove;
    std::optional<int> _needWait;
    std::vector<std::string> _showChips;
    std::vector<std::string> _showPanels;
    std::string _clickPanel;
    std::string _arrowPanel;
    std::optional<std::vector<std::string>> _boostSettings;
    std::optional<std::vector<NeedWaitChipData>> _needWaitChipsState;
    std::optional<InteractionTiles> _interTiles;

    std::vector<ChipType> _chips;
    std::vector<TutorShowPanels> _panels;
    std::vector<TutorBoostScreenSettings> _boostOptions;
    std::optional<InteractionTiles> _interaction;
    std::optional<::NeedWaitChipChecker> _checker;
};

class LocationTutorDataArray : public StaticCollectionItem {
public:
    std::vector<LocationTutorData> Tutors;

    RECORD(LocationTutorDataArray);
};

/// The steps of all levels' tutorials, by level number.
class LocationTutorsData : public StaticCollection<LocationTutorDataArray> {
public:
    using StaticCollection::StaticCollection;

    /// The steps of this level's tutorial in their order. Empty if the level has no tutorial.
    const std::vector<LocationTutorData>& GetTutors(int levelId) const;
};
