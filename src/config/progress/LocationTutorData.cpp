/*
 * Reads the steps of the levels' tutorials and prepares them for use. The names and ranges from
 * the file stay in private fields, and `AfterRead` derives from them the lists that the getters
 * return. It must therefore run once the fields are filled, and again if they change. The names of
 * the panels to click and to point at are converted on each call instead.
 */
#include "config/progress/LocationTutorData.h"

#include "core/Utils.h"
#include "engine/data/EnumText.h"

RECORD_FIELDS(TutorPlace, KEY("x", x), KEY("y", y));
RECORD_FIELDS(TutorCell, KEY("x", x), KEY("y", y));
RECORD_FIELDS(InteractionTiles, KEY("positions", Positions), KEY("mode", Mode));
RECORD_FIELDS(TutorBoardArrow, KEY("position", Position), KEY("direction", Direction));
RECORD_FIELDS(LocationTutorData, KEY("text", Text).OmitNull(), KEY("text_pos", TextPos).OmitNull(),
              KEY("show_tiles", ShowTiles).OmitNull(), KEY("show_tiles_range", ShowTilesInRange).OmitNull(),
              KEY("inter_tiles", _interTiles).OmitNull(), KEY("show_move", _showMove).OmitNull(),
              KEY("show_chips", _showChips).OmitNull(), KEY("show_panels", _showPanels).OmitNull(),
              KEY("click_panel", _clickPanel).OmitNull(), KEY("arrow_panel", _arrowPanel).OmitNull(),
              KEY("boost_set", _boostSettings).OmitNull(), KEY("boost_id", BoostItemID).OmitNull(),
              KEY("need_wait", _needWait).OmitNull(), KEY("need_wait_chips", _needWaitChipsState).OmitNull(),
              KEY("board_arrows", BoardArrows).OmitNull(), KEY("delay", TutorDelay).OmitNull(),
              KEY("fade_time", FadeTime).OmitNull());
RECORD_FIELDS_FROM(LocationTutorDataArray, StaticCollectionItem, KEY("tutors", Tutors));

namespace {
/// Converts names to members of an enumeration. Unknown names are skipped.
template <class E>
std::vector<E> ParseAll(const std::vector<std::string>& names) {
    std::vector<E> values;
    for (const std::string& name : names)
        if (const std::optional<E> value = ParseEnum<E>(name)) values.push_back(*value);
    return values;
}

// Needs two positions, which `AfterRead` checks. Both corners are included: from (1,2) to (2,3)
// gives (1,2), (1,3), (2,2) and (2,3). If the first corner is greater in x or y, the list stays
// empty.
InteractionTiles AllCells(const InteractionTiles& range) {
    InteractionTiles tiles{.Mode = range.Mode};
    const TutorCell from = range.Positions[0], to = range.Positions[1];
    for (int x = from.x; x <= to.x; ++x)
        for (int y = from.y; y <= to.y; ++y) tiles.Positions.push_back({{x, y}});
    return tiles;
}
} // namespace

std::optional<TutorShowPanels> LocationTutorData::ClickPanel() const {
    return ParseEnum<TutorShowPanels>(_clickPanel);
}
std::optional<TutorShowPanels> LocationTutorData::ArrowPanel() const {
    return ParseEnum<TutorShowPanels>(_arrowPanel);
}

void LocationTutorData::AfterRead() {
    _panels = ParseAll<TutorShowPanels>(_showPanels);
    // "nopers" isn't a member of the enumeration, so `ParseAll` drops it. That is why the raw
    // names are searched here, in upper or lower case.
    const bool noPers =
        std::ranges::any_of(_showPanels, [](const std::string& name) { return ToLower(name) == NO_PERS; });
    if (!noPers) Utils::AddOnce(_panels, TutorShowPanels::Pers);
    _chips = ParseAll<ChipType>(_showChips);
    _boostOptions = ParseAll<TutorBoostScreenSettings>(_boostSettings.value_or(std::vector<std::string>()));
    // Without this, a second call would keep the checker of the earlier data.
    _checker.reset();
    if (_needWaitChipsState) _checker.emplace(*_needWaitChipsState);
    // Other modes, `MoveRange` among them, keep their positions as read, and so does a
    // `ClickRange` that doesn't have exactly two. An expanded range still has the mode
    // `ClickRange`.
    _interaction = _interTiles;
    if (_interTiles && _interTiles->Mode == InteractionTilesMode::ClickRange &&
        _interTiles->Positions.size() == 2)
        _interaction = AllCells(*_interTiles);
}

const std::vector<LocationTutorData>& LocationTutorsData::GetTutors(int levelId) const {
    // Static because the function returns a reference, which must stay valid after the call.
    static const std::vector<LocationTutorData> none;
    const LocationTutorDataArray* lessons = Get(levelId);
    return lessons ? lessons->Tutors : none;
}
