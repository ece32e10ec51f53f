/*
 * Throws the one exception that ends every call to InvalidRandom.
 */
#include "Support/InvalidRandom.h"

#include "Support/Exception.h"

namespace Support {

void InvalidRandom::Refuse()
{
    throw GameLogicException(Message);
}

} // namespace Support
