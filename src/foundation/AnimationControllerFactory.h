#pragma once

class AbstractAnimationController;
class Object;

/// Gives an object the controller for whatever animates it.
class AnimationControllerFactory {
public:
    /// The one it has; or, also when forced, a new one for what is found on the target object (or the object
    /// itself).
    static AbstractAnimationController* CreateAnimationController(Object* obj, bool force = false,
                                                                  Object* targetObject = nullptr);
    static AbstractAnimationController* InitController(Object* objForSearch, Object* objForAdd);
};
