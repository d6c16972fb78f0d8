#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;
struct ServerCommunityBySearch;

/// Shows a team's emblem, its name and the number of its members. A template may leave out any of them.
class CommunityView : public Component {
    COMPONENT(CommunityView, Component)
public:
    void Init(const ServerCommunityBySearch& community);

private:
    Ref<Image> _emblem;
    Ref<Text> _teamName, _teamCount;
};
