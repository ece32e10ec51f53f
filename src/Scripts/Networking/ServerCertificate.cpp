/*
 * Makes a self-signed certificate with its key as PEM text, and loads such text into an OpenSSL
 * context for the server's connections. Generate writes the key first and then the certificate,
 * and the constructor reads them in that order. Pin derives what clients compare from the loaded
 * certificate, so the text must be kept: a newly generated one has another key.
 */
#include "Networking/ServerCertificate.h"

#include "Networking/VerifyingTlsAuthentication.h"
#include "Support/Exception.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>

namespace Networking {

using namespace Support;

// OpenSSL objects are freed by their own functions. BIO_free returns an int, so it doesn't fit the
// void deleter and gets its own alias.
template <typename T> using Owned = std::unique_ptr<T, void (*)(T*)>;
using OwnedBio = std::unique_ptr<BIO, int (*)(BIO*)>;

std::string ServerCertificate::Generate()
{
    const Owned<EVP_PKEY> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const Owned<X509> certificate(X509_new(), X509_free);
    X509_set_version(certificate.get(), X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), 1);
    // Clients check the key, not the dates.
    static constexpr long LifetimeDays = 36500;
    // An offset of 0 seconds makes it valid from now; 36500 days later is about a hundred years.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
    X509_time_adj_ex(X509_getm_notAfter(certificate.get()), LifetimeDays, 0, nullptr);
    X509_set_pubkey(certificate.get(), key.get());
    X509_NAME* const name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(
        name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Wayfarers"), -1, -1, 0);
    // Issuer and subject are the same, as a self-signed certificate requires.
    X509_set_issuer_name(certificate.get(), name);

    const OwnedBio text(BIO_new(BIO_s_mem()), BIO_free);
    // Signing comes after all fields are set, because the signature covers them. The key is
    // written without a cipher or passphrase, so whoever holds the text holds the key.
    if (!X509_sign(certificate.get(), key.get(), EVP_sha256())
        || !PEM_write_bio_PrivateKey(text.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr)
        || !PEM_write_bio_X509(text.get(), certificate.get()))
        throw InvalidOperationException("Cannot make a certificate");
    // The characters belong to the BIO, and the returned string copies them before it is freed.
    char* data = nullptr;
    const long size = BIO_get_mem_data(text.get(), &data);
    return {data, size_t(size)};
}

ServerCertificate::ServerCertificate(const std::string& text) : _context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free)
{
    // Reads the caller's characters in place, which is enough because the BIO lives only during
    // the constructor.
    const OwnedBio source(BIO_new_mem_buf(text.data(), int(text.size())), BIO_free);
    const Owned<EVP_PKEY> key(PEM_read_bio_PrivateKey(source.get(), nullptr, nullptr, nullptr), EVP_PKEY_free);
    const Owned<X509> certificate(PEM_read_bio_X509(source.get(), nullptr, nullptr, nullptr), X509_free);
    // The certificate goes in first, so that SSL_CTX_use_PrivateKey can refuse a key that doesn't
    // match it. The context holds its own references, and the local owners may free theirs.
    if (!key || !certificate || !SSL_CTX_use_certificate(_context.get(), certificate.get())
        || !SSL_CTX_use_PrivateKey(_context.get(), key.get()))
        throw InvalidOperationException("The server's certificate is damaged");
}

ServerCertificate::~ServerCertificate() = default;

std::string ServerCertificate::Pin() const
{
    // The certificate is borrowed from the context and must not be freed here.
    return VerifyingTlsAuthentication::PinOf(SSL_CTX_get0_certificate(_context.get()));
}

} // namespace Networking
