#pragma once

#include "engine/scene/Object.h"

class ButtonText;
class Image;
class Text;
class TweenSliderFloat;
class UserLocation;

/// One card in the row of locations. Shows whether the location is finished, is being rebuilt, or is still
/// locked.
class LocationView : public Component {
    COMPONENT(LocationView, Component)
public:
    enum class LocState { Done = 0, Progress = 1, Locked = 2, None = 3 };

    void Init(UserLocation* location);
    /// Sets up the card of a league, which comes after the last location.
    void InitForRoyalLeague(const std::string& leagueTitle, const std::string& imgPath);
    LocState GetState() const;
    void UpdateVisual();

private:
    Ref<Text> title;
    Ref<Image> locationBack;
    Ref<TweenSliderFloat> sliderProgress;
    Ref<Object> imgLock;
    Ref<Text> completed; ///< label on a ribbon, which is its parent
    Ref<ButtonText> btnCheck;
    Ref<UserLocation> _location;
};
