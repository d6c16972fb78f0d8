/*
 * Turns the scene into a sorted list of drawing steps, and paints that list when its pixels are
 * wanted. `List` makes two passes that share the state in `now`: `Visit` walks the object tree and
 * collects graphics, clip regions and masks, then `DrawGroup` sorts each group and lets its
 * graphics add themselves to the list. The passes are separate because a mask found late in the
 * walk also affects graphics found earlier. `isPainted` connects the list with the Painter, so
 * that the same list isn't painted twice.
 */
#include "engine/draw/Renderer.h"

#include "engine/device/Screen.h"
#include "engine/draw/BitmapSizes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
#include "engine/draw/Painter.h"
#include "engine/draw/ScreenEffect.h"
#include "engine/draw/SubtreeStyle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLists.h"
#include "engine/time/Engine.h"

#include <deque>
#include <utility>

namespace {
/// An entry in the drawing order: a graphic or, if `graphic` is null, a group whose entries are all drawn at
/// this position.
struct Entry {
    SortingPlace place;
    Graphic* graphic;
    int group;
    float alpha;
    // Null if nothing clips the graphic. Otherwise it points into `Gathering::regions`.
    const PixelRegion* region;
};

/// All graphics, clip regions and masks of the frame that is being collected.
struct Gathering {
    // Groups from earlier frames stay here, so that their memory is used again. Only the first
    // `groupCount` belong to this frame.
    std::vector<std::vector<Entry>> groups;
    std::size_t groupCount = 0;
    // A deque, because entries and subtrees hold pointers to its elements, which must stay valid
    // while more are appended.
    std::deque<PixelRegion> regions;
    std::vector<PixelRect> masks;
    PixelRegion masked; ///< union of all masks, computed when a graphic needs it
    DrawList* list = nullptr;

    // Moves the waiting masks into the union, so a second call in the same frame costs almost
    // nothing. The result is complete only after `Visit` has seen the whole scene.
    const PixelRegion& Masked() {
        for (const PixelRect& mask : masks) masked.Add(mask);
        masks.clear();
        return masked;
    }

    // Returns an index, not a reference, because a later `emplace_back` can move the groups. The
    // root group has the parent -1 and thus no entry anywhere.
    int NewGroup(int parent, const SortingPlace& place) {
        const int group = static_cast<int>(groupCount++);
        if (groups.size() < groupCount) groups.emplace_back();
        groups[group].clear();
        if (parent >= 0) groups[parent].push_back({place, nullptr, group, 1, nullptr});
        return group;
    }
};
Gathering now;

bool on = false;
bool drawn = false;
Color background{0.16f, 0.1f, 0.08f};
DrawList list;
Painter painter;
bool paintsEveryFrame = true;
bool isPainted = true; ///< true if the Painter has painted the last list
} // namespace

void Subtree::Clip(const Object& object, const Rect& rect) {
    now.list->SetPlace(object.ToWorld());
    // Builds a new region instead of changing the old one, which entries and other subtrees may
    // still point to.
    PixelRegion region = _region ? *_region : PixelRegion(now.list->Bounds());
    region.Keep(now.list->ToPixels(rect));
    _region = &now.regions.emplace_back(std::move(region));
}

void Subtree::PlaceGroup(const SortingPlace& place) {
    _group = now.NewGroup(_group, place);
}

void Subtree::PlaceCanvas(const SortingPlace& place) {
    // The parent is the root group 0, so the canvas is sorted among the outermost entries, however
    // deep its object lies.
    _canvas = now.NewGroup(0, place);
    _region = nullptr; // a RectMask further up doesn't clip a canvas with an order of its own
}

// `subtree` is a copy, so styles affect this object and its descendants, but not its siblings.
void Renderer::Visit(const Object& object, Subtree subtree) {
    if (!object.Active() || object.Doomed()) return;
    // All styles come before the first graphic, so the order of an object's components doesn't
    // decide whether a style applies to its graphics.
    for (const auto& component : object.Components())
        if (component->ActiveAndEnabled() && component->Class().IsA(SubtreeStyle::StaticClass()))
            static_cast<const SubtreeStyle&>(*component).Apply(subtree);
    // This also leaves out the masks in the subtree, not just its graphics.
    if (subtree.alpha <= 0 || (subtree._region && subtree._region->Empty())) return;

    for (const auto& component : object.Components()) {
        if (!component->ActiveAndEnabled()) continue;
        if (component->Class().IsA(Graphic::StaticClass())) {
            auto& graphic = static_cast<Graphic&>(*component);
            const SortingPlace* own = graphic.OwnPlace();
            // Graphics without a place of their own all get the same default place. The stable
            // sort then keeps them in the order of the scene tree.
            now.groups[own ? subtree._group : subtree._canvas].push_back(
                {own ? *own : SortingPlace(), &graphic, 0, subtree.alpha, subtree._region});
        } else if (component->Class().IsA(SpriteMask::StaticClass())) {
            const auto& mask = static_cast<const SpriteMask&>(*component);
            now.list->SetPlace(object.ToWorld());
            const Vector2 corner = mask.center - mask.size / 2;
            now.masks.push_back(now.list->ToPixels({corner.x, corner.y, mask.size.x, mask.size.y}));
        }
    }
    for (const auto& child : object.Children()) Visit(*child, subtree);
}

void Renderer::DrawGroup(int group) {
    // This reference stays valid during the recursion, because groups are added only while the
    // scene is visited.
    std::vector<Entry>& entries = now.groups[group];
    const auto before = [](const Entry& a, const Entry& b) { return a.place < b.place; };
    if (!std::ranges::is_sorted(entries, before)) std::ranges::stable_sort(entries, before);
    for (const Entry& entry : entries) {
        if (!entry.graphic) {
            DrawGroup(entry.group);
            continue;
        }
        Graphic& graphic = *entry.graphic;
        const MaskInteraction masked = graphic.Masked();
        PixelRegion own;
        if (masked != MaskInteraction::None) {
            own = entry.region ? *entry.region : PixelRegion(now.list->Bounds());
            if (masked == MaskInteraction::Inside)
                own.Keep(now.Masked());
            else
                for (const PixelRect& part : now.Masked().Parts()) own.Cut(part);
            // Nothing of the graphic would be visible, so its `Draw` isn't called.
            if (own.Empty()) continue;
        }
        now.list->SetPlace(graphic.Owner()->ToWorld());
        now.list->SetAlpha(entry.alpha);
        now.list->SetRegion(masked == MaskInteraction::None ? entry.region : &own);
        SceneLists::Guard(graphic, "Draw", [&] { graphic.Draw(*now.list); });
    }
}

void Renderer::List(DrawList& into) {
    // Must come before `Visit`, which already uses the list's bounds and its conversion to pixels.
    into.Begin(Screen::Width(), Screen::Height(), Camera::Main().ToPixels(), background);
    now.list = &into;
    now.groupCount = 0;
    now.regions.clear();
    now.masks.clear();
    now.masked = {};
    now.NewGroup(-1, {});
    for (const auto& root : Scene::Roots()) Visit(*root, {});
    DrawGroup(0);
    for (ScreenEffect* effect : ScreenEffect::Active())
        SceneLists::Guard(*effect, "Apply", [&] { effect->Apply(into); });
}

void Renderer::ListNow() {
    BitmapSizes::SetDensity(Screen::PixelsPerUnit());
    BitmapSizes::BeginFrame();
    BitmapSizes::SetExactAtOnce(!on); // if drawing is off, this is a screenshot, which must be sharp
    List(list);
    drawn = true;
    isPainted = false;
}

const Bitmap& Renderer::DrawNow() {
    ListNow();
    return LastFrame();
}

void Renderer::SetOn(bool value) {
    on = value;
}
bool Renderer::On() {
    return on;
}
void Renderer::SetPaintsEveryFrame(bool paints) {
    paintsEveryFrame = paints;
}
void Renderer::SetBackground(const Color& color) {
    background = color;
}

const DrawList& Renderer::LastList() {
    return list;
}

const Bitmap& Renderer::LastFrame() {
    // `exchange` sets the flag and returns its old value: the first call after `ListNow` gets
    // false and paints, and further calls return the finished pixels.
    return std::exchange(isPainted, true) ? painter.Screen() : painter.Paint(list);
}

const Bitmap& Renderer::Pixels() {
    return on && drawn ? LastFrame() : DrawNow();
}

std::vector<PixelRect> Renderer::TakeChanged() {
    return painter.TakeChanged();
}

// The counting and the dropping of old pictures and fonts go on even while drawing is off.
static const bool KNOWN = RegisterStep(Engine::Phase::Draw, [] {
    BitmapSizes::CountFrame();
    Picture::DropOld();
    Font::DropOld();
    if (!on) return;
    Renderer::ListNow();
    if (paintsEveryFrame) Renderer::LastFrame();
});
// After a reset, `Pixels` draws the scene anew instead of returning a frame from before.
static const bool KNOWN = RegisterReset([] { drawn = false; });
