#pragma once

#include "engine/scene/Object.h"

class ButtonText;
class Image;
class Text;
class TweenSliderFloat;
class UserLocation;

/// One card in the row of locations: finished and open to a look, being rebuilt, or still locked.
class LocationView : public Component {
    COMPONENT(LocationView, Component)
public:
    enum class LocState { Done = 0, Progress = 1, Locked = 2, None = 3 };

    void Init(UserLocation* location);
    /// The card after the last location.
    void InitForRoyalLeague(const std::string& leagueTitle, const std::string& imgPath);
    LocState GetState() const;
    void UpdateVisual();

private:
    Ref<Text> title;
    Ref<Image> locationBack;
    Ref<TweenSliderFloat> sliderProgress;
    Ref<Object> imgLock;
    Ref<Text> completed; ///< on a tape of its own
    Ref<ButtonText> btnCheck;
    Ref<UserLocation> _location;
};
