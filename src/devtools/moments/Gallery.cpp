/*
 * Fills a page of sample controls and registers moments, each of which pairs a path with a
 * function that sets up one scene. ControlsGallery gets its parts from the template of the same
 * name and gives them sample content in OnStart. The moments below take one of two routes. Those
 * for simple windows put a player at a level and open the window over the running game, while the
 * gallery ones call SetUp for a canvas with a background and make their parts on it.
 */
#include "devtools/moments/Gallery.h"

#include "config/StaticData.h"
#include "config/items/Item.h"
#include "config/items/Items.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Moment.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "flow/GameRoot.h"
#include "foundation/TextUtils.h"
#include "gameplay/level/GameGoal.h"
#include "ui/framework/controls/buttons/ButtonTextIcon.h"
#include "ui/framework/controls/buttons/LanguageButton.h"
#include "ui/framework/controls/buttons/SettingsToggler.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/controls/items/GameGoalView.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/framework/controls/scrolling/ScrollRectController.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/ButtonHint.h"
#include "ui/framework/windows/ConfirmScreen.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/TextItemCountsHint.h"

// The class never assigns these fields, yet OnStart uses them without a null check, so they have
// to be filled from outside before it runs. A new field of the class needs its entry in this list
// too.
COMPONENT_FIELDS(ControlsGallery, FIELD(_free), FIELD(_locked), FIELD(_price), FIELD(_items), FIELD(_goals),
                 FIELD(_checked), FIELD(_unchecked), FIELD(_spoken), FIELD(_other), FIELD(_on), FIELD(_off),
                 FIELD(_bar), FIELD(_fullBar), FIELD(_pages), FIELD(_arc), FIELD(_shine));

// Controls come in pairs, so that both states can be compared on one picture: checked and
// unchecked, on and off, a bar at 0.35 and a full one at 1.
void ControlsGallery::OnStart() {
    FillButtons();
    FillItems();
    FillTabs();
    FillPages();
    _checked->SetText(Game::Localize("chat_on"));
    _checked->SetChecked(true);
    _unchecked->SetText(Game::Localize("support"));
    _spoken->Init(LOCALE::EN);
    _spoken->SetChecked(true);
    _other->Init(LOCALE::RU);
    _on->Init(Game::Localize("chat_on"), true, {});
    _off->Init(Game::Localize("support"), false, {});
    _bar->Set(0.35f, false);
    _fullBar->Set(1, true);
    _arc->Set(Game::Localize("game_name"));
    _shine->Set(Game::Localize("league"));
    TextUtils::MakeGoldenShineText(_shine);
}

// Shows one kind of button in three states: with a text, with a text and a lock, and with a price
// of 900 coins, for which no text is set here.
void ControlsGallery::FillButtons() {
    _free->SetText(Game::Localize("play"));
    _locked->SetText(Game::Localize("continue"));
    _locked->SetLock(true);
    _price->SetItemCount(ItemCount(Game::Static->Items->Money1(), 900));
}

// Makes new item views under _items, but only fills the goal views, because those already exist in
// _goals.
void ControlsGallery::FillItems() {
    const Template view("Kit/ItemView");
    // MONEY1 comes twice, so that counts of three and four digits can be seen side by side.
    const struct {
        const char* code;
        int count;
    } items[] = {{Item::MONEY1, 900},
                 {Item::MONEY1, 2500},
                 {Item::BOMB_TNT, 3},
                 {"eternal_lives_1h", 1},
                 {Item::STAR, 1}};
    for (const auto& [code, count] : items) {
        auto* shown = view.Make<ItemCountViewWithTape>(_items);
        shown->CountStyle = ItemCountView::ItemCountStyle::X;
        shown->SetItemCount(ItemCount(Game::Static->Items->Get(code), count));
    }
    // The rows cover the stages of a goal: not begun (0 of 25), under way (4 of 12, so 8 are
    // left), reached (5 of 5), and one that needs 0 but has collected 130.
    const struct {
        ChipType chip;
        int need, count;
    } goals[] = {
        {ChipType::RED, 25, 0}, {ChipType::BLUE, 12, 4}, {ChipType::PINK, 5, 5}, {ChipType::MONEY, 0, 130}};
    // The number of views decides how many rows are used. The table has four rows, so _goals must
    // not hold more than four views.
    for (std::size_t i = 0; i < _goals.size(); ++i) {
        // Keeps the goals until the program ends, because the page doesn't own them.
        static std::vector<std::unique_ptr<GameGoal>> kept;
        const auto& [chip, need, count] = goals[i];
        // The views get raw pointers. Each goal has its own allocation, so its address stays the
        // same when the vector grows and the pointers handed out earlier remain valid.
        kept.push_back(std::make_unique<GameGoal>(nullptr, LevelGoal{static_cast<int>(chip), need}));
        _goals[i]->SetGoal(kept.back().get());
        // Collecting comes after SetGoal, when the view already has its goal.
        kept.back()->OnCollect(chip, count);
    }
}

// Puts the same title on a tab and on its page, so one can see at once that a tab opens the page
// that belongs to it.
void ControlsGallery::FillTabs() {
    const char* titles[] = {"friends", "teams", "league"};
    // There are three titles, so _pages must not have more than three tabs.
    for (std::size_t i = 0; i < _pages.Tabs().size(); ++i) {
        const std::string title = Game::Localize(titles[i]);
        // A tab may do without a text, but each page must have a Text on its own object, because
        // the next line uses it unchecked.
        if (auto* tab = _pages.Tabs()[i].Button->Owner()->FirstBelow<Text>()) tab->Set(title);
        _pages.Tabs()[i].Page->Get<Text>()->Set(title);
    }
    _pages.Init(this);
}

// Fills the scrolling pages with whatever items have ids from 10 to 19.
void ControlsGallery::FillPages() {
    auto* pages = Owner()->FirstBelow<ScrollRectController>();
    const Template view("Kit/ItemView");
    // The id also serves as the count, so the view of item 12 shows 12 and can be told from its
    // neighbours. Ids without an item are left out.
    for (int id = 10; id < 20; ++id)
        if (Item* item = Game::Static->Items->Get(id))
            view.Make<ItemCountViewWithTape>(pages->Scroll()->Content())->SetItemCount(ItemCount(item, id));
    // Snaps only after the loop has filled the content that the pages are made of.
    pages->SnapToPage(1, true);
}

// --- Moments that show controls and simple windows ---

namespace {
/// Creates the main canvas with a background picture. Returns the background.
Object* SetUp() {
    GameRoot* root = GameRoot::OpenLoaded();
    Object* back = Object::NewRect("Scene", root->Owner());
    // Anchors from corner to corner with zero offsets stretch the background over its whole
    // parent, whatever the size of the screen.
    back->SetAnchors({0, 0}, {1, 1});
    back->SetOffsets({}, {});
    auto* picture = back->Add<Image>();
    picture->mode = ImageMode::Cover;
    picture->SetPicture(Picture::Load("locations/L1_pic"));
    return back;
}

// Makes a small picture on the canvas and returns it, so that a hint has a visible object to
// belong to.
Object* Target(Object* canvas, Vector2 place, const char* picture) {
    Object* target = Object::NewRect("Target", canvas);
    target->SetSize({90, 90});
    target->SetAnchoredPosition(place);
    target->Add<Image>()->SetPicture(Picture::Load(picture));
    return target;
}

const Moment info("Windows/InfoWindow", [] {
    // Comes first because it brings up the game, which the texts and the window need.
    PlayerMoment::AtLevel(5);
    InfoWindow::Of(Game::Localize("attention"), Game::Localize("change_profile_desc"))
        ->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("no"))
        ->AddButton(ButtonTemplate::RedSquareButtonWithText, Game::Localize("yes"))
        ->FinishAddingButtons();
});
/// An info window with texts that hardly fit into its title and its buttons.
const Moment longTexts("Windows/InfoWindow/LongTexts", [] {
    PlayerMoment::AtLevel(5);
    // One text repeated three times fills the body, and one label serves as the title and on both
    // buttons, so all the places for text are tried at once.
    const std::string text = Game::Localize("no_free_space");
    const std::string label = Game::Localize("save_attention");
    InfoWindow::Of(label, text + " " + text + " " + text)
        ->AddButton(ButtonTemplate::RedSquareButtonWithText, label)
        ->AddButton(ButtonTemplate::GreenSquareButtonWithIconAndText, label,
                    Game::Static->Items->Get(Item::MONEY1))
        ->FinishAddingButtons();
});
const Moment confirm("Windows/ConfirmScreen", [] {
    PlayerMoment::AtLevel(5);
    ConfirmScreen::Of(Game::Localize("exit_title"), Game::Localize("exit_desc"), "img/account/closed");
});
const Moment noConnection("Windows/NoConnectionWindow", [] {
    PlayerMoment::AtLevel(5);
    NoConnectionWindow::Of();
});
const Moment controls("Gallery/Controls", [] {
    Object* scene = SetUp();
    // The page is made under the parent of the background and after it, so the two are siblings.
    Template("ControlsGallery").Make(scene->Parent());
});
/// Several kinds of hints, each at a position where it has little room.
const Moment hints("Gallery/Hints", [] {
    Object* scene = SetUp();
    const Template text("Kit/TextHint"), rewards("Kit/TextItemCountsHint"), button("Kit/ButtonHint");
    const Item* tnt = Game::Static->Items->Get(Item::BOMB_TNT);
    // The same hint is made three times, each with its own target, so only the position differs.
    for (const Vector2 place : {Vector2{0, 590}, {-300, 120}, {300, -80}})
        text.Make<TextHint>(scene)->ShowItemInfo(Target(scene, place, "icons/boost_tnt"), tnt);
    // The pairs hold an item id and a count, such as 500 of item 1.
    rewards.Make<TextItemCountsHint>(scene)->Show(Target(scene, {-290, -300}, "ui/icon_gift"),
                                                  TextItemCountsHint::ItemCounts{{1, 500}, {34, 1}, {11, 2}},
                                                  Game::Localize("reward"));
    button.Make<ButtonHint>(scene)->Show(Target(scene, {280, -430}, "profile/ava_cat"),
                                         Game::Localize("show_profile_btn"), Callback<>());
    // The hint before this one gets an empty Callback. This one gets an action that can be called
    // but does nothing, and a last function that returns false each time.
    button.Make<ButtonHint>(scene)->Show(
        Target(scene, {0, -580}, "icons/wild_card"), Game::Localize("use_wild_card"), [] {}, true,
        [] { return false; });
});
const Moment spinner("Gallery/Spinner", [] {
    Object* scene = SetUp();
    FloatingText::SpawnIn(Target(scene, {330, 300}, "ui/icon_lock"), {});
    Template("Kit/Spinner").Make<Loader>(scene)->Show();
});
} // namespace
