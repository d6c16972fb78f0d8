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

    /// Resolved after the player has finished the location and closed the windows that follow, or after an
    /// error.
    const Promise<> EndLocation = Promise<>::Pending();

    /// Returns how many stars it costs to finish this location and the next ones that the player can also
    /// afford.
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
