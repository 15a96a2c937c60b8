#include "platform/net/Connection.h"
#include "platform/net/Http.h"

#include <gtest/gtest.h>

#include <atomic>
#include <future>

#include <dlfcn.h>
#include <netdb.h>

namespace {
std::shared_future<void> opened;
std::atomic<int> begun, ended;
} // namespace

/// Stands before the system's: a look-up of far.example hangs until the gate opens.
extern "C" int getaddrinfo(const char* host, const char* port, const addrinfo* hints, addrinfo** found) {
    static const auto next = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (host != std::string_view("far.example")) return next(host, port, hints, found);
    ++begun;
    opened.wait_for(std::chrono::seconds(20));
    ++ended;
    return EAI_FAIL;
}

using namespace platform;

TEST(LookUps, ThatHangHoldUpNothing) {
    std::promise<void> gate;
    opened = gate.get_future();
    begun = ended = 0;
    Loop loop;
    int failures = 0;
    const auto http = make<Http>();
    Connection connection;
    connection.failed = [&](std::error_code) { ++failures; };
    connection.connect("far.example", 80, 12);
    http->send({.url = "http://far.example/"}, [&](const HttpAnswer& answer) { failures += !answer.ok(); });
    while (begun < 2) loop.settle();
    loop.run(13);
    EXPECT_EQ(failures, 2);
    EXPECT_EQ(ended, 0);
    gate.set_value();
    while (ended < 2) loop.settle();
}
