#include "Support/Tracking/TrackingManager.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(TrackingManager) { }

} // namespace Client
