/*
 * Chooses a controller by the components found on one object, and adds it to an object that may be
 * a different one. A state machine is looked for first, then a skeleton, and the plain controller
 * is left for objects with neither.
 */
#include "foundation/AnimationControllerFactory.h"

#include "foundation/AnimationController.h"
#include "foundation/SkeletalAnimationController.h"
#include "foundation/StateMachineAnimationController.h"

AbstractAnimationController* AnimationControllerFactory::CreateAnimationController(Object* obj, bool force,
                                                                                   Object* targetObject) {
    // With `force`, a controller that is already there isn't looked for, and another one is added
    // beside it.
    if (!force)
        if (auto* present = obj->Get<AbstractAnimationController>()) return present;
    return InitController(targetObject && targetObject->Exists() ? targetObject : obj, obj);
}

AbstractAnimationController* AnimationControllerFactory::InitController(Object* objForSearch,
                                                                        Object* objForAdd) {
    // Comes before the skeleton, so an object with both is driven by its state machine.
    if (auto* animator = objForSearch->Get<Animator>()) {
        auto* controller = objForAdd->Add<StateMachineAnimationController>();
        controller->Init(animator);
        return controller;
    }
    Skeleton* skeleton = objForSearch->Get<Skeleton>();
    if (!skeleton) return objForAdd->Add<AnimationController>();
    SkeletalAnimationController* controller;
    // An object with a rect belongs to the interface and needs the other kind of skeleton
    // controller.
    if (objForSearch->HasRect())
        controller = objForAdd->Add<SkeletonGraphicAnimationController>();
    else
        controller = objForAdd->Add<SkeletonAnimationController>();
    controller->Init(skeleton);
    return controller;
}
