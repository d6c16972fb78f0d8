#pragma once

#include "engine/data/Template.h"
#include "foundation/AssetsLoader.h"
#include "foundation/Singleton.h"

class AbstractAnimationController;

/// The front through which the game gets its content: copies of templates, animated things, and the settings
/// of further content that the server sends.
class AssetsManager : public Singleton<AssetsManager> {
    COMPONENT(AssetsManager, Component)
public:
    // What the answer "server" says
    static inline std::string PARTS_URL;
    static inline std::string ResourcesLoadServerPath; ///< below it lie the catalogues
    static inline std::vector<std::string> PreloadCatalogs;

    /// For debugging: the loader tells the log of every step.
    static inline bool NeedLog = false;
    /// The folder of this platform's catalogues. The desktop game takes the phone's.
    static constexpr const char* BuildTarget = "Android";

    const Keep<AssetsLoader> Loader = Make<AssetsLoader>();

    using Singleton::Create;
    /// A new copy of the template, seen as a T, or nothing: when it is missing, has no T, or the parent has
    /// gone meanwhile.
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
    /// The same at once, of what is packaged.
    template <class T = Object>
    static T* CreateSync(const std::string& path, Object* parent = nullptr) {
        const Template original(path);
        return original ? As<T>(original.Make(parent)) : nullptr;
    }

    /// The controller of a new copy; it lies below this manager's object until somebody takes it.
    Promise<Ref<AbstractAnimationController>> CreateAnimation(std::string path);
    /// A figure in the interface, as large as its pictures or fitted into its parent. Plays the animation
    /// over and over if there is one of this name.
    Promise<Ref<AbstractAnimationController>> CreateSkeletonGraphic(std::string path, Object* parent,
                                                                    std::string animName, bool fit);
    /// A figure in the world.
    Promise<Ref<AbstractAnimationController>> CreateSkeletonAnimation(std::string path, Object* parent);

    static bool HasCatalogKey(const std::string& path);
    static std::vector<std::string> GetAssetsPath(const std::string& pathPart);
    /// Bytes that are still to be fetched for it.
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
