#pragma once

#include "engine/core/Promise.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

#include <string>

class Image;
class Item;
class SpriteRenderer;

/// Loads pictures and shows them in images. If another picture is requested for an image while one is still
/// loading, only the newer one is shown.
class IconPlacer {
public:
    /// Shows the picture with this path, such as "img/…". The image is invisible until the picture is loaded.
    /// If there is no such picture, the image stays invisible, or without `hideIfNull` shows its former
    /// picture again.
    static Promise<Picture> LoadFromAssets(Image* img, const std::string& path, bool preserveAspect = true,
                                           bool hideIfNull = true, bool needCache = false);
    static Promise<Picture> LoadFromAssets(Object* rect, const std::string& path);
    static Promise<Picture> LoadItemImage(Image* img, const Item* i, bool needCache = false);

    /// Shows a picture from the web. Also resolved if the download fails. With `setBackToAlpha`, the image is
    /// invisible from the beginning of the download until the picture arrives.
    static Promise<> LoadTexture(Image* img, const std::string& url, bool useCache = true,
                                 bool setBackToAlpha = true);
    static Promise<> LoadTexture(SpriteRenderer* renderer, const std::string& url, bool useCache = true,
                                 bool setBackToAlpha = true);
    /// Shows a player's picture from the web, or the default picture if `url` is no web address.
    static void LoadAvatar(Image* image, const std::string& url);

    /// Shows a team's emblem, whose path CommunityEmblem::Path gives. If there is no such picture, shows the
    /// default emblem.
    static Promise<> LoadEmblem(Image* image, const std::string& path, bool needCache = false);

    /// Creates an icon as a child of `t`, with the picture of the image `i`.
    static Image* SpawnIcon(const Image* i, Object* t);
    /// Creates an icon of this item as a child of `t`. Resolved when the item's picture has been loaded.
    static Promise<Ref<Image>> SpawnIcon(const Item* i, Object* t);

    // These three functions create a child of `t` that shows a picture in its original size. No child is
    // created if `t` or the picture is missing.
    static Object* InstantiateSpriteInsideTransform(Object* t, const Picture& s);
    static void LoadAndInstantiateSpriteInsideTransform(Object* t, const std::string& path);
    static Promise<Ref<Object>> LoadAndInstantiateTexture(Object* t, const std::string& url, bool useCache);

    // --- Copies of scene objects for the interface, with images in place of sprites ---

    /// Copies the active sprites of a tree of scene objects as images. Null if there are none.
    static Object* TransformSpriteRenderersToImages(const Object* target, Object* parent);
    /// Copies only the object and those active direct children that have a sprite, with images in place of
    /// sprites.
    static Object* TransformSpriteRenderersToImagesFlat(const Object* target, Object* parent);
    static Object* CloneAndAddImage(const Object* target, Object* parent);
    /// Makes all sprites below `parent` its direct children, in their drawing order. If `changeInactive` is
    /// true, inactive sprites stay where they are.
    static void FixPositionsInSpriteRendererers(Object* parent, bool changeInactive);

private:
    static Promise<Picture> Load(const std::string& path, bool needCache);
    static Image* NewIcon(Object* t);
    template <class T>
    static Promise<> LoadInto(T* place, const std::string& url, bool useCache, bool setBackToAlpha,
                              void (*put)(T*, const Picture&));
};
