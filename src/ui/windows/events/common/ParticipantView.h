#pragma once

#include "config/items/ItemCount.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "events/EventRatingData.h"

class BasicButton;
class Image;
class Text;
class UserProfileView;

/// The base of whatever shows one player of a room: face, name, team, place and points. The template has as
/// many of them as it likes. The player's own stands out by its plate and its colours.
class ParticipantView : public Component {
    COMPONENT(ParticipantView, Component)
public:
    static constexpr int Medals = 3;

    /// A bubble with what a place wins; nothing for no prize.
    static void ShowPrizeHint(const Object* anchor, int place, const std::vector<ItemCount>& prize);

    /// All that doesn't change with the points.
    void ShowPlayer(const EventUserData& line, const EventRatingData& rating);

protected:
    /// The first places get their medal; of the others the number shows only if asked for.
    void ShowPlace(int place, bool always);

    Ref<Text> _score;
    Ref<Image> _medal;

private:
    void ShowTeam(const ServerCommunityBySearch* team);
    void GiveNameRoom(bool isAlone);

    Ref<UserProfileView> _profileView;
    Ref<Text> _playerName, _teamName, _place;
    Ref<Image> _teamLogo, _plateBg;
    Ref<BasicButton> _btnTeam;
    Picture _myBg;
    Color _myColorName;
    float _nameHeight = 0; ///< above a team; found out at first use
};
