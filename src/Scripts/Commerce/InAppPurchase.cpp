/*
 * Prices become the shortest plain digits that read back the same, such as "4.99".
 */
#include "InAppPurchase.h"

#include <charconv>

namespace Client {

std::string InAppPurchase::PriceText() const
{
    char digits[512];
    return {digits, std::to_chars(digits, std::end(digits), Price, std::chars_format::fixed).ptr};
}

} // namespace Client
