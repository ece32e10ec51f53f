/*
 * Computes MD5 and SHA-256 through OpenSSL's one-call interface and writes bytes as hexadecimal
 * text. Both hashes share one template that turns a failure into an exception.
 */
#include "Support/Digest.h"

#include "Support/Exception.h"
#include "Support/Text.h"

#include <openssl/evp.h>

namespace Support {

template <size_t Size> static std::array<uint8_t, Size> DigestOf(const EVP_MD* kind, const void* data, size_t size)
{
    std::array<uint8_t, Size> digest;
    // OpenSSL writes the full length of the chosen algorithm without knowing the array's size, so
    // Size must match the kind: 16 for MD5, 32 for SHA-256.
    if (!EVP_Digest(data, size, digest.data(), nullptr, kind, nullptr))
        throw InvalidOperationException("The digest is not available");
    return digest;
}

std::array<uint8_t, 16> MD5Core::GetHash(std::string_view input)
{
    return DigestOf<16>(EVP_md5(), input.data(), input.size());
}

std::string MD5Core::GetHashString(std::string_view input)
{
    return ToUpperAscii(ToHex(GetHash(input)));
}

std::array<uint8_t, 32> Sha256::Hash(std::span<const uint8_t> input)
{
    return DigestOf<32>(EVP_sha256(), input.data(), input.size());
}

std::string ToHex(std::span<const uint8_t> bytes)
{
    static constexpr char Digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const uint8_t byte : bytes) {
        // High half first: 175 gives "af".
        text += Digits[byte >> 4];
        text += Digits[byte & 15];
    }
    return text;
}

} // namespace Support
