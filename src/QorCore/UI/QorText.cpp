/*
 * Lets the template's data set the static key, as "key".
 */
#include "QorCore/UI/QorText.h"

#include "Engine/Data/Describe.h"

namespace QorCore {

DESCRIBE_CLASS(QorText)
{
    describe.Field("key", &QorText::_staticTextKey);
}

} // namespace QorCore
