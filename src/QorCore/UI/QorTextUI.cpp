/*
 * Canvas texts read their static key from the field "key".
 */
#include "QorCore/UI/QorTextUI.h"

#include "Engine/Data/Describe.h"

namespace QorCore {

DESCRIBE_CLASS(QorTextUI)
{
    describe.Field("key", &QorTextUI::_staticTextKey);
}

} // namespace QorCore
