#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Image;
class ItemCountView;
class LocationProgressBar;
class Text;
class UserLocation;

/// Lets the player finish all remaining tasks of a location with one press. The player can't close this
/// window.
class BuildCafeWindow : public AbstractWindow {
    COMPONENT(BuildCafeWindow, AbstractWindow)
public:
    static constexpr const char* LOCK_KEY = "BuildCafe";
    static constexpr int MAX_STARS_TO_CREATE = 40;

    static BuildCafeWindow* Of(UserLocation* location, bool ignoreAutoCompleteSettings);

    /// Resolved when the location is finished and all animations about this have ended, or when this has
    /// failed.
    const Promise<> EndLocation = Promise<>::Pending();

    /// The number of stars for the rest of this location, and for each later location for which the player
    /// has enough stars left.
    int CalculateStars() const;
    Vector3 GetChestPos() const;
    void HideChest();
    void ManualClose();

protected:
    void OnWindowStart() override;
    void OnClose() override;

private:
    void Init(UserLocation* location, bool ignoreAutoCompleteSettings);
    void OnBuildClick();
    Promise<> Build();
    Promise<> DrawFlyStars();
    void ShowStars(int count);
    void FadeStars(float alpha);

    Ref<Text> _title;
    Ref<Text> _locationName;
    Ref<Image> _locationImage;
    Ref<LocationProgressBar> _progress;
    Ref<ButtonText> _buttonBuild;
    Ref<CanvasGroup> _starsCanvas;
    Ref<Text> _starsCountText;
    Ref<ItemCountView> _starsView;

    Ref<UserLocation> _location;
    bool _ignoreAutoCompleteSettings = false;
    int _shownStars = 0; ///< number on the counter; falls when stars fly off, before they are spent
};
