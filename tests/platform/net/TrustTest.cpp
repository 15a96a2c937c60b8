#include "platform/net/Http.h"
#include "tests/platform/net/Server.h"

#include <asio.hpp>
#include <asio/ssl.hpp>
#include <gmock/gmock.h>
#include <openssl/pem.h>

using namespace platform;
using asio::ip::tcp;

namespace {

/// A certificate that a server made for itself; gives its text.
std::string certify(asio::ssl::context& context) {
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), &EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> paper(X509_new(), &X509_free);
    X509_gmtime_adj(X509_getm_notBefore(paper.get()), -60);
    X509_gmtime_adj(X509_getm_notAfter(paper.get()), 3600);
    X509_NAME* name = X509_get_subject_name(paper.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"),
                               -1, -1, 0);
    X509_set_issuer_name(paper.get(), name);
    X509_set_pubkey(paper.get(), key.get());
    X509_sign(paper.get(), key.get(), EVP_sha256());
    SSL_CTX_use_certificate(context.native_handle(), paper.get());
    SSL_CTX_use_PrivateKey(context.native_handle(), key.get());
    const std::unique_ptr<BIO, decltype(&BIO_free)> text(BIO_new(BIO_s_mem()), &BIO_free);
    PEM_write_bio_X509(text.get(), paper.get());
    char* letters = nullptr;
    const auto size = BIO_get_mem_data(text.get(), &letters);
    return {letters, static_cast<std::size_t>(size)};
}

/// A server that has one answer for all who come by https.
struct Trust : testing::Test {
    Loop loop;
    asio::io_context io;
    asio::ssl::context context{asio::ssl::context::tls_server};
    const std::string certificate = certify(context);
    tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
    std::list<asio::ssl::stream<tcp::socket>> peers;
    const std::shared_ptr<Tie> poll = loop.onPoll([this] { return io.poll() > 0; });
    const std::shared_ptr<Http> http = make<Http>();

    void serve(const std::string& answer) {
        auto& peer = peers.emplace_back(io, context);
        acceptor.async_accept(peer.next_layer(), [this, &peer, answer](asio::error_code) {
            peer.async_handshake(peer.server, [&peer, answer](asio::error_code error) {
                if (!error) asio::write(peer, asio::buffer(answer), error);
            });
            serve(answer);
        });
    }
    HttpAnswer download() {
        HttpAnswer got{.status = -1};
        http->download("https://localhost:" + std::to_string(acceptor.local_endpoint().port()),
                       [&](const HttpAnswer& answer) { got = answer; });
        while (got.status < 0) loop.wait(0.001);
        return got;
    }
};

TEST_F(Trust, IsNotGivenToServersThatVouchForThemselves) {
    serve(httpAnswer("200 OK", ""));
    EXPECT_THAT(download().error, testing::HasSubstr("certificate"));
    http->trusted = certificate;
    EXPECT_EQ(download().status, 200);
}

TEST_F(Trust, IsNotGivenUpOnTheWay) {
    const Server plain([](Server::Peer& peer) { peer.send(httpAnswer("200 OK", "anybody's")); });
    serve(httpAnswer("302 Found", "", "Connection: close\r\nLocation: " + plain.url("/") + "\r\n"));
    http->trusted = certificate;
    EXPECT_THAT(download().error, testing::HasSubstr("protocol"));
    EXPECT_EQ(plain.peers.front().got, "");
}

TEST(Addresses, AreRelocatedForOtherPrograms) {
    for (const auto& [url, there] : {std::pair{"http://a.test/page?x=1", "http://127.0.0.1:7/page?x=1"},
                                     {"http://a.test:81/", "http://a.test:81/"},
                                     {"http://a.test.example/", "http://a.test.example/"}})
        EXPECT_EQ(relocated(url, {"a.test:80:127.0.0.1:7"}), there);
}

} // namespace
