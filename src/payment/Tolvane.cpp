/*
 * Puts together the beans of the store library for one store label. The two base beans come first,
 * then those of the store's provider, which a table finds by label. Each store's provider asks the
 * device before it makes a bean, and an empty result leads to the default controller.
 */
#include "src/payment/Tolvane.h"

#include "src/payment/DefaultPaymentController.h"
#include "src/payment/TolvaneController.h"
#include "src/payment/amazon/AmazonPaymentController.h"
#include "src/payment/apple/IosPaymentController.h"
#include "src/payment/facebook/FacebookPaymentController.h"
#include "src/payment/gplay/GPlayPaymentController.h"

namespace bingo {

using namespace tolvane_internal;

namespace {

using platform::Device;
using platform::make;
using Provided = std::vector<platform::BeanEntry>;

// A store's provider gives nothing on a device that lacks the store.

Provided GPlayBeanProvider(const Device& device) {
    if (!MobileStore::isSupported(device)) return {};
    return {make<MobileStore>(device), make<GPlayPaymentController>(), make<GPlayPaymentModel>()};
}

Provided AppleBeanProvider(const Device& device) {
    const auto service = device.open(AppleStore::ID);
    if (!service) return {};
    return {make<AppleStore>(service), make<IosPaymentController>()};
}

Provided AmazonBeanProvider(const Device& device) {
    // Goes through get instead of make, so that a second set of beans shares a store that is still
    // alive.
    const auto store = AmazonPurchaseProvider::get(device);
    if (!store) return {};
    return {store, make<AmazonPaymentController>()};
}

Provided FacebookBeanProvider(const Device& device) {
    const auto page = device.open(FacebookJSBridge::PAGE);
    if (!page) return {};
    return {make<FacebookJSBridge>(page), make<FacebookPaymentController>()};
}

Provided DefaultBeanProvider(std::string_view label) { return {make<DefaultPaymentController>(label)}; }

Provided BaseBeanProvider() { return {make<TolvaneController>(), make<PaymentDelegate>()}; }

// A further store needs a row here; without one, its label ends at the default controller.
constexpr struct {
    std::string_view label;
    Provided (*provide)(const Device&);
} STORES[] = {{TolvaneStore::GPLAY, GPlayBeanProvider},
              {TolvaneStore::IOS, AppleBeanProvider},
              {TolvaneStore::AMAZON, AmazonBeanProvider},
              {TolvaneStore::FACEBOOK, FacebookBeanProvider}};

} // namespace

Provided Tolvane::forStore(std::string_view label, const Device& device) {
    Provided all = BaseBeanProvider(), own;
    for (const auto& store : STORES)
        if (store.label == label) own = store.provide(device);
    // Empty for an unknown label as well as for a missing store. For "amazon" on a device without
    // it, the result is TolvaneController, PaymentDelegate and DefaultPaymentController.
    if (own.empty()) own = DefaultBeanProvider(label);
    all.insert(all.end(), own.begin(), own.end());
    return all;
}

} // namespace bingo
