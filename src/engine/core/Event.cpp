#include "engine/core/Event.h"

#include "engine/core/Census.h"

ListenerBase::ListenerBase() {
    Census::Enter(this);
}

ListenerBase::~ListenerBase() {
    Census::Leave(this);
}
