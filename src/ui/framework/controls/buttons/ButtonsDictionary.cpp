/*
 * Creates buttons from the template of their kind, and fills in the label and the picture. The
 * public methods all lead to `Instantiate`, which handles pictures and paths alike. If the button
 * has no place for the given text or picture, it is still made, and the mismatch is logged.
 */
#include "ui/framework/controls/buttons/ButtonsDictionary.h"

#include "engine/core/Log.h"
#include "engine/time/Engine.h"
#include "engine/ui/Image.h"
#include "foundation/Format.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"
#include "ui/framework/controls/items/IconPlacer.h"

// `PutIcon`, `Named` and `IsGiven` each have an overload for a picture and one for a path.
// `Instantiate` needs all three for a type of icon.
static void PutIcon(Image* image, const Picture& sprite) {
    image->SetPicture(sprite);
}
static void PutIcon(Image* image, const std::string& path) {
    IconPlacer::LoadFromAssets(image, path, true, true, false);
}
static std::string Named(const Picture& sprite) {
    return sprite.Path();
}
static std::string Named(const std::string& path) {
    return path;
}
static bool IsGiven(const Picture& sprite) {
    return static_cast<bool>(sprite);
}
static bool IsGiven(const std::string& path) {
    return !path.empty();
}

ButtonsDictionary& ButtonsDictionary::Shared() {
    static ButtonsDictionary buttons;
    // The reset is registered once, at the first call. It assigns to the same object, so
    // references to the dictionary stay valid.
    [[maybe_unused]] static const bool known = RegisterReset([] { buttons = {}; });
    return buttons;
}

template <class Icon>
BasicButton* ButtonsDictionary::Instantiate(ButtonTemplate kind, const std::optional<std::string>& text,
                                            const Icon& icon, Object* parent) const {
    const Template* original = TryGet(kind);
    auto* button = original ? original->Make<BasicButton>(parent) : nullptr;
    if (!button) {
        LogError("There is no button of kind " + std::to_string(static_cast<int>(kind)));
        return nullptr;
    }
    const auto complain = [&](const char* what, const std::string& given) {
        LogError(Format("Trying to create button with {} type : {} | inst : {} | {}", what,
                        static_cast<int>(kind), button->Owner()->Name(), given));
    };
    // An icon that isn't given is no error, so it is skipped without a message.
    if (IsGiven(icon)) {
        auto* iconButton = dynamic_cast<ButtonTextIcon*>(button);
        if (iconButton && iconButton->Icon()) {
            // Kinds with and without an icon share a template, so the icon's object is activated
            // only when there is something to show.
            iconButton->Icon()->Owner()->SetActive(true);
            PutIcon(iconButton->Icon(), icon);
        } else
            complain("sprite from non icon", "sprite " + Named(icon));
    }
    // Without a value, the template's own label stays. An empty string is a value and replaces it.
    if (text) {
        if (auto* textButton = dynamic_cast<ButtonText*>(button))
            textButton->SetText(*text);
        else
            complain("text from non text", "text " + *text);
    }
    return button;
}

BasicButton* ButtonsDictionary::InstantiateButton(ButtonTemplate kind, const std::optional<std::string>& text,
                                                  const std::string& iconPath, Object* parent) const {
    return Instantiate(kind, text, iconPath, parent);
}

BasicButton* ButtonsDictionary::InstantiateButton(ButtonTemplate kind, const std::optional<std::string>& text,
                                                  const Picture& sprite, Object* parent) const {
    return Instantiate(kind, text, sprite, parent);
}

ButtonText* ButtonsDictionary::InstantiateTextButton(ButtonTemplate kind, const std::string& text,
                                                     Object* parent) const {
    // The empty picture stands for no icon. The result is null if the kind has no template or its
    // button isn't a `ButtonText`.
    return dynamic_cast<ButtonText*>(Instantiate(kind, text, Picture(), parent));
}
