#include "InvalidRandom.h"

#include "Exception.h"

namespace Support {

void InvalidRandom::Refuse()
{
    throw GameLogicException(Message);
}

} // namespace Support
