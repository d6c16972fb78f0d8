#pragma once

#include "engine/scene/Component.h"
#include "social/teams/GlobalCommunity.h"

class ButtonText;
class FloatingText;
class Image;
class InputField;
class ItemCountView;
class Loader;
class PropertySelector;

/// The form for a team's name, emblem and other settings. It founds a new team or, after Init(), edits the
/// player's team.
class CommunityEditView : public Component {
    COMPONENT(CommunityEditView, Component)
public:
    static constexpr int LVL_MAX = 200, LVL_STEP = 10;

    /// The values that a team can choose as the minimum level of new members. `present`, the team's current
    /// minimum, is always among them.
    static std::vector<int> MinLevels(int present);

    /// Begins to edit a copy of the team. `onSave` is called when the server has accepted the changes.
    void Init(const GlobalCommunity& community, Callback<> onSave);
    bool CanSave() const;

    void OnStart() override;

private:
    void Show(Keep<GlobalCommunity> community);
    void SetEmblem(CommunityEmblem emblem);
    void UpdateButtons();
    void UpdateCommunityFromFields();

    void SetUpCreate();
    void OnFirstCreateTap(FloatingText* question);
    Promise<> Create();
    Promise<> Save(Callback<> onSave);

    Ref<InputField> _nameInput, _descriptionInput;
    Ref<Image> _emblem;
    Ref<ButtonText> _btnEmblem, _btnCreate, _btnSave;
    Ref<ItemCountView> _price;
    Ref<PropertySelector> _typeSelector, _languageSelector, _levelSelector;
    Ref<Loader> _loader;

    Keep<GlobalCommunity> _community;
};
