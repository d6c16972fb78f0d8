/*
 * Runs the loading screen: its progress, its jumping treats and the two things that can interrupt
 * a load. OnCreated connects the buttons and the game's events, and Initialize puts the screen
 * into its starting state, also after an earlier FadeOut. A version error or an offer to save
 * progress takes the place of the progress bar. CheckSocialSave returns a promise that the play
 * button resolves, so the caller can hold the load until then.
 */
#include "ui/preloader/PreloaderScreen.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "core/BuildSettings.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "net/GameNetwork.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsHolder.h"

#include <numbers>

COMPONENT_FIELDS(PreloaderScreen, FIELD(version), FIELD(uid), FIELD(progressText), FIELD(message),
                 FIELD(messageContainer), FIELD(test), FIELD(saveProgressButtonPanel), FIELD(ProgressBar),
                 FIELD(_bottomImage), FIELD(updateBtn), FIELD(saveButton), FIELD(playButton),
                 FIELD(languageButton), FIELD(canvasGroup), FIELD(_treats), FIELD(fadeDuration));

namespace {
/// The request to update the program, in one language. These texts are built in, because the server may
/// refuse this version before the language files are loaded.
struct UpdateWords {
    std::string_view locale;
    const char *message, *button;
};
// English must stay first, because OnVersionError falls back to the first entry.
constexpr UpdateWords updateWords[] = {
    {"en", "Please update to the latest version to get the best new features.", "Update"},
    {"ru", "Необходимо обновить игру до последней версии!", "Обновить"},
    {"pt", "Atualize para a última versão para obter as melhores novas funcionalidades.", "Atualizar"},
};
} // namespace

PreloaderScreen* PreloaderScreen::Open(Object* parent) {
    return Template("Hud/Preloader").Make<PreloaderScreen>(parent);
}

void PreloaderScreen::OnCreated() {
    Game::OnScreenResize.Add(this, &PreloaderScreen::OnScreenResize);
    Game::VersionError.Add(this, &PreloaderScreen::OnVersionError);
    updateBtn->SetOnClick(&Game::UpdateBuild);
    saveButton->SetOnClick(&OnSaveButtonClick);
    languageButton->SetOnClick([] { WindowsHolder::Open("LanguageChangeWindow"); });
    playButton->SetOnClick(this, [this] { OnPlayButtonClick(); });
}

void PreloaderScreen::Initialize() {
    // A fade that is still running would go on lowering the alpha and switch the screen off when
    // it completes.
    _fade.Kill();
    Owner()->SetActive(true);
    canvasGroup->alpha = 1;
    // SetProgress only raises the value, so the field is reset directly. After a load that reached
    // 100, SetProgress(0) alone would leave it at 100.
    progress = 0;
    SetProgress(0);
    uid->Set("");
    version->Set("ver: " + Device::About().version);
    test->Set(BuildSettings::IsTest() ? "TEST" : "");
    ProgressBar->Owner()->SetActive(true);
    for (Object* offer : {saveProgressButtonPanel.Get(), messageContainer.Get(), updateBtn->Owner().Get()})
        offer->SetActive(false);
    OnScreenResize();
}

void PreloaderScreen::HideProgress() const {
    ProgressBar->Owner()->SetActive(false);
}

void PreloaderScreen::SetProgress(int percent) {
    // Reports may come out of order: 40 followed by 25 keeps the text at "40%" and the bar at 0.4.
    progress = std::max(progress, percent);
    progressText->Set(Format("{}%", progress));
    ProgressBar->SetValue(static_cast<float>(progress) / 100);
}

void PreloaderScreen::SetGroup(int group) {
    // Replaces the text that Initialize has set. Game::Static must exist by now, because its group
    // is the second number.
    version->Set(Format("{} ({}/{})", Device::About().version, group, Game::Static->Group));
}

void PreloaderScreen::SetUid(const std::string& value) {
    uid->Set("Uid: " + PlainText(value));
}

void PreloaderScreen::OnUpdate() {
    for (std::size_t i = 0; i < _treats.size(); ++i) {
        // Each treat is in the air for one beat, rests for the next, and runs 0.16 of a beat
        // behind the one before it. The negative half of the sine is cut to 0, which makes the
        // rest. Squaring softens the take-off and the landing: a sixth of a beat into the hop the
        // sine is 0.5 and the height 8.5, and at half a beat it reaches the full 34.
        const double beat = Clock::UnscaledTime() * 1.6 - 0.16 * static_cast<double>(i);
        const auto hop = static_cast<float>(std::max(0., std::sin(beat * std::numbers::pi)));
        _treats[i]->SetAnchoredPosition({_treats[i]->AnchoredPosition().x, 34 * hop * hop});
    }
}

/// Moves the lower part of the picture further up on tall screens.
void PreloaderScreen::OnScreenResize() {
    // Tall means more than twice as high as wide: 1080 x 2340 is tall, 1080 x 1920 is not, and
    // exactly 1 : 2 is not either.
    const bool isTall = Screen::Width() * 2 < Screen::Height();
    _bottomImage->SetAnchoredPosition({0, isTall ? -100.f : -220.f});
}

Promise<> PreloaderScreen::FadeOut() {
    // Stops an earlier fade, so that two of them do not drive the same alpha. The object is
    // switched off only when the fade completes.
    _fade.Kill();
    _fade =
        FadeTween(canvasGroup.Get(), 0, fadeDuration).OnComplete(this, [this] { Owner()->SetActive(false); });
    return _fade.Ending();
}

void PreloaderScreen::OnVersionError() {
    // A locale without an entry, such as "de", keeps the English words.
    const UpdateWords* words = updateWords;
    for (const UpdateWords& each : updateWords)
        if (each.locale == GameLocalization::Locale) words = &each;
    message->Set(words->message);
    updateBtn->SetText(words->button);
    messageContainer->SetActive(true);
    updateBtn->Owner()->SetActive(true);
    ProgressBar->Owner()->SetActive(false);
}

bool PreloaderScreen::OffersUpdate() const {
    // The message container doubles as the state: OnVersionError switches it on and Initialize
    // switches it off.
    return messageContainer->ActiveSelf();
}

bool PreloaderScreen::IsSaveOffered() {
    // WasRegisterFromServer chooses which of the two settings counts.
    const bool isWanted = Game::User->WasRegisterFromServer
                              ? Game::Settings->NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER_REG
                              : Game::Settings->NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER;
    // The adapter is checked on its own, because IsSocialLogged also answers false when there is
    // none, and the offer would then appear with nothing to sign in to.
    return isWanted && SocialNetwork::CanSaveProgress && !BuildSettings::IsEditor() &&
           SocialNetwork::CurrentAdapter() && !IsSocialLogged() && Game::Network->IsOnline();
}

bool PreloaderScreen::IsSocialLogged() {
    const auto* adapter = SocialNetwork::CurrentAdapter();
    return adapter && adapter->IsLoggedIn.Get();
}

void PreloaderScreen::OnSaveButtonClick() {
    WindowsHolder::Open("ChooseSocialWindow");
}

Promise<> PreloaderScreen::CheckSocialSave() {
    if (!IsSaveOffered()) return Promise<>::Resolved();
    ServerLogs::SendLog("preloader_show_save_buttons");
    saveButton->SetText(Game::Localize("save_progress"));
    playButton->SetText(Game::Localize("play"));
    ProgressBar->Owner()->SetActive(false);
    saveProgressButtonPanel->SetActive(true);
    // Only the play button resolves this promise. The save button opens a window and leaves the
    // caller waiting, so the player can sign in first and then play.
    return _checkSavePromise = Promise<>::Pending();
}
