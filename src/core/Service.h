#pragma once

#include "engine/core/Observable.h"

/// Holds a service that others reach through Game, and keeps it alive. Its class need only be known to
/// whoever puts it in or uses it. Tests false while there is none; using none throws MissingObject.
template <class T>
class Service {
public:
    Service() = default;
    Service(std::nullptr_t) {}
    Service(T* service)
        : _memory(service)
        , _service(service) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Service(const Keep<U>& service)
        : Service(service.Get()) {}

    T* Get() const { return _memory && _memory->Exists() ? _service : nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const {
        if (T* service = Get()) return service;
        ThrowMissingObject(typeid(T));
    }
    bool operator==(const Service& other) const { return _service == other._service; }

private:
    Keep<Counted> _memory;
    T* _service = nullptr;
};

/// A service that is replaced during the run. Followers get the new one each time, or null.
template <class T>
class ObservableService : public Observable<Service<T>> {
public:
    ObservableService& operator=(Service<T> service) {
        this->Set(std::move(service));
        return *this;
    }
    operator T*() const { return this->Get(); }
    T* operator->() const { return this->Get().operator->(); }
};
