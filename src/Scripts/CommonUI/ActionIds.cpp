/*
 * Keeps a registry of screen elements by id, held as a part of the current World, so that an
 * element can be looked up by name. Unique elements enter it from their frame callback and shared
 * ones when they are enabled; both leave it when they are disabled or renamed. Each element's own
 * flag tells whether it is listed, and the entry is found again through the element's current id,
 * so the two must change in step. Places in a shared list are worked out from screen positions at
 * each lookup and are not stored.
 */
#include "CommonUI/ActionIds.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

#include <algorithm>
#include <unordered_map>

namespace Client {

DESCRIBE_CLASS(UniqueActionId)
{
    describe.Field("id", &UniqueActionId::_id);
}

DESCRIBE_CLASS(DynamicActionId)
{
    describe.Field("id", &DynamicActionId::_id);
}

namespace {

/// All active elements, in the order of their registration.
struct RegisteredActionIds {
    std::unordered_map<std::string, UniqueActionId*> Unique;
    std::unordered_map<std::string, std::vector<DynamicActionId*>> Dynamic;
};

RegisteredActionIds& Registered()
{
    return Engine::World::Current().Part<RegisteredActionIds>();
}

const std::vector<DynamicActionId*>& AllWith(const std::string& id)
{
    // A miss returns this shared empty list, so the reference stays valid and a lookup never adds
    // an entry to the map.
    static const std::vector<DynamicActionId*> none;
    const auto found = Registered().Dynamic.find(id);
    return found == Registered().Dynamic.end() ? none : found->second;
}

} // namespace

// ---- Unique ones ---------------------------------------------------------------------------------------------------

UniqueActionId* UniqueActionId::GetAt(const std::string& id)
{
    const auto found = Registered().Unique.find(id);
    return found == Registered().Unique.end() ? nullptr : found->second;
}

void UniqueActionId::SetId(std::string id)
{
    if (id == _id)
        return;
    // Must come before the new id is stored, because the entry is erased under the old one. The
    // cleared flag then lets OnFrame register the new id.
    Deregister();
    _id = std::move(id);
}

void UniqueActionId::OnFrame()
{
    if (!_isRegistered && !_id.empty())
        Register(_id);
}

void UniqueActionId::Register(const std::string& id)
{
    // try_emplace leaves an existing entry alone. After the throw the flag is still false, so
    // disabling the duplicate can't remove the first element's entry.
    if (!Registered().Unique.try_emplace(id, this).second)
        throw Support::ArgumentException("Duplicate unique id: " + id);
    _isRegistered = true;
}

void UniqueActionId::Deregister()
{
    if (std::exchange(_isRegistered, false))
        Registered().Unique.erase(_id);
}

// ---- Shared ones ---------------------------------------------------------------------------------------------------

DynamicActionId* DynamicActionId::GetAt(const std::string& id, int number)
{
    // ContainsKey is true for a negative number, since every size exceeds it, so the sign is
    // tested first.
    if (number < 0 || !ContainsKey(id, number))
        return nullptr;
    // Sorts a copy, which leaves the registry in order of registration. Elements at (10, 5), (30,
    // 5) and (0, 9) get the numbers 2, 1 and 0.
    std::vector<DynamicActionId*> elements = AllWith(id);
    const auto isBefore = [](const DynamicActionId* a, const DynamicActionId* b) {
        const Engine::Vector3 left = a->Object().Position(), right = b->Object().Position();
        return left.Y != right.Y ? left.Y > right.Y : left.X > right.X;
    };
    std::stable_sort(elements.begin(), elements.end(), isBefore);
    return elements[size_t(number)];
}

bool DynamicActionId::ContainsKey(const std::string& id, int number)
{
    return int(AllWith(id).size()) > number;
}

int DynamicActionId::IndexOf(const DynamicActionId& element)
{
    std::vector<DynamicActionId*> elements = AllWith(element.Id());
    std::stable_sort(elements.begin(), elements.end(), [](const DynamicActionId* a, const DynamicActionId* b) {
        return a->Object().Position().Y > b->Object().Position().Y;
    });
    const auto found = std::find(elements.begin(), elements.end(), &element);
    return found == elements.end() ? -1 : int(found - elements.begin());
}

void DynamicActionId::SetId(std::string id)
{
    if (id == _id)
        return;
    Deregister();
    _id = std::move(id);
    // An inactive element registers when it is enabled.
    if (IsActiveAndEnabled())
        Register(_id);
}

void DynamicActionId::Register(const std::string& id)
{
    // The flag keeps an element from being listed twice, and an element without an id isn't listed
    // at all.
    if (_isRegistered || id.empty())
        return;
    Registered().Dynamic[id].push_back(this);
    _isRegistered = true;
}

void DynamicActionId::Deregister()
{
    if (!std::exchange(_isRegistered, false))
        return;
    auto& all = Registered().Dynamic;
    std::erase(all[_id], this);
    // The last element of a name takes the list with it, so that used-up ids don't pile up in the
    // map.
    if (all[_id].empty())
        all.erase(_id);
}

} // namespace Client
