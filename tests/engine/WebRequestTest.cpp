/*
 * Sends requests to servers on this machine and checks status, error, text and files of the
 * answers. HttpServer answers through a function given by each test, while the last test speaks
 * TLS through a bare socket. Requests are sent first and then awaited, with wait(), waitUntil or
 * co_await in a routine. The error texts are compared word for word.
 */
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <openssl/ssl.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <thread>

#include "HttpServer.h"
#include "engine/Application.h"
#include "engine/Test.h"
#include "engine/WebRequest.h"

namespace {
using namespace engine;

std::string ReadAll(const std::string& path) {
    // Binary mode keeps every byte as it is. A file that can't be opened reads as an empty string.
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

TEST(WebRequest, SaysWhatTheServerSaid) {
    const HttpServer server([](const HttpServer::Request& asked) -> HttpServer::Answer {
        if (asked.target == "/away") return {302, "", {{"Location", "/echo"}}};
        // A server must not be able to lead a request to the device's own files. The redirect
        // isn't followed, so the status stays 302.
        if (asked.target == "/files") return {302, "", {{"Location", "file:///etc/hostname"}}};
        if (asked.target == "/missing") return {404, "nothing here"};
        // The last number limits how much of the body is sent: 4 of its 10 bytes, which leaves
        // "half".
        if (asked.target == "/cut") return {200, "half of it", {}, 4};
        if (asked.target == "/fails") throw std::runtime_error("no such file");
        const auto type = asked.headers.find("content-type");
        return {200,
                asked.method + ' ' + asked.target + ' ' + asked.body,
                {{"X-Type", type == asked.headers.end() ? "" : type->second}}};
    });
    struct Case {
        const char* name;
        WebRequest request;
        int status;
        const char *error, *text;
    };
    WebRequest tooLarge(server.url("/echo"));
    // The answer would be "GET /echo " with 10 bytes, so a limit of 5 is exceeded and no text is
    // kept.
    tooLarge.maxSize = 5;
    Case cases[] = {
        {"get", WebRequest(server.url("/echo")), 200, "", "GET /echo "},
        {"blanks and letters", WebRequest(server.url("/a b\xC3\xA4")), 200, "", "GET /a%20b%C3%A4 "},
        {"post", WebRequest::post(server.url("/in"), "{}", "text/json"), 200, "", "POST /in {}"},
        {"post nothing", WebRequest::post(server.url("/in"), "", "text/json"), 200, "", "POST /in "},
        {"head", WebRequest(server.url("/echo"), "HEAD"), 200, "", ""},
        {"elsewhere", WebRequest(server.url("/away")), 200, "", "GET /echo "},
        {"our files", WebRequest(server.url("/files")), 302, "Unsupported protocol", ""},
        {"refused", WebRequest(server.url("/missing")), 404, "HTTP/1.1 404 Not Found", "nothing here"},
        {"failed", WebRequest(server.url("/fails")), 500, "HTTP/1.1 500 Internal Server Error", "no such file\n"},
        {"cut off", WebRequest(server.url("/cut")), 200, "Transferred a partial file", "half"},
        {"too large", std::move(tooLarge), 200, "The answer is larger than allowed", ""},
        {"nobody there", WebRequest("http://127.0.0.2:1/"), 0, "Couldn't connect to server", ""},
        {"no address", WebRequest(""), 0, "URL using bad/illegal format or missing URL", ""},
    };
    // All are sent before the first is awaited, so they are under way together and must not mix up
    // their answers.
    for (Case& c : cases) c.request.send();
    for (Case& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_TRUE(waitUntil([&] { return c.request.isDone(); }));
        EXPECT_EQ(c.request.status(), c.status);
        EXPECT_EQ(c.request.error(), c.error);
        EXPECT_EQ(c.request.text(), c.text);
        // A request is ok exactly if it has no error. A status such as 404 counts as an error,
        // though the text of the answer is still there.
        EXPECT_EQ(c.request.ok(), *c.error == '\0');
    }
    // The indices follow the order of the table above: 2 is "post" and 4 is "head". The latter has
    // no text, but tells the length of "HEAD /echo ", which is 11.
    EXPECT_EQ(cases[2].request.header("x-type"), "text/json");
    EXPECT_EQ(cases[4].request.header("Content-Length"), "11");
}

TEST(WebRequest, ResumesTheRoutineThatWaits) {
    const HttpServer server([](const HttpServer::Request&) { return HttpServer::Answer{200, "hello"}; });
    struct Reader : Component {
        std::string read;
        // The address is taken by value, so the routine has its own copy when it goes on after the
        // wait. The request lives in the routine, too, until its text is read.
        Routine Read(std::string url) {
            WebRequest request(url);
            co_await request.send();
            read = request.text();
        }
    };
    auto& reader = (new SceneObject("reader"))->add<Reader>();
    reader.run(reader.Read(server.url("/")));
    EXPECT_TRUE(waitUntil([&] { return reader.read == "hello"; }));
    destroyNow(reader.object());
}

TEST(WebRequest, AFileIsWholeOrNotThere) {
    const HttpServer server([](const HttpServer::Request& asked) -> HttpServer::Answer {
        if (asked.target == "/missing") return {404, "nothing here"};
        // The largest possible size means no limit. Only "/cut" stops early, after 70,000 of
        // 100,000 bytes.
        return {200, std::string(100'000, 'x'), {}, asked.target == "/cut" ? 70'000 : ~std::size_t(0)};
    });
    // The test doesn't create the folder "pack" itself.
    const std::string file = dataFolder() + "/pack/1.zip";
    const auto load = [&](const char* target) {
        WebRequest request(server.url(target));
        request.file = file;
        request.wait();
        return request.ok();
    };
    EXPECT_FALSE(load("/cut"));
    // The 70,000 bytes that did arrive must not appear under the file's name.
    EXPECT_FALSE(std::filesystem::exists(file));
    WebRequest former(server.url("/whole"));
    former.file = file;
    former.send();
    // A cancelled request for the same file must not disturb the next one that writes it.
    former.cancel();
    EXPECT_TRUE(load("/whole"));
    EXPECT_FALSE(load("/missing"));
    // The refused request came after the whole one, and its "nothing here" must not have replaced
    // the good file.
    EXPECT_EQ(ReadAll(file), std::string(100'000, 'x'));
    // The file is the only entry, so the failed and cancelled requests left no partial files
    // beside it.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(dataFolder() + "/pack"), {}), 1);

    // Asked for directly, a file address is allowed, unlike one that a server redirects to.
    WebRequest again("file://" + file);
    again.wait();
    EXPECT_EQ(again.text().size(), 100'000u);
}

TEST(WebRequest, EndsWhenItTakesTooLongOrNobodyWantsIt) {
    std::atomic<bool> end = false;
    const HttpServer server([&](const HttpServer::Request&) {
        // Keeps each answer back for as long as end is false, so the requests can only end by
        // themselves.
        end.wait(false);
        return HttpServer::Answer{};
    });
    WebRequest slow(server.url("/")), silent(server.url("/")), unwanted(server.url("/"));
    // Two different limits are tried, timeout and patience. Both end with the same error.
    slow.timeout = 0.05;
    slow.send();
    silent.patience = 1;
    silent.send();
    unwanted.send();
    WebRequest(server.url("/")).send();  // destroyed before its answer comes
    unwanted.cancel();
    // cancel takes effect at once, without a frame or an answer in between.
    EXPECT_TRUE(unwanted.isDone());
    EXPECT_EQ(unwanted.error(), "User Aborted");
    EXPECT_TRUE(waitUntil([&] { return slow.isDone(); }));
    EXPECT_EQ(slow.error(), "Timeout was reached");
    EXPECT_TRUE(waitUntil([&] { return silent.isDone(); }));
    EXPECT_EQ(silent.error(), "Timeout was reached");
    // Lets the waiting functions of the server return. Without this they would be blocked for
    // good.
    end = true;
    end.notify_all();
}

// The server's certificate is signed by nobody but itself.
TEST(WebRequest, TrustsNoCertificateThatNobodyVouchesFor) {
    EVP_PKEY* const key = EVP_EC_gen("P-256");
    X509* const certificate = X509_new();
    // Valid from 1000 seconds ago until 1000 seconds from now, and made out to the host that is
    // asked for. That leaves the missing trust as the reason to refuse it.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -1000);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 1000);
    X509_NAME* const name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1,
                               0);
    // The issuer is the subject itself, which makes the certificate self-signed.
    X509_set_issuer_name(certificate, name);
    X509_set_pubkey(certificate, key);
    // The signature covers the fields set above, so it has to come after them.
    X509_sign(certificate, key, EVP_sha256());
    SSL_CTX* const context = SSL_CTX_new(TLS_server_method());
    SSL_CTX_use_certificate(context, certificate);
    SSL_CTX_use_PrivateKey(context, key);

    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    // Port 0 lets the system choose a free port, which getsockname reads back for the address of
    // the request.
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
    ASSERT_EQ(listen(listener, 1), 0);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    // Starts as true, so that only a handshake that really failed can make it false.
    bool shookHands = true;
    std::thread server([&] {
        const int client = accept(listener, nullptr, nullptr);
        SSL* const secured = SSL_new(context);
        SSL_set_fd(secured, client);
        shookHands = SSL_accept(secured) == 1;
        SSL_free(secured);
        close(client);
    });
    WebRequest request("https://localhost:" + std::to_string(ntohs(address.sin_port)));
    request.wait();
    // The thread writes shookHands, so it must have ended before that is read.
    server.join();
    EXPECT_EQ(request.error(), "SSL peer certificate or SSH remote key was not OK");
    EXPECT_FALSE(shookHands);
    close(listener);
    SSL_CTX_free(context);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

}  // namespace
