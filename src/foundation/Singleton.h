#pragma once

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"

/// Base class of components that exist only once in the program: class EventController : public
/// Singleton<EventController>. `Create` returns the component. If there is none yet, `Create` makes one, on
/// an object that survives changes of the scene.
template <class T>
class Singleton : public Component {
public:
    /// The component. Null before `Create` was called, and after the component's object has ended.
    static T* Instance() { return _instance; }

    static T* Create() {
        if (_instance) return _instance;
        const std::vector<T*> present = Scene::All<T>();
        if (present.size() > 1)
            LogError("Something went really wrong  - there should never be more than 1 singleton! Reopening "
                     "the scene might fix it.");
        if (present.empty()) {
            const std::string name = T::StaticClass().Name();
            Object* object = Object::New("(singleton) " + name);
            _instance = object->Add<T>();
            Scene::KeepAcrossScenes(object);
            LogMessage("An instance of " + name + " is needed in the scene, so \"" + object->Name() +
                       "\" was made");
        } else {
            _instance = present.front();
            if (present.size() == 1)
                LogMessage("Using instance already created: " + _instance->Owner()->Name());
        }
        return _instance;
    }

private:
    static inline Ref<T> _instance;
};
