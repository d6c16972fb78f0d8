#include "engine/core/Counted.h"

#include "engine/core/Census.h"
#include "engine/core/TypeName.h"

#include <cstdlib>
#include <new>

namespace {
std::uint32_t capacity = 0;
std::uint32_t used = 0;
std::uint32_t* freeSlots = nullptr;
std::uint32_t freeCount = 0;
int living = 0;

void Grow() {
    capacity = capacity ? capacity * 2 : 4096;
    HandleTable::ages =
        static_cast<std::uint32_t*>(std::realloc(HandleTable::ages, capacity * sizeof(std::uint32_t)));
    freeSlots = static_cast<std::uint32_t*>(std::realloc(freeSlots, capacity * sizeof(std::uint32_t)));
    if (!HandleTable::ages || !freeSlots) throw std::bad_alloc();
}
} // namespace

std::uint32_t HandleTable::Take() {
    if (freeCount) return freeSlots[--freeCount];
    if (used == capacity) Grow();
    ages[used] = 0;
    return used++;
}

void HandleTable::End(std::uint32_t slot) {
    ++ages[slot];
    freeSlots[freeCount++] = slot;
}

Counted::Counted()
    : _slot(HandleTable::Take())
    , _age(HandleTable::ages[_slot]) {
    ++living;
    Census::Enter(this);
}

Counted::~Counted() {
    --living;
    Census::Leave(this);
    if (!_ended) HandleTable::End(_slot);
}

int Counted::Living() {
    return living;
}

Counted* Counted::DestroyedMark() {
    static Counted* const gone = [] {
        auto* object = new Counted;
        object->End();
        object->_keeps = 1;
        --living;
        return object;
    }();
    return gone;
}

void Counted::End() {
    if (_ended) return;
    _ended = true;
    HandleTable::End(_slot);
    if (_tied && onTiedEnded) onTiedEnded(*this);
}

void ThrowMissingObject(const std::type_info& type) {
    throw MissingObject("The " + TypeName(type) + " is gone");
}
