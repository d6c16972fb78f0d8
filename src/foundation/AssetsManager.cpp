#include "foundation/AssetsManager.h"

#include "engine/anim/Skeleton.h"
#include "engine/net/Catalogues.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/AnimationControllerFactory.h"
#include "foundation/RectFitter.h"

COMPONENT_FIELDS(AssetsManager);

Promise<Ref<AbstractAnimationController>> AssetsManager::CreateAnimation(std::string path) {
    const Ref<Object> copy = co_await Create(path, Owner());
    co_return copy ? AnimationControllerFactory::CreateAnimationController(copy) : nullptr;
}

Promise<Ref<AbstractAnimationController>>
AssetsManager::CreateSkeletonGraphic(std::string path, Object* parent, std::string animName, bool fit) {
    const Ref<Object> under(parent);
    const Animation animation = co_await Loader->Load<Animation>(path);
    if (!animation || !under) co_return nullptr;
    Object* object = Object::NewRect(path, under);
    object->SetLayer(LayerUI);
    auto* skeleton = object->Add<Skeleton>();
    skeleton->SetAnimation(animation);
    AbstractAnimationController* controller = AnimationControllerFactory::CreateAnimationController(object);
    if (!animName.empty() && controller->HasAnimation(animName)) controller->Play(animName, true);
    object->SetSize(skeleton->Bounds().Size());
    if (fit) RectFitter::FitRectTransformScale(object, under, 5);
    co_return controller;
}

Promise<Ref<AbstractAnimationController>> AssetsManager::CreateSkeletonAnimation(std::string path,
                                                                                 Object* parent) {
    const Ref<Object> under(parent);
    const Animation animation = co_await Loader->Load<Animation>(path);
    if (!animation) co_return nullptr;
    Object* object = Object::New(path, under);
    object->Add<Skeleton>()->SetAnimation(animation);
    co_return AnimationControllerFactory::CreateAnimationController(object);
}

bool AssetsManager::HasCatalogKey(const std::string& path) {
    return Catalogues::Has(path);
}

std::vector<std::string> AssetsManager::GetAssetsPath(const std::string& pathPart) {
    std::vector<std::string> paths = Catalogues::Paths();
    std::erase_if(paths, [&](const std::string& path) { return !path.starts_with(pathPart); });
    return paths;
}

Promise<std::int64_t> AssetsManager::GetDownloadSizeAsync(const std::string& path) {
    return Promise<std::int64_t>::Resolved(Catalogues::BytesMissing(path));
}
