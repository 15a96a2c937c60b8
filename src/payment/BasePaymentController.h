#pragma once

#include "platform/core/Log.h"
#include "src/payment/PaymentDelegate.h"
#include "src/payment/TolvaneInternalEvent.h"

#include <set>

namespace bingo::tolvane_internal {

/// What the controllers of all stores share: the configuration, the sales, and the servers' nonces.
class BasePaymentController : public platform::Bean {
public:
    void postConstruct() override;

protected:
    BasePaymentController(std::string_view storeLabel, std::string logCategory)
        : storeLabel(storeLabel), logger(std::move(logCategory)) {}

    /// Prices the sale list, and ends with endSetUp().
    virtual void initSDK() = 0;
    /// For stores that keep what was paid and never finished: at each start, and when lookAgain() wants it.
    virtual void consumePreviousPurchases() {}
    /// Ends with one outcome, by tell().
    virtual void buy(const SaleItemPtr& item) = 0;

    void endSetUp(bool isReady);
    void tell(const TolvaneInternalEvent::Notice& notice, const std::string& transaction = {}) {
        dispatch(notice, transaction);
    }

    /// Of all sales.
    std::vector<SaleItemPtr> items() const;
    void markAvailable(SaleItem& item, std::string price, std::string name, std::string description) const;
    void markUnavailable(SaleItem& item) const;
    /// Empty if the price can't be written: the item then shows its own, in dollars.
    std::string tryToFormat(const std::function<std::string()>& price) const;

    /// Gets a nonce for the player, empty if there is none to be had; `isOld` if the servers had it open
    /// still.
    void createNonce(std::function<void(const std::string& nonce, bool isOld)> then);
    /// Whether the servers have credited an order. A redirect may come from somebody else, as from the log-in
    /// page of a public network.
    static bool isAccepted(const HttpAnswer& answer) { return answer.status / 100 == 2; }
    /// In a minute, takes up what is paid and not finished, unless the player has left.
    void lookAgain();
    /// For the log.
    static std::string codeOf(const HttpAnswer& fault);

    const std::string storeLabel;
    const platform::Logger logger;
    platform::Inject<PaymentDelegate> delegate{this};
    TolvaneConfigPtr config;
    /// Each start-up has its own, since each player has.
    SaleListPtr saleList;
    /// The transactions that are through in this run. A store's answer may come twice, and then it is none to
    /// the next buy.
    std::set<std::string> settled;
    /// Owns the waits of the latest start-up, so that a new one hears no answers to the old. It ends with the
    /// player's stay.
    std::shared_ptr<Owner> startUp;

private:
    void updateConfig(const DataEvent<TolvaneConfigPtr>& given);
    void loadSales();
    void onLogOut();

    std::weak_ptr<Call> nonceCall_;
    std::shared_ptr<platform::Timer> nextLook_;
};

} // namespace bingo::tolvane_internal
