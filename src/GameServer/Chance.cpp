/*
 * Makes random secrets, and derives repeatable seeds from a player's secret and a version.
 */
#include "GameServer/Chance.h"

#include "Support/Digest.h"

#include <array>
#include <openssl/rand.h>

namespace GameServer {

std::string MakeSecret()
{
    std::array<uint8_t, 32> bytes;
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1)
        throw InvalidOperationException("The system has no chance to give");
    return ToHex(bytes);
}

int SeedOf(const Player& player, int version)
{
    const std::string source = player.Secret + std::to_string(version);
    const auto digest = Sha256::Hash({reinterpret_cast<const uint8_t*>(source.data()), source.size()});
    // Masking the fourth byte with 127 keeps the sign bit clear, and setting the lowest bit makes
    // the seed odd, so it is never 0.
    return (digest[0] | digest[1] << 8 | digest[2] << 16 | (digest[3] & 127) << 24) | 1;
}

} // namespace GameServer
