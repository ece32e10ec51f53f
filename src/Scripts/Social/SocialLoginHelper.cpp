#include "SocialLoginHelper.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(SocialLoginHelper) { }

} // namespace Client
