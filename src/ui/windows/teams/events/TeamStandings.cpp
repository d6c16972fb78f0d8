/*
 * Fills a scrolling ranking with one row per team or member and keeps the player's own row in
 * view. ShowMembers() turns an event's participants into lines and hands them to Show(), which
 * also takes lines of teams directly. Show() updates the rows, places the dividers and remembers
 * the own row; CheckForHideMyItems() then decides, now and after each scroll, whether the pinned
 * copy replaces that row.
 */
#include "ui/windows/teams/events/TeamStandings.h"

#include "core/Game.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/ScrollRect.h"
#include "events/teams/UserCommunityEvent.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/texts/TextHolder.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextHint.h"

COMPONENT_FIELDS(TeamStandingView, FIELD(_reward));
COMPONENT_FIELDS(TeamStandings, FIELD(_scroll), FIELD(_rowTemplate), FIELD(_pinnedRow),
                 FIELD(_zeroPointsDivider), FIELD(_notParticipantDivider), FIELD(_notFound));

bool TeamStanding::IsOwn() const {
    return Player ? Player->IsCurrent() : Team.Id == Game::User->Community->Id();
}

void TeamStandingView::Init(const TeamStanding& line) {
    SetPlace(line.Place, line.Status == EventParticipantStatus::Play);
    SetScore(line.Score);
    line.Player ? ShowPlayer(line.Player, nullptr) : ShowTeam(line.Team);
    SetEmblemShown(!line.Player);

    // Set in both cases, because Init() can run again on the same row, as it does on the pinned
    // one.
    _reward->Owner()->SetActive(line.Reward.has_value());
    if (!line.Reward) return;
    _reward->SetItemCount(*line.Reward);
    // The key is copied into the handler, since `line` needn't live until the tap.
    _reward->Get<BasicButton>()->SetOnClick(this, [this, key = line.RewardHint] {
        if (auto* hint = HintFactory::Create<TextHint>()) hint->Show(_reward->Owner(), Game::Localize(key));
    });
}

void TeamStandings::OnCreated() {
    _scroll->Changed.Add(this, [this](Vector2) { CheckForHideMyItems(); });
}

void TeamStandings::ShowMembers(const UserCommunityEvent& event, const std::string& keyPrefix,
                                const std::string& rewardHint) {
    _zeroPointsDivider->SetText(Game::Localize(keyPrefix + "_zeropointsdivider"));
    _notParticipantDivider->SetText(Game::Localize(keyPrefix + "_notparticipantdivider"));
    std::vector<TeamStanding> lines;
    // The participants must come grouped by status, those with Play first, because Show() puts a
    // divider wherever the status changes.
    for (const EventParticipantData& member : event.Participants)
        lines.push_back({.Place = member.Place,
                         .Score = member.Score,
                         .Player = member.Data,
                         .Status = member.Status,
                         .Reward = event.GetRewardForParticipant(member.Data->Uid()),
                         .RewardHint = rewardHint});
    Show(lines);
}

void TeamStandings::Show(const std::vector<TeamStanding>& lines) {
    using enum EventParticipantStatus;
    _notFound->SetActive(lines.empty());
    _zeroPointsDivider->Owner()->SetActive(false);
    _notParticipantDivider->Owner()->SetActive(false);
    // The old row may be gone or stand for someone else after the update. If no line is the
    // player's own, it stays null and nothing is pinned.
    _ownRow = nullptr;

    EventParticipantStatus group = Play;
    _rows.Update(_rowTemplate, lines, &TeamStanding::Key,
                 [&](TeamStandingView* row, const TeamStanding& line, bool) {
                     // True for the first row of a new group. With the statuses Play, Play,
                     // StartEvent, the divider for zero points comes before the third row. Since
                     // `group` begins as Play, a list without such members starts with a divider.
                     if (std::exchange(group, line.Status) != line.Status) {
                         Object* divider =
                             (group == StartEvent ? _zeroPointsDivider : _notParticipantDivider)->Owner();
                         divider->SetActive(true);
                         // First the divider goes to the end, then the row goes behind it. The
                         // other way round, the divider would stand below the row that opens its
                         // group.
                         divider->SetLast();
                         row->Owner()->SetLast();
                     }
                     row->Init(line);
                     if (!line.IsOwn()) return;
                     _ownRow = row;
                     _pinnedRow->Init(line);
                 });
    // The check below compares positions on the screen, which are out of date until the layout is
    // rebuilt.
    Layouts::RebuildNow(_scroll->Content());
    CheckForHideMyItems();
}

void TeamStandings::ScrollToTop() {
    // Without this, a scroll still in motion could carry the list away from the top again.
    _scroll->Stop();
    _scroll->SetPosition({0, 1});
}

void TeamStandings::CheckForHideMyItems() {
    const auto heightOf = [&](const Component* row) { return Owner()->ToLocal(row->Owner()->Position()).y; };
    // The own row counts as out of view when it lies more than 1 unit below the pinned one. With
    // the pinned row at -400, a row at -400.5 isn't replaced, but one at -402 is.
    const bool isPinned = _ownRow && heightOf(_ownRow) < heightOf(_pinnedRow) - 1;
    _pinnedRow->Owner()->SetActive(isPinned);
    // The row becomes transparent instead of inactive, so it keeps its space in the list and its
    // position can still be compared.
    if (_ownRow) _ownRow->Get<CanvasGroup>()->alpha = isPinned ? 0 : 1;
}
