#pragma once

#include "config/items/ItemCount.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "events/EventRatingData.h"

class BasicButton;
class Image;
class Text;
class UserProfileView;

/// A base class for views that show one player of an event: picture, name, team, place and points. A template
/// may leave out some of them.
class ParticipantView : public Component {
    COMPONENT(ParticipantView, Component)
public:
    static constexpr int Medals = 3;

    /// Opens a bubble at `anchor` with the prize for this rank. Does nothing if the prize is empty.
    static void ShowPrizeHint(const Object* anchor, int place, const std::vector<ItemCount>& prize);

    /// Shows the player's picture, name and team.
    void ShowPlayer(const EventUserData& line, const EventRatingData& rating);

protected:
    /// Shows a medal and a number for the first three places. Other places have a number only if `always` is
    /// true.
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
    float _nameHeight = 0; ///< the name's height if a team's name stands below; 0 until it is measured
};
