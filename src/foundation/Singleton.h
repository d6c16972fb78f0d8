#pragma once

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"

/// The base of components of which there is one for the whole run:
/// class EventController : public Singleton<EventController>. The one that a scene already holds is taken;
/// otherwise it gets an object of its own, which survives scene changes.
template <class T>
class Singleton : public Component {
public:
    /// Null until Create, and again once its object is gone.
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
