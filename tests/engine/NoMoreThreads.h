#pragma once

#include <pthread.h>

/// While it lives, the system starts no thread: none finds room for a stack of that size.
class NoMoreThreads {
public:
    NoMoreThreads() {
        pthread_getattr_default_np(&_usual);
        pthread_attr_t vast = _usual;
        pthread_attr_setstacksize(&vast, std::size_t(1) << 50);
        pthread_setattr_default_np(&vast);
    }
    ~NoMoreThreads() { pthread_setattr_default_np(&_usual); }
    NoMoreThreads(const NoMoreThreads&) = delete;

private:
    pthread_attr_t _usual;
};
