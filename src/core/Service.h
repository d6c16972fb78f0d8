#pragma once

#include "engine/core/Observable.h"

/// Keeps an object in memory, such as a service of `Game` or a table of `StaticData`. Only code that assigns
/// or uses the object needs the definition of its class. Converts to a null pointer if the object doesn't
/// exist; `->` then throws `MissingObject`.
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

/// A service that can be replaced while the program runs. Subscribers get each new service, or null.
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
