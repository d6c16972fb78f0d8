#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;
struct ServerCommunityBySearch;

/// A team in short: of its emblem, its name and the number of its members, what the template has a place for.
class CommunityView : public Component {
    COMPONENT(CommunityView, Component)
public:
    void Init(const ServerCommunityBySearch& community);

private:
    Ref<Image> _emblem;
    Ref<Text> _teamName, _teamCount;
};
