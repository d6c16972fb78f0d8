#pragma once

#include "engine/core/Promise.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

#include <string>

class Image;
class Item;
class SpriteRenderer;

/// Puts pictures where they are to be seen. The place stays empty while its picture is on the way, and each
/// place remembers what it was asked for last: a slower, older picture never takes the place of a newer one.
class IconPlacer {
public:
    /// A picture by its path, "img/…". What isn't there is told in the log; the old picture then stays, or
    /// with `hideIfNull` nothing is seen.
    static Promise<Picture> LoadFromAssets(Image* img, const std::string& path, bool preserveAspect = true,
                                           bool hideIfNull = true, bool needCache = false);
    static Promise<Picture> LoadFromAssets(Object* rect, const std::string& path);
    static Promise<Picture> LoadItemImage(Image* img, const Item* i, bool needCache = false);

    /// From the web. Resolved also when there is nothing: an empty address changes nothing, a picture that
    /// can't be had leaves the place empty.
    static Promise<> LoadTexture(Image* img, const std::string& url, bool useCache = true,
                                 bool setBackToAlpha = true);
    static Promise<> LoadTexture(SpriteRenderer* renderer, const std::string& url, bool useCache = true,
                                 bool setBackToAlpha = true);
    /// The face of another player, or the usual one where there is no web address.
    static void LoadAvatar(Image* image, const std::string& url);

    /// By CommunityEmblem::Path; the plain one for a number that has no picture.
    static Promise<> LoadEmblem(Image* image, const std::string& path, bool needCache = false);

    /// A new icon of the size in which rewards fly, showing what another one shows.
    static Image* SpawnIcon(const Image* i, Object* t);
    /// Resolved when the item's picture has come.
    static Promise<Ref<Image>> SpawnIcon(const Item* i, Object* t);

    // A new child with a picture, as large as that is; null where either is missing.
    static Object* InstantiateSpriteInsideTransform(Object* t, const Picture& s);
    static void LoadAndInstantiateSpriteInsideTransform(Object* t, const std::string& path);
    static Promise<Ref<Object>> LoadAndInstantiateTexture(Object* t, const std::string& url, bool useCache);

    // --- Art of the scene, to be shown in the interface ---

    /// The same tree with images in place of sprites, as large as it all is; null where nothing is seen.
    static Object* TransformSpriteRenderersToImages(const Object* target, Object* parent);
    /// Its direct children only, centred.
    static Object* TransformSpriteRenderersToImagesFlat(const Object* target, Object* parent);
    static Object* CloneAndAddImage(const Object* target, Object* parent);
    /// Makes all sprites direct children, in the order in which they are drawn. With `changeInactive` the
    /// inactive ones stay where they are.
    static void FixPositionsInSpriteRendererers(Object* parent, bool changeInactive);

private:
    static Promise<Picture> Load(const std::string& path, bool needCache);
    static Image* NewIcon(Object* t);
    template <class T>
    static Promise<> LoadInto(T* place, const std::string& url, bool useCache, bool setBackToAlpha,
                              void (*put)(T*, const Picture&));
};
