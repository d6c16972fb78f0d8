#include "engine/core/Census.h"

#include <stdexcept>

static Census* taken = nullptr;

Census::Census() {
    if (taken) throw std::logic_error("A census is being taken already");
    taken = this;
}

Census::~Census() {
    taken = nullptr;
}

void Census::Enter(const Counted* object) {
    if (taken) taken->_objects[object] = taken->_made++;
}

void Census::Leave(const Counted* object) {
    if (taken) taken->_objects.erase(object);
}

void Census::Enter(const ListenerBase* listener) {
    if (taken) taken->_listeners[listener] = taken->_made++;
}

void Census::Leave(const ListenerBase* listener) {
    if (taken) taken->_listeners.erase(listener);
}
