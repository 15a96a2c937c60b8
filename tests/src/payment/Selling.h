/*
 * Gives the payment tests a store library that runs on a simulated device and talks to local
 * servers. start() builds the library for one store and logs in; logIn() and buy() dispatch an
 * event, let the loop run and return the result events as words. The constructor listens before
 * any library exists, and the listeners store the sale list and the transaction that later steps
 * read.
 */
#pragma once

#include "src/payment/Tolvane.h"
#include "tests/platform/core/Lines.h"
#include "tests/src/shared/service/rest/RestPlay.h"

#include <gmock/gmock.h>

using platform::DeviceService;
using testing::HasSubstr;
using testing::Not;

/// The store library between a device and the real local servers.
struct Selling : RestPlay {
    Selling() {
        for (const auto& type : {TolvaneEvent::INIT_COMPLETE, TolvaneEvent::INIT_FAIL})
            on(beans.events(), type, [this](const DataEvent<SaleListPtr>& result) {
                sales = result.data;
                note(result);
            });
        for (const auto& type :
             {TolvaneEvent::BUY_CANCEL, TolvaneEvent::BUY_FAIL, TolvaneEvent::BUY_INITIATED,
              TolvaneEvent::BUY_FAIL_NO_RECEIPT, TolvaneEvent::BUY_PENDING, TolvaneEvent::BUY_UNCREDITED})
            on(beans.events(), type, &Selling::note);
        on(beans.events(), TolvaneEvent::RECOVERED, [this] { ++recovered; });
        on(beans.events(), TolvaneEvent::BUY_SUCCESS, [this](const DataEvent<std::string>& result) {
            transaction = result.data;
            note(result);
        });
    }

    /// As a new run of the program does.
    std::string start(std::string_view store, std::vector<std::string> scopes = {"store"}) {
        // The beans of the former run must go before the new ones are added, or two libraries
        // would answer the same events.
        for (const auto& entry : std::exchange(library_, {})) beans.remove(*entry.bean);
        beans.addAll(library_ = Tolvane::forStore(store, *device));
        return logIn(std::move(scopes));
    }
    std::string logIn(std::vector<std::string> scopes = {"store"}) {
        say(TolvaneEvent::INIT,
            std::make_shared<TolvaneConfig>(
                TolvaneConfig{id, "123", beans.find<API>("qentApi"), beans.find<API>("bingoApi"), scopes}));
        return results();
    }
    void logOut() { beans.events().dispatch(Event(TolvaneEvent::LOG_OUT)); }
    std::string buy(std::string_view label = "cash55") {
        say(TolvaneEvent::BUY, item(label));
        return results();
    }
    /// Those that have come since it was last asked, and in some seconds more.
    std::string results(int seconds = 3) {
        // Settles at 0, 0.5 and so on up to the given seconds, so 3 means seven rounds. The clock
        // ends half a second further on.
        for (int i = 0; i <= 2 * seconds; ++i, loop.step(0.5)) loop.settle();
        return std::exchange(results_, "");
    }

    // Needs a login that delivered a sale list. An unknown label throws from at().
    SaleItemPtr item(std::string_view label) const { return sales->getAllItemsByLabel(label).at(0); }
    // Counts from the cash of a newcomer, so it is the sum of what this test has credited.
    int gained() const { return account->cash - practice.world.newcomer().cash; }
    void order(const std::string& orders) { practice.backEnds->order(orders); }

    std::shared_ptr<platform::Device> device = make<platform::Device>();
    Lines log{platform::Level::Debug};
    SaleListPtr sales;
    std::string transaction;
    int recovered = 0;

private:
    template <class E, class T> void say(const EventType<E>& type, T data) {
        beans.events().dispatch(E(type, data));
    }
    void note(const Event& result) {
        // Keeps what follows the first underscore of the type. Without one, npos + 1 wraps to 0
        // and the whole text is kept.
        results_ +=
            (results_.empty() ? "" : " ") + std::string(result.type().substr(result.type().find('_') + 1));
    }

    std::vector<platform::BeanEntry> library_;
    std::string results_;
};
