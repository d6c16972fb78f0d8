#pragma once

class AbstractAnimationController;
class Object;

/// Gives an object the controller that fits it: for a state machine, for a skeleton, or for an object without
/// an animation.
class AnimationControllerFactory {
public:
    /// The object's controller. If there is none, or if `force` is true, adds the controller that fits the
    /// animation of `targetObject`, which is the object itself by default.
    static AbstractAnimationController* CreateAnimationController(Object* obj, bool force = false,
                                                                  Object* targetObject = nullptr);
    static AbstractAnimationController* InitController(Object* objForSearch, Object* objForAdd);
};
