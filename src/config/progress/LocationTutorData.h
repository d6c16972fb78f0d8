#pragma once

#include "config/StaticCollection.h"
#include "config/progress/NeedWaitChipChecker.h"
#include "engine/core/Geometry.h"

#include <optional>
#include <vector>

/// What stays visible, is tapped or pointed at while a lesson runs.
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

/// In the file, places and cells are objects with an x and a y.
struct TutorPlace : Vector2 {
    RECORD(TutorPlace);
};
struct TutorCell : Vector2Int {
    RECORD(TutorCell);
};

/// The cells that the player must use, and how.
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

/// One step of a level's lesson.
class LocationTutorData {
public:
    static constexpr const char* NO_PERS = "nopers";

    std::string Text; ///< key of the message; empty for none
    std::vector<TutorPlace> TextPos;
    std::vector<TutorCell> ShowTiles;        ///< cells that the shade leaves out
    std::vector<TutorCell> ShowTilesInRange; ///< the same, as two corners
    std::optional<int> BoostItemID;
    std::vector<TutorBoardArrow> BoardArrows;
    std::optional<float> TutorDelay;
    std::optional<float> FadeTime;

    bool ShowMove() const { return _showMove.value_or(1) > 0; }
    bool NeedWait() const { return _needWait.value_or(1) > 0; }
    const std::vector<ChipType>& ShowChips() const { return _chips; }
    /// The person is always there, unless the step sends it away.
    const std::vector<TutorShowPanels>& ShowPanels() const { return _panels; }
    std::optional<TutorShowPanels> ClickPanel() const;
    std::optional<TutorShowPanels> ArrowPanel() const;
    const std::vector<TutorBoostScreenSettings>& BoostOptions() const { return _boostOptions; }
    /// A range that is to be clicked is given as all its cells.
    const std::optional<InteractionTiles>& InterTiles() const { return _interaction; }
    /// What the board must look like before the step goes on; none to go on at once.
    const std::optional<::NeedWaitChipChecker>& NeedWaitChipChecker() const { return _checker; }

    RECORD(LocationTutorData);
    void AfterRead();

private:
    // As they stand in the file.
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

/// The lessons by level.
class LocationTutorsData : public StaticCollection<LocationTutorDataArray> {
public:
    using StaticCollection::StaticCollection;

    /// The steps in their order; none for most levels.
    const std::vector<LocationTutorData>& GetTutors(int levelId) const;
};
