#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/scene/Object.h"

class CaptionedIconTextHolder;
class CaptionedTextHolder;
class Text;
class UserInfoStats;

/// The statistics in a player's profile. The template decides which of them are shown, and where.
class UserInfoStatsView : public Component {
    COMPONENT(UserInfoStatsView, Component)
public:
    /// Shows these statistics. With `needShowLeaguePromo`, also shows a text about the league.
    void Init(const UserInfoStats* stats, bool needShowLeaguePromo);

private:
    Ref<Text> _titleLeague;
    Ref<Text> _titleGeneral;
    OrderedMap<std::string, Ref<CaptionedIconTextHolder>>
        _statViews; ///< the views, by the name of their StatType
    std::vector<Ref<CaptionedIconTextHolder>> _comingSoonViews;
    Ref<CaptionedTextHolder> _leaguePromo;
};
