/*
 * Names the fields that set a trigger's sound and its mixer group.
 */
#include "QorCore/Audio/QorSoundTrigger.h"

#include "Engine/Data/Describe.h"

namespace QorCore {

DESCRIBE_CLASS(QorSoundTrigger)
{
    describe.Field("sound", &QorSoundTrigger::_sound).Field("group", &QorSoundTrigger::_group);
}

} // namespace QorCore
