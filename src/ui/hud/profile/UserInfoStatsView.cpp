/*
 * Fills the statistics page from the player's numbers. Init goes through the names of StatType and
 * fills those views that the template has under such a name. Without statistics, the views show 0.
 */
#include "ui/hud/profile/UserInfoStatsView.h"

#include "core/Game.h"
#include "core/WordForms.h"
#include "engine/ui/Text.h"
#include "profile/UserInfoStats.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/texts/TextHolder.h"

COMPONENT_FIELDS(UserInfoStatsView, FIELD(_titleLeague), FIELD(_titleGeneral), FIELD(_statViews),
                 FIELD(_comingSoonViews), FIELD(_leaguePromo));

// The names serve as keys, so renaming one breaks its links: locations_end finds the view of that
// name, the icon img/userStats/locations_end and the text stat_locations_end.
ENUM_NAMES(StatType, ENUM_NAME(level_end_try_1), ENUM_NAME(cmmnt_items_request_add_21),
           ENUM_NAME(cmmnt_items_request_get_21), ENUM_NAME(cmmnt_items_request_add_81), ENUM_NAME(cllsuse_2),
           ENUM_NAME(cllsuse_3), ENUM_NAME(locations_end), ENUM_NAME(league_all_score),
           ENUM_NAME(league_max_score), ENUM_NAME(league_place_1), ENUM_NAME(league_score));

namespace {
void Fill(CaptionedIconTextHolder* view, const std::string& icon, const std::string& caption, int value) {
    IconPlacer::LoadFromAssets(view->Icon(), "img/userStats/" + icon);
    view->SetCaption(caption);
    view->SetText(std::to_string(value));
}
} // namespace

void UserInfoStatsView::Init(const UserInfoStats* stats, bool needShowLeaguePromo) {
    _titleLeague->Set(Game::Localize("stats_title_league"));
    _titleGeneral->Set(Game::Localize("stats_title_general"));
    // These views stand for no statistic, so they share one icon and caption, and their number is
    // 0.
    for (const auto& view : _comingSoonViews) Fill(view, "i_come_soon", Game::Localize("coming_soon"), 0);
    // A statistic without a view in the template is skipped.
    for (const auto& [kind, name] : EnumNames<StatType>::List())
        if (const auto view = _statViews.Get(name))
            Fill(view, name, WordForms::ToLower(Game::Localize(std::string("stat_") + name)),
                 stats ? stats->GetStatValue(static_cast<StatType>(kind)) : 0);

    _leaguePromo->Owner()->SetActive(needShowLeaguePromo);
    _leaguePromo->SetCaption(Game::Localize("stats_title_league"));
    _leaguePromo->SetText(Game::Localize("league_promo_desc"));
}
