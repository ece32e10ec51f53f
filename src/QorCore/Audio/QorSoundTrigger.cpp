#include "QorCore/Audio/QorSoundTrigger.h"

#include "Engine/Data/Describe.h"

namespace QorCore {

DESCRIBE_CLASS(QorSoundTrigger)
{
    describe.Field("sound", &QorSoundTrigger::SoundReference);
}

} // namespace QorCore
