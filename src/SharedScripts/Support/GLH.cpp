/*
 * Holds the parts of GLH that need no template: raising its failures, sorting indices and two
 * small queries. The templates in the class detect a failure and call the functions here, which
 * throw and do not return.
 */
#include "Support/GLH.h"

#include "Support/RulesHost.h"
#include "Support/Text.h"

#include <algorithm>

namespace Support {

int64_t GLH::ServerTimeSeconds()
{
    return RulesHost::ServerTimeSeconds();
}

std::string GLH::GetPackageStrippedProductId(const std::string& id)
{
    return ReplaceAll(id, "com.larkvalegames.wayfarers.", "");
}

void GLH::Fail(const std::string& message, const Caller& caller)
{
    const std::string_view path = caller.file_name();
    // Without a separator the search gives npos, and npos + 1 is 0, so the whole path is kept.
    const std::string_view file = path.substr(path.find_last_of("\\/:") + 1);
    throw GameLogicException(message + " (" + std::string(file) + ":" + std::to_string(caller.line()) + ")");
}

void GLH::FailToResolve(const std::string& typeName, const std::string& key)
{
    throw GameLogicException("Cannot resolve " + typeName + " for " + key);
}

void GLH::FailEmpty(const char* function)
{
    throw GameLogicException(std::string("Cannot call GLH.") + function + " on empty collection");
}

void GLH::FailSum()
{
    throw OverflowException("The sum leaves its range");
}

List<int> GLH::SortedOrder(int count, const std::function<bool(int, int)>& isBefore)
{
    List<int> order;
    for (int i = 0; i < count; ++i)
        order.Add(i);
    // The comparison looks at the elements behind two indices, and stability keeps equal ones in
    // the collection's order.
    std::stable_sort(order.begin(), order.end(), isBefore);
    return order;
}

} // namespace Support
