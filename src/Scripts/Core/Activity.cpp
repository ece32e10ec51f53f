/*
 * Injects the activity manager into screens and names a screen after its class by default.
 */
#include "Activity.h"

#include "ActivityManager.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(Activity)
{
    describe.Inject("activityManager", &Activity::ActivityManager);
}

std::string Activity::ActivityName() const
{
    return GetClass().Name;
}

} // namespace Client
