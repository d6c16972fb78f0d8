/*
 * A form for founding a team or editing an existing one. Init() prepares editing; if it hasn't run
 * by OnStart(), the form starts with a random team to be founded. `_community` is a draft: a
 * chosen emblem goes into it at once, the other fields only in UpdateCommunityFromFields(), just
 * before Create() or Save() sends it. CanSave() guards both ways, and UpdateButtons() shows its
 * result on the buttons.
 */
#include "ui/windows/teams/team/CommunityEditView.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "engine/data/Unicode.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "events/GlobalData.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/Loader.h"
#include "ui/hud/drops/DropController.h"
#include "ui/windows/teams/team/CommunityChooseEmblemWindow.h"
#include "ui/windows/teams/team/CommunityInfoWindow.h"
#include "ui/windows/teams/team/PropertySelector.h"

#include <set>

COMPONENT_FIELDS(CommunityEditView, FIELD(_nameInput), FIELD(_descriptionInput), FIELD(_emblem),
                 FIELD(_btnEmblem), FIELD(_btnCreate), FIELD(_btnSave), FIELD(_price), FIELD(_typeSelector),
                 FIELD(_languageSelector), FIELD(_levelSelector), FIELD(_loader));

// Lists the levels to choose from: the lowest allowed one, then the multiples of LVL_STEP up to
// LVL_MAX, and `present`. The set sorts them and drops duplicates. If the lowest were 15, the step
// 10, the maximum 50 and `present` 23, the result would be 15, 20, 23, 30, 40, 50.
std::vector<int> CommunityEditView::MinLevels(int present) {
    std::set<int> levels{present};
    // The remainder brings an uneven start to the next multiple: from 15 with a step of 10, it
    // adds 5, and from 20 the full 10.
    for (int level = Game::Settings->LEVEL_NEED_COMMUNITY; level <= LVL_MAX;
         level += LVL_STEP - level % LVL_STEP)
        levels.insert(level);
    return {levels.begin(), levels.end()};
}

void CommunityEditView::OnStart() {
    // A draft exists already if Init() was called, so Init() has to come before OnStart() for the
    // form to edit a team.
    if (!_community) {
        Show(GlobalCommunity::GetRandom(true));
        SetUpCreate();
    }
    _nameInput->SetPlaceholder(Game::Localize("community_window_name_default"));
    _descriptionInput->SetPlaceholder(Game::Localize("community_window_desc_default"));
    for (InputField* input : {_nameInput, _descriptionInput})
        input->Changed.Add(this, [this](const std::string&) { UpdateButtons(); });
    SetUpButton(_btnEmblem, "choose", this, [this] {
        // A team without an emblem passes a default one, and the picker then brings its id into
        // the valid range.
        CommunityChooseEmblemWindow::Of(_community->Emblem.value_or(CommunityEmblem()),
                                        {this, &CommunityEditView::SetEmblem});
    });
    UpdateButtons();
}

void CommunityEditView::Init(const GlobalCommunity& community, Callback<> onSave) {
    // Works on a clone, so the given team stays as it is if the player gives up or the request
    // fails.
    Show(community.Clone());
    _btnCreate->Owner()->SetActive(false);
    _btnSave->Owner()->SetActive(true);
    SetUpButton(_btnSave, "save", this, [this, onSave] { Save(onSave); });
}

void CommunityEditView::Show(Keep<GlobalCommunity> community) {
    _community = std::move(community);
    // Set silently, so filling the form doesn't count as typing. OnStart() updates the buttons
    // once itself.
    _nameInput->SetSilently(_community->Name);
    _descriptionInput->SetSilently(_community->Description);
    IconPlacer::LoadEmblem(_emblem, _community->EmblemPath());

    std::vector<PropertySelector::IdValue> types, languages, levels;
    for (const auto& [type, key] : GlobalCommunity::COMMUNITY_TYPES)
        types.push_back({type, Game::Localize(key)});
    // Without this type in the list, saving a new name would make a closed team open to everybody.
    if (_community->Type == GlobalCommunity::COMMUNITY_TYPE_INVITE)
        types.push_back({_community->Type, Game::Localize("cmnt_type_invite")});
    for (const std::string& code : Game::Settings->COMMUNITY_LANGS)
        languages.push_back({code, Game::Localize("language_" + code)});
    // The team's present level is added even if it is no multiple of the step, so the selector has
    // an entry for it.
    for (const int level : MinLevels(_community->MinLevel)) levels.push_back({level, std::to_string(level)});
    // Each selector gets its entries first and its value second, as the value has to be among
    // them.
    _typeSelector->Init(types);
    _typeSelector->SetData(_community->Type);
    _languageSelector->Init(languages);
    _languageSelector->SetData(_community->Lang);
    _levelSelector->Init(levels);
    _levelSelector->SetData(_community->MinLevel);
}

void CommunityEditView::SetEmblem(CommunityEmblem emblem) {
    _community->Emblem = emblem;
    // The picker may answer after this view is gone, hence the check before the picture is
    // touched.
    if (Exists()) IconPlacer::LoadEmblem(_emblem, emblem.Path());
}

bool CommunityEditView::CanSave() const {
    return !IsBlank(_nameInput->Get()) && !IsBlank(_descriptionInput->Get());
}

void CommunityEditView::UpdateButtons() {
    for (ButtonText* button : {_btnCreate, _btnSave}) button->SetLock(!CanSave(), true);
}

void CommunityEditView::UpdateCommunityFromFields() {
    _community->Name = _nameInput->Get();
    _community->Description = _descriptionInput->Get();
    // The types asked for here must match those that Show() put into the selectors: int for the
    // type and the level, a string for the language.
    _community->Type = _typeSelector->Data<int>();
    _community->MinLevel = _levelSelector->Data<int>();
    _community->Lang = _languageSelector->Data<std::string>();
}

void CommunityEditView::SetUpCreate() {
    _btnCreate->SetText(Game::Localize("create"));
    if (Game::Settings->COMMUNITY_INIT_PRICE.empty()) return;
    _price->SetItemCount(Game::Settings->COMMUNITY_INIT_PRICE.front());
    // Creating takes two taps: the first shows a question with the price at stake, and the second
    // calls Create().
    _btnCreate->SetOnClickAndDoubleClick(
        this, [this](FloatingText* question) { OnFirstCreateTap(question); }, [this] { Create(); });
}

// Lets the question stand if the form is filled in and the player can pay. Otherwise it resets the
// double tap, so the next tap counts as a first one again and can't create the team.
void CommunityEditView::OnFirstCreateTap(FloatingText* question) {
    if (CanSave() && Game::Checks->EnoughItems(Game::Settings->COMMUNITY_INIT_PRICE.front(), true)) return;
    _btnCreate->ResetDoubleClick();
    if (!question) return;
    // With a valid form, the items must have been missing, so the question goes away. With a blank
    // field, it turns into the error text.
    if (CanSave())
        question->Kill();
    else
        question->SetText(Game::Localize("cmnt_validate_err"));
}

Promise<> CommunityEditView::Create() {
    // Checked again, as the fields or the player's items may have changed since the first tap.
    if (!CanSave() || !Game::Checks->EnoughItems(Game::Settings->COMMUNITY_INIT_PRICE, true)) co_return;
    UpdateCommunityFromFields();
    if (!Game::Settings->NEED_SHOW_LOADER_WHEN_QUERY_LOCKS_SCREEN) _loader->Show();
    const Promise<> founding = Game::Global->Communities->InitCommunity(*_community);
    // EitherWay() goes on after a failure too, so the loader is hidden in both cases. The result
    // is read from `founding` afterwards.
    co_await founding.EitherWay();
    if (Exists()) _loader->Hide(true);
    // The id comes from the player's own community, since the draft was made before the team was
    // founded.
    if (founding.IsResolved()) CommunityInfoWindow::Of(Game::User->Community->Id());
}

Promise<> CommunityEditView::Save(Callback<> onSave) {
    if (!CanSave()) co_return DropController::Current()->DropText(Game::Localize("cmnt_validate_err"));
    UpdateCommunityFromFields();
    _loader->Show();
    auto* window = Owner()->NearestAbove<AbstractWindow>();
    // Otherwise, the window about a missing connection would close this one, and the typed text would be
    // lost.
    window->CanClose = false;
    const Promise<> saving = Game::Global->Communities->UpdateCommunity(*_community);
    co_await saving.EitherWay();
    // The view may have been destroyed during the wait. Neither `window` nor the members may be
    // touched then.
    if (!Exists()) co_return;
    // Comes before `onSave`, so a callback that closes the window isn't blocked. After a failure,
    // the form stays open with the typed text.
    window->CanClose = true;
    _loader->Hide(true);
    if (saving.IsResolved()) onSave();
}
