/*
 * Keeps the table of slots through which handles reach engine objects. Constructing an object
 * rents a slot; Retire returns it with a raised generation, which sets the next tenant apart from
 * the last. Free slots form a list that starts at _firstFree and runs through NextFree.
 */
#include "Engine/Data/ClassInfo.h"
#include "SceneObject.h"

#include <algorithm>

namespace Engine {

// The table never shrinks, so that handles from an earlier world stay valid to test.
HandleBase::Slot HandleBase::_slotOfNobody;
HandleBase::Slot* HandleBase::_slots = &_slotOfNobody;
uint32_t HandleBase::_slotCount = 1;
// 0 means that no slot is free; slot 0 itself is never rented.
uint32_t HandleBase::_firstFree = 0;
std::vector<uint32_t> HandleBase::_released;

uint32_t HandleBase::Rent(EngineObject& object)
{
    if (_firstFree == 0)
        AddSlots();
    const uint32_t slot = _firstFree;
    _firstFree = _slots[slot].NextFree;
    _slots[slot].Object = &object;
    return slot;
}

void HandleBase::Return(uint32_t slot)
{
    ++_slots[slot].Generation;
    _slots[slot].Object = nullptr;
    _slots[slot].HandleCount = NotCounted;
    _slots[slot].NextFree = _firstFree;
    _firstFree = slot;
}

void HandleBase::AddSlots()
{
    // The first growth goes from 1 to 4096 slots, later ones double. The table moves, so no Slot
    // pointer or reference may be kept across a Rent.
    const uint32_t count = std::max(_slotCount * 2, 4096u);
    Slot* slots = new Slot[count];
    std::copy(_slots, _slots + _slotCount, slots);
    // Running down puts the lowest new slot at the head of the list. _slotCount is at least 1, so
    // the unsigned index can't wrap.
    for (uint32_t i = count - 1; i >= _slotCount; --i) {
        slots[i].Generation = 1;
        slots[i].NextFree = _firstFree;
        _firstFree = i;
    }
    // The first table is a static slot, which must not be deleted.
    if (_slots != &_slotOfNobody)
        delete[] _slots;
    _slots = slots;
    _slotCount = count;
}

void HandleBase::ThrowEmpty() const
{
    const char* const state = _slot ? "\" refers to something destroyed" : "\" is empty";
    for (uint32_t i = 0; i < _slotCount; ++i) {
        const EngineObject* owner = _slots[i].Object;
        if (!owner)
            continue;
        for (const Field& field : owner->GetClass().Fields) {
            // Finds the owner by address: the handle is a field of the object if both lie at the
            // same place. A handle held elsewhere, such as in a local variable, gets the plain
            // error below.
            if (field.In(owner) == this)
                throw Support::NullReferenceException(PathOf(*owner) + ": field \"" + field.Name + state);
        }
    }
    Support::ThrowNullReference();
}

EngineObject::EngineObject() : _slot(HandleBase::Rent(*this))
{
    static int lastId = 0;
    _id = ++lastId;
}

EngineObject::~EngineObject()
{
    Retire();
}

void EngineObject::Retire()
{
    if (_slot)
        HandleBase::Return(_slot);
    // Makes a second call harmless, as when the destructor follows an earlier Retire.
    _slot = 0;
}

void EngineObject::CountHandles()
{
    HandleBase::_slots[_slot].HandleCount = 0;
}

bool EngineObject::HasHandles() const
{
    return HandleBase::_slots[_slot].HandleCount > 0;
}

std::vector<EngineObject*> EngineObject::TakeReleased()
{
    std::vector<EngineObject*> objects;
    for (const uint32_t slot : std::exchange(HandleBase::_released, {})) {
        // Objects that have gone since their slot was listed are skipped.
        if (EngineObject* object = HandleBase::_slots[slot].Object)
            objects.push_back(object);
    }
    return objects;
}

std::string EngineObject::ToString() const
{
    return Name() + " (" + GetClass().Name + ")";
}

} // namespace Engine
