/*
 * Checks web requests against a small TLS server that runs on its own thread. The server writes
 * its certificate to a file, and a world accepts the server only when its settings name that file.
 * Requests finish during frames, so the tests run frames until an answer is there.
 */
#include "Engine/Services/Http.h"

#include "Engine/Files/DataFolder.h"
#include "Engine/Host/Settings.h"
#include "Engine/TestWorld.h"

#include <fstream>
#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

using namespace Engine;

namespace {

/// A web server on this machine, with a self-signed certificate.
class Server {
public:
    explicit Server(const std::filesystem::path& certificateFile)
    {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* certificate = X509_new();
        // Versions count from zero, so 2 means version 3, which extensions need.
        X509_set_version(certificate, 2);
        // Starts a minute in the past and lasts an hour from now.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* owner = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(
            owner, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(certificate, owner);
        // Must match the host name in Address, or the client would refuse the certificate even
        // with its authority known.
        X509_EXTENSION* name = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
        X509_add_ext(certificate, name, -1);
        // The signature covers all fields and the extension, so it has to come after them.
        X509_sign(certificate, key, EVP_sha256());
        SSL_CTX_use_certificate(_context, certificate);
        SSL_CTX_use_PrivateKey(_context, key);
        FILE* file = fopen(certificateFile.c_str(), "w");
        PEM_write_X509(file, certificate);
        fclose(file);
        X509_EXTENSION_free(name);
        X509_free(certificate);
        EVP_PKEY_free(key);

        // The port is left at 0, so the system picks a free one, which getsockname then reads
        // back.
        sockaddr_in address {.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof(address);
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        listen(_socket, 8);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        _port = ntohs(address.sin_port);
        // Started last, since the thread uses the context and the listening socket.
        _thread = std::thread([this] { Serve(); });
    }
    ~Server()
    {
        // Wakes the thread from accept, which then fails and ends its loop. The socket and the
        // context may go only after the thread has ended.
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
        SSL_CTX_free(_context);
    }

    std::string Address(const std::string& path) const { return "https://localhost:" + std::to_string(_port) + path; }

private:
    void Serve()
    {
        // Serves one client at a time and closes it before waiting for the next.
        for (int client = 0; (client = accept(_socket, nullptr, nullptr)) >= 0; close(client)) {
            SSL* connection = SSL_new(_context);
            SSL_set_fd(connection, client);
            char request[4096] = "";
            // The handshake fails when a client refuses the certificate; that client simply gets
            // no answer. Reading one byte less than the buffer keeps the text terminated.
            if (SSL_accept(connection) == 1 && SSL_read(connection, request, sizeof(request) - 1) > 0) {
                const std::string answer = AnswerTo(request);
                SSL_write(connection, answer.data(), int(answer.size()));
                SSL_shutdown(connection);
            }
            SSL_free(connection);
        }
    }

    static std::string AnswerTo(std::string_view request)
    {
        if (request.starts_with("GET /hello "))
            return "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\nHello";
        if (request.starts_with("GET /large "))
            return "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + std::string(1001, 'x');
        if (request.starts_with("GET /insecure "))
            return "HTTP/1.1 302 Found\r\nLocation: http://localhost/hello\r\nConnection: close\r\n\r\n";
        return "HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\nNothing";
    }

    SSL_CTX* _context = SSL_CTX_new(TLS_server_method());
    int _socket = socket(AF_INET, SOCK_STREAM, 0);
    int _port = 0;
    std::thread _thread;
};

// Waits without a limit: an operation that never finishes would hang the test.
void Finish(TestWorld& world, const AsyncOperation& operation)
{
    while (!operation.IsDone()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        world.Frame();
    }
}

} // namespace

TEST(Http, FetchesOnlyFromServersThatItCanTrust)
{
    const DataFolder folder("");
    const Server server(folder.Path() / "authorities.pem");
    {
        // This world has no authorities file set, so it can't know the certificate.
        TestWorld world;
        const auto untrusted = world.Part<Http>().Get(server.Address("/hello"));
        Finish(world, *untrusted);
        EXPECT_THROW(untrusted->Result(), HttpException);
    }

    TestWorld world;
    world.Part<Settings>().AuthoritiesFile = folder.Path() / "authorities.pem";
    auto& http = world.Part<Http>();
    const auto hello = http.Get(server.Address("/hello"));
    Finish(world, *hello);
    EXPECT_EQ(hello->Result(), "Hello");
    // Each fails for its own reason: 1001 bytes where 1000 are allowed, a redirect to plain HTTP,
    // a status of 404, an address without TLS, and one that isn't on the web.
    for (const std::string& address : {server.Address("/large"), server.Address("/insecure"),
             server.Address("/missing"), std::string("http://localhost"), std::string("file:///etc/hostname")}) {
        const auto refused = http.Get(address, {.Bytes = 1000});
        Finish(world, *refused);
        EXPECT_TRUE(refused->HasFailed()) << address;
    }
    // A running request ends with the world.
    http.Get(server.Address("/hello"));
}
