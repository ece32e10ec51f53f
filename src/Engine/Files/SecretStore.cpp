/*
 * Encrypts one secret with OpenSSL and keeps the result and its key in different folders. Write
 * reuses the stored key or makes a new one, and stores start, seal and encrypted text in this
 * order. Read cuts the file at the same sizes and has Decrypt check and decrypt it. Transform does
 * the work in both directions and in place.
 */
#include "SecretStore.h"

#include "Engine/Core/World.h"
#include "Engine/Host/Settings.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

namespace Engine {

namespace {

const std::string SecretFile = "secret";
const std::string KeyFile = "key";
const std::string DamagedSuffix = ".damaged";

// AES-256 in Galois/counter mode, which also detects changes. The file contains the initialisation vector, the
// authentication tag and the encrypted bytes.
constexpr size_t KeySize = 32;
constexpr size_t StartSize = 12;
constexpr size_t SealSize = 16;

// The position may equal the size, as it does when Transform finishes and no bytes are left to
// write.
unsigned char* Bytes(std::string& text, size_t position = 0)
{
    return reinterpret_cast<unsigned char*>(text.data() + position);
}

std::string RandomBytes(size_t count)
{
    std::string bytes(count, '\0');
    // Any result but 1 means that the buffer can't be used as random bytes.
    if (RAND_bytes(Bytes(bytes), int(count)) != 1)
        throw Support::InvalidOperationException("No random bytes are available");
    return bytes;
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

/// Encrypts or decrypts. False when the authentication tag doesn't match.
bool Transform(bool encrypt, std::string& key, std::string& start, std::string& seal, std::string& text)
{
    // Failed calls to OpenSSL give false as well, not just a wrong tag. The text may then already
    // hold decrypted but unverified bytes, so callers must drop it.
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    int rest = 0;
    // The order matters: decrypting needs the tag before the final step, which compares it, while
    // encrypting can fetch it only after that step.
    return cipher && EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(start), encrypt) == 1
        && (encrypt || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, SealSize, Bytes(seal)) == 1)
        && EVP_CipherUpdate(cipher.get(), Bytes(text), &length, Bytes(text), int(text.size())) == 1
        && EVP_CipherFinal_ex(cipher.get(), Bytes(text, size_t(length)), &rest) == 1
        && (!encrypt || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, SealSize, Bytes(seal)) == 1);
}

/// None when the key or the file is damaged.
std::optional<std::string> Decrypt(const std::string& stored, std::string key)
{
    // OpenSSL reads 32 bytes of key whatever the string's length, so the size is checked first. A
    // file of exactly 12 + 16 = 28 bytes passes and holds an empty secret.
    if (key.size() != KeySize || stored.size() < StartSize + SealSize)
        return std::nullopt;
    std::string start = stored.substr(0, StartSize);
    std::string seal = stored.substr(StartSize, SealSize);
    std::string text = stored.substr(StartSize + SealSize);
    return Transform(false, key, start, seal, text) ? std::optional(text) : std::nullopt;
}

} // namespace

SecretStore::SecretStore(World& world) : SecretStore(world.Part<DataFolder>(), world.Part<Settings>().KeyFolder) { }

std::optional<std::string> SecretStore::Read() const
{
    const std::optional<std::string> stored = _folder.Read(SecretFile);
    // The key is looked up only when there is a secret. If either is missing the result is none,
    // but a pair that doesn't fit throws below.
    const std::optional<std::string> key = stored ? _keyFolder.Read(KeyFile) : std::nullopt;
    if (!key)
        return std::nullopt;
    if (std::optional<std::string> secret = Decrypt(*stored, *key))
        return secret;
    throw FileException("The stored secret can't be decrypted");
}

void SecretStore::Write(std::string_view secret) const
{
    std::string key = _keyFolder.Read(KeyFile).value_or("");
    const std::string former = _folder.Read(SecretFile).value_or("");
    // A key of the wrong size fails here too. Both files are set aside, since the secret can only
    // be recovered with the key it was encrypted with.
    if (!key.empty() && !former.empty() && !Decrypt(former, key)) {
        _keyFolder.Write(KeyFile + DamagedSuffix, key);
        _folder.Write(SecretFile + DamagedSuffix, former);
    }
    if (key.size() != KeySize) {
        // The old secret can't be read with the new key, and writing the new secret may fail.
        _folder.Delete(SecretFile);
        key = RandomBytes(KeySize);
        // The key is stored before the secret. If the second write fails, Read finds a key without
        // a secret and returns none.
        _keyFolder.Write(KeyFile, key);
    }
    // Must be new for each write: using a start twice with the same key breaks the protection of
    // this mode.
    std::string start = RandomBytes(StartSize);
    std::string seal(SealSize, '\0');
    std::string text(secret);
    if (!Transform(true, key, start, seal, text))
        throw Support::InvalidOperationException("The secret can't be encrypted");
    // The mode adds no padding, so a secret of 20 bytes makes a file of 12 + 16 + 20 = 48 bytes.
    _folder.Write(SecretFile, start + seal + text);
}

void SecretStore::Delete() const
{
    // The key stays and serves the next Write.
    _folder.Delete(SecretFile);
}

} // namespace Engine
