#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/scene/Object.h"

class CaptionedIconTextHolder;
class CaptionedTextHolder;
class Text;
class UserInfoStats;

/// The figures of a player's profile. The template says which are shown, and where.
class UserInfoStatsView : public Component {
    COMPONENT(UserInfoStatsView, Component)
public:
    /// With the promo, a word about the league covers the league's figures.
    void Init(const UserInfoStats* stats, bool needShowLeaguePromo);

private:
    Ref<Text> _titleLeague;
    Ref<Text> _titleGeneral;
    OrderedMap<std::string, Ref<CaptionedIconTextHolder>> _statViews; ///< by the name of their StatType
    std::vector<Ref<CaptionedIconTextHolder>> _comingSoonViews;
    Ref<CaptionedTextHolder> _leaguePromo;
};
