/*
 * Makes random secrets, and turns a secret, alone or with a number, into a positive seed by
 * hashing it.
 */
#include "GameServer/Players/Seeds.h"

#include "Support/Digest.h"

#include <array>
#include <openssl/rand.h>

namespace GameServer {

std::string MakeSecret()
{
    std::array<uint8_t, 32> bytes;
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1)
        throw InvalidOperationException("No random bytes from the system");
    return ToHex(bytes);
}

/// Derived from the text's digest. Never 0.
static int SeedFrom(const std::string& source)
{
    const auto digest = Sha256::Hash({reinterpret_cast<const uint8_t*>(source.data()), source.size()});
    // The mask keeps the sign bit clear and the last bit is set, so first bytes 16, 0, 0, 128 give
    // 17.
    return (digest[0] | digest[1] << 8 | digest[2] << 16 | (digest[3] & 127) << 24) | 1;
}

int MakeSeed()
{
    return SeedFrom(MakeSecret());
}

int SeedOf(const Player& player, int number)
{
    return SeedFrom(player.Secret + std::to_string(number));
}

} // namespace GameServer
