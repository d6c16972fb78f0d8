#pragma once

#include "engine/data/Template.h"
#include "foundation/AssetsLoader.h"
#include "foundation/Singleton.h"

class AbstractAnimationController;

/// Loads content for the game: copies of templates, and animated objects. Also stores the addresses of
/// downloadable content, which the server sends.
class AssetsManager : public Singleton<AssetsManager> {
    COMPONENT(AssetsManager, Component)
public:
    // Settings that the server sends when the program connects
    static inline std::string PARTS_URL;
    static inline std::string ResourcesLoadServerPath; ///< address of the folder that contains `BuildTarget`
    static inline std::vector<std::string> PreloadCatalogs;

    /// True if the loader logs its steps, for debugging.
    static inline bool NeedLog = false;
    /// The name of the server's folder with the catalogues. All platforms use this one.
    static constexpr const char* BuildTarget = "Android";

    const Keep<AssetsLoader> Loader = Make<AssetsLoader>();

    using Singleton::Create;
    /// Makes a copy of the template, and returns its component T. Null if the template can't be loaded or has
    /// no such component, or if the parent has ended during the load.
    template <class T = Object>
    Promise<Ref<T>> Create(std::string path, Object* parent = nullptr, bool needCache = false) {
        const Ref<Object> under(parent);
        if (path.empty()) {
            LogError("[ERROR] path null: True loader null: False");
            co_return nullptr;
        }
        const Template original =
            co_await (needCache ? Loader->LoadAndCache<Template>(path) : Loader->Load<Template>(path));
        if (!original || (under.WasSet() && !under)) co_return nullptr;
        co_return As<T>(original.Make(under));
    }
    /// Makes a copy of a template at once, without a download, and returns its component T. Null if the
    /// template can't be loaded or has no such component.
    template <class T = Object>
    static T* CreateSync(const std::string& path, Object* parent = nullptr) {
        const Template original(path);
        return original ? As<T>(original.Make(parent)) : nullptr;
    }

    /// Makes a copy of an animated template, and returns its controller. The copy is a child of this
    /// manager's object until the caller gives it another parent.
    Promise<Ref<AbstractAnimationController>> CreateAnimation(std::string path);
    /// Makes a skeleton in the interface, and returns its controller. With `fit`, the skeleton is scaled to
    /// fit into its parent. The animation `animName` is played in a loop, if the skeleton has it.
    Promise<Ref<AbstractAnimationController>> CreateSkeletonGraphic(std::string path, Object* parent,
                                                                    std::string animName, bool fit);
    /// Makes a skeleton in the world, and returns its controller.
    Promise<Ref<AbstractAnimationController>> CreateSkeletonAnimation(std::string path, Object* parent);

    static bool HasCatalogKey(const std::string& path);
    static std::vector<std::string> GetAssetsPath(const std::string& pathPart);
    /// The number of bytes that must still be downloaded for this asset.
    static Promise<std::int64_t> GetDownloadSizeAsync(const std::string& path);
    static std::string GetGlobalURL(const std::string& relativePath) { return PARTS_URL + relativePath; }

private:
    template <class T>
    static T* As(Object* object) {
        if constexpr (std::is_same_v<T, Object>)
            return object;
        else
            return object->Get<T>();
    }
};
