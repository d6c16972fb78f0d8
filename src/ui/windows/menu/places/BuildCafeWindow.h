#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Image;
class ItemCountView;
class LocationProgressBar;
class Text;
class UserLocation;

/// Finishes, at one press, all that the player's stars can pay for. It can't be left: it closes when the
/// location's chest opens.
class BuildCafeWindow : public AbstractWindow {
    COMPONENT(BuildCafeWindow, AbstractWindow)
public:
    static constexpr const char* LOCK_KEY = "BuildCafe";
    static constexpr int MAX_STARS_TO_CREATE = 40;

    static BuildCafeWindow* Of(UserLocation* location, bool ignoreAutoCompleteSettings);

    /// Resolved when the build and its whole celebration are over, also when they failed.
    const Promise<> EndLocation = Promise<>::Pending();

    /// The rest of the location, and each whole one after it that the player's stars cover too.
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
    int _shownStars = 0; ///< falls as the stars leave, before any is spent
};
