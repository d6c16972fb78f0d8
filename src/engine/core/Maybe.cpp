/*
 * Throws the std::out_of_range with which `Maybe::Present()` answers for an absent record.
 */
#include "engine/core/Maybe.h"

void ThrowMissingRecord() {
    throw std::out_of_range("A record that is absent was read");
}
