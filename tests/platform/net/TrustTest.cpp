#include "platform/net/Http.h"

#include <asio.hpp>
#include <asio/ssl.hpp>
#include <gmock/gmock.h>
#include <openssl/x509.h>

using namespace platform;

namespace {

/// A certificate that a server made for itself.
void certify(asio::ssl::context& context) {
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
}

} // namespace

TEST(Trust, IsNotGivenToServersThatVouchForThemselves) {
    using asio::ip::tcp;
    Loop loop;
    asio::io_context io;
    asio::ssl::context context(asio::ssl::context::tls_server);
    certify(context);
    tcp::acceptor acceptor(io, {asio::ip::address_v4::loopback(), 0});
    asio::ssl::stream<tcp::socket> peer(io, context);
    acceptor.async_accept(peer.next_layer(), [&](asio::error_code) {
        peer.async_handshake(peer.server, [&](asio::error_code error) {
            if (!error)
                asio::write(peer, asio::buffer("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n", 38), error);
        });
    });
    const auto poll = loop.onPoll([&] { return io.poll() > 0; });

    const auto http = make<Http>();
    HttpAnswer got{.status = -1};
    http->send({.url = "https://localhost:" + std::to_string(acceptor.local_endpoint().port())},
               [&](const HttpAnswer& answer) { got = answer; });
    loop.settle();
    EXPECT_EQ(got.status, 0);
    EXPECT_THAT(got.error, testing::HasSubstr("certificate"));
}
