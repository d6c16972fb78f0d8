/*
 * Loads pictures into images and sprites, and rebuilds scene objects as interface objects. Each
 * load takes a request number from PictureTarget before it starts and checks it on arrival, so a
 * slow old picture cannot replace a newer one. Packaged pictures and downloads take separate paths
 * but share this numbering. The copying functions work at once: they clone objects one by one
 * through CloneAndAddImage, then size containers by their children.
 */
#include "ui/framework/controls/items/IconPlacer.h"

#include "config/items/Item.h"
#include "core/BaseTemplates.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/core/Log.h"
#include "engine/data/Template.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/net/Catalogues.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "foundation/AssetsManager.h"
#include "foundation/LocalFileLoader.h"
#include "social/teams/CommunityEmblem.h"
#include "ui/framework/controls/items/PictureTarget.h"

#include <algorithm>

static constexpr Vector2 IconSize{128, 128};

Promise<Picture> IconPlacer::Load(const std::string& path, bool needCache) {
    const AssetsManager* assets = AssetsManager::Instance();
    // A packaged picture is loaded at once, because `AssetsLoader::Load` would leave the image empty for a
    // frame.
    if (!assets || !Catalogues::Has(path))
        return Promise<Picture>::Resolved(AssetsLoader::LoadSync<Picture>(path));
    return needCache ? assets->Loader->LoadAndCache<Picture>(path) : assets->Loader->Load<Picture>(path);
}

Promise<Picture> IconPlacer::LoadFromAssets(Image* img, const std::string& path, bool preserveAspect,
                                            bool hideIfNull, bool needCache) {
    if (!img || !img->Exists()) return Promise<Picture>::Rejected();
    const int request = PictureTarget::NewRequest(img);
    // Hides the former picture during the load. Whether the image becomes visible again is decided
    // when the load ends.
    img->color.a = 0;
    return Load(path, needCache).Then(img, [=, place = Ref(img)](const Picture& picture) {
        // An outdated request leaves even the opacity alone, because that now belongs to the newer
        // request. Its caller still receives the picture.
        if (!PictureTarget::IsWanted(place, request)) return picture;
        if (picture) {
            place->keepProportions = preserveAspect;
            place->SetPicture(picture);
        } else {
            LogWarning("No image " + path);
        }
        if (picture || !hideIfNull) place->color.a = 1;
        return picture;
    });
}

Promise<Picture> IconPlacer::LoadFromAssets(Object* rect, const std::string& path) {
    return rect ? LoadFromAssets(rect->GetOrAdd<Image>(), path) : Promise<Picture>::Rejected();
}

Promise<Picture> IconPlacer::LoadItemImage(Image* img, const Item* i, bool needCache) {
    return i ? LoadFromAssets(img, i->IconPath(), true, true, needCache) : Promise<Picture>::Rejected();
}

// Shared by images and sprite renderers. `put` stores the picture, because an image takes it
// through a method and a sprite renderer through a field.
template <class T>
Promise<> IconPlacer::LoadInto(T* place, const std::string& url, bool useCache, bool setBackToAlpha,
                               void (*put)(T*, const Picture&)) {
    // Returns before a new request is made, so an empty address neither changes the place nor
    // cancels a load already running for it.
    if (url.empty() || !place || !place->Exists()) return Promise<>::Resolved();
    const int request = PictureTarget::NewRequest(place);
    if (setBackToAlpha) place->color.a = 0;
    const auto show = [=, place = Ref(place)](const Picture& picture) {
        if (!PictureTarget::IsWanted(place, request)) return;
        put(place, picture);
        // After a failed download this is not reached, so a place hidden above stays hidden.
        if (setBackToAlpha && picture) place->color.a = 1;
    };
    return LocalFileLoader::GetSprite(url, useCache).Then(place, show, [](const Failure&) {
        LogMessage("A picture from the web could not be had");
    });
}

Promise<> IconPlacer::LoadTexture(Image* img, const std::string& url, bool useCache, bool setBackToAlpha) {
    return LoadInto<Image>(img, url, useCache, setBackToAlpha, [](Image* image, const Picture& picture) {
        image->keepProportions = true;
        image->SetPicture(picture);
    });
}

Promise<> IconPlacer::LoadTexture(SpriteRenderer* renderer, const std::string& url, bool useCache,
                                  bool setBackToAlpha) {
    return LoadInto<SpriteRenderer>(
        renderer, url, useCache, setBackToAlpha,
        [](SpriteRenderer* sprite, const Picture& picture) { sprite->picture = picture; });
}

void IconPlacer::LoadAvatar(Image* image, const std::string& url) {
    if (!image || !image->Exists()) return;
    if (LocalFileLoader::AbsoluteForm(url)) {
        LoadTexture(image, url);
        return;
    }
    // Makes any download still running for this image outdated. Otherwise it could replace the
    // default picture when it arrives.
    PictureTarget::NewRequest(image);
    image->SetPicture(Game::BaseTemplates->DefaultAvatar);
    image->color.a = 1;
}

Promise<> IconPlacer::LoadEmblem(Image* image, const std::string& path, bool needCache) {
    // Checked beforehand, because LoadFromAssets would leave the image invisible for a missing
    // picture and not fall back to the default.
    const bool isKnown = static_cast<bool>(Picture::Load(path));
    return LoadFromAssets(image, isKnown ? "img/" + path : CommunityEmblem::DEFAULT, true, true, needCache)
        .WithoutValue();
}

Image* IconPlacer::NewIcon(Object* t) {
    Object* object = Object::NewRect("Icon", t);
    object->SetSize(IconSize);
    auto* icon = object->Add<Image>();
    // Lets touches pass through the icon to what lies under it.
    icon->catchesTouches = false;
    return icon;
}

Image* IconPlacer::SpawnIcon(const Image* i, Object* t) {
    Image* icon = NewIcon(t);
    icon->keepProportions = true;
    if (i)
        icon->SetPicture(i->GetPicture());
    else
        LogError("No image");
    return icon;
}

Promise<Ref<Image>> IconPlacer::SpawnIcon(const Item* i, Object* t) {
    // The icon exists under `t` at once, and only its picture comes later. Without an item the
    // promise still resolves, with an empty icon.
    Image* icon = NewIcon(t);
    if (!i) {
        LogError("No item");
        return Promise<Ref<Image>>::Resolved(icon);
    }
    return LoadItemImage(icon, i, false).Then(icon, [icon](const Picture&) { return Ref(icon); });
}

Object* IconPlacer::InstantiateSpriteInsideTransform(Object* t, const Picture& s) {
    if (!t || !t->Exists() || !s) return nullptr;
    Object* object = Object::NewRect(s.Path(), t);
    object->SetSize(s.Size());
    auto* image = object->Add<Image>();
    image->keepProportions = true;
    image->SetPicture(s);
    return object;
}

void IconPlacer::LoadAndInstantiateSpriteInsideTransform(Object* t, const std::string& path) {
    if (!t) return;
    Load(path, true).Then(t, [t](const Picture& picture) { InstantiateSpriteInsideTransform(t, picture); });
}

Promise<Ref<Object>> IconPlacer::LoadAndInstantiateTexture(Object* t, const std::string& url, bool useCache) {
    if (url.empty())
        return Promise<Ref<Object>>::Rejected(
            std::runtime_error("LoadAndInstantiateTexture: Empty or null url"));
    return LocalFileLoader::GetSprite(url, useCache).Then(t, [t](const Picture& picture) {
        // Holds null if there is no picture or `t` is gone, so callers must check the result even
        // when the promise resolves.
        return Ref(InstantiateSpriteInsideTransform(t, picture));
    });
}

// --- Copies of scene objects, with images in place of sprites ---

/// Copies an object, with an image in place of its sprite. An object of the scene is measured in world units,
/// which are converted to canvas units.
Object* IconPlacer::CloneAndAddImage(const Object* target, Object* parent) {
    const auto* sprite = target->Get<SpriteRenderer>();
    // Objects with a rect are already measured in canvas units. For others, if a canvas unit were
    // 0.01 world units, a sprite 2 wide would become 200 wide.
    const float units = target->HasRect() ? 1 : 1 / Canvas::WorldUnits;
    Object* clone = Object::NewRect(target->Name(), parent);
    clone->SetLocalPosition(target->LocalPosition() * units);
    clone->SetScale(target->Scale());
    // An object with neither rect nor sprite is a mere container and gets no size here. The
    // functions that copy whole groups size it afterwards.
    clone->SetSize(target->HasRect() ? target->Size() : sprite ? sprite->Bounds().Size() * units : Vector2());
    if (sprite) {
        auto* image = clone->Add<Image>();
        image->SetPicture(sprite->picture);
        image->color = sprite->color;
    }
    return clone;
}

namespace {
// The box around a group of children, in their parent's coordinates.
struct Bounds {
    Vector2 min, max;
    void Add(const Object* child, Vector2 scale) {
        const Vector2 place = child->LocalPosition();
        // Scale may be negative for a mirrored child, hence the absolute values. A child 40 wide
        // at x = 10 with scale -0.5 has a half width of 10 and spans 0 to 20. Each child is taken
        // as unrotated and centred on its position.
        const Vector2 half = child->Size() * Vector2{std::abs(scale.x), std::abs(scale.y)} / 2;
        min = {std::min(min.x, place.x - half.x), std::min(min.y, place.y - half.y)};
        max = {std::max(max.x, place.x + half.x), std::max(max.y, place.y + half.y)};
    }
};
} // namespace

// Works depth first: children are copied into the clone before it is known whether the clone is
// needed. An inactive object ends its whole branch.
Object* IconPlacer::TransformSpriteRenderersToImages(const Object* target, Object* parent) {
    if (!target || !target->Active()) return nullptr;
    Object* clone = CloneAndAddImage(target, parent);
    Bounds bounds;
    bool any = clone->Get<Image>();
    for (const auto& child : target->Children())
        if (const Object* made = TransformSpriteRenderersToImages(child, clone)) {
            bounds.Add(made, made->Scale());
            any = true;
        }
    // A branch without sprites is removed again, and the null result keeps it out of its parent's
    // box.
    if (!any) {
        clone->DestroyNow();
        return nullptr;
    }
    // An object with its own picture keeps that picture's size. A container takes the size of its
    // children's box, which its own parent then counts.
    if (!clone->Get<Image>()) clone->SetSize(bounds.max - bounds.min);
    return clone;
}

Object* IconPlacer::TransformSpriteRenderersToImagesFlat(const Object* target, Object* parent) {
    if (!target || !target->Active()) return nullptr;
    Object* clone = CloneAndAddImage(target, parent);
    Bounds bounds;
    for (const auto& child : target->Children())
        if (child->Active() && child->Get<SpriteRenderer>())
            bounds.Add(CloneAndAddImage(child, clone), child->Scale());
    // Unlike the recursive copy, this returns an empty clone, not null, when nothing has a sprite.
    if (clone->Get<Image>() || clone->ChildCount() == 0) return clone;
    clone->SetSize(bounds.max - bounds.min);
    // Centres the children on the clone. If the box spans -10 to 50, its size is 60 and its middle
    // 20, so each child moves 20 to the left and the box spans -30 to 30.
    const Vector2 middle = (bounds.max + bounds.min) / 2;
    for (const auto& child : clone->Children())
        child->SetLocalPosition(child->LocalPosition() - Vector3(middle));
    return clone;
}

void IconPlacer::FixPositionsInSpriteRendererers(Object* parent, bool changeInactive) {
    auto sprites =
        changeInactive ? parent->AllBelow<SpriteRenderer>() : parent->AllBelowOrInactive<SpriteRenderer>();
    // The layer counts before the order: layer 0 with order 9 comes before layer 1 with order 2.
    // The sort is stable, so sprites equal in both keep the sequence in which they were found.
    std::ranges::stable_sort(sprites, [](const SpriteRenderer* a, const SpriteRenderer* b) {
        return std::pair(a->layer, a->order) < std::pair(b->layer, b->order);
    });
    for (SpriteRenderer* sprite : sprites) {
        // The parent cannot become its own child.
        if (sprite->Owner() == parent) continue;
        sprite->Owner()->MoveTo(parent);
        // Each sprite goes behind those already placed, so the children end up in sorted order.
        sprite->Owner()->SetLast();
    }
}
