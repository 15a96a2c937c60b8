#pragma once

#include "src/app/common/modulekit/BaseMediator.h"
#include "src/app/popup/framework/FramedPopup.h"

namespace bingo {

struct RestServiceErrorEvent;
struct SaleItem;

/// Base of the beans that drive a framed popup: it builds, places, opens and closes it.
///
///     void postConstruct() override {
///         present(*skin, AssetEnum::GIFT_ATLAS);
///         on(GiftEvent::OPEN, &GiftMediator::open);
///         on(*skin, GiftViewEvent::CLOSE, &GiftMediator::clickAndClose);
///     }
///     void onClosed() override { dispatch(AppEvent::CLOSE_GIFT); }
class FramedPopupMediator : public BaseMediator {
public:
    explicit FramedPopupMediator(std::source_location where = std::source_location::current())
        : BaseMediator(where) {}

protected:
    /// Has the popup built with an atlas, at its place. It is the one that all below is about.
    void present(FramedPopup& popup, const std::string& atlas);

    /// Shows it at once, over any other popup, or behind all that wait.
    void open();
    void queue();
    void close();
    void click();
    void clickAndClose();
    /// It has gone for good, and isn't just covered by another.
    virtual void onClosed() {}

    /// A flow during which the popup takes no touches, however it ends.
    platform::Flow& locked();
    /// The same behind the busy icon:
    ///
    ///     busy().dispatch(request).waitFor(ClaimedEvent::TYPE, &GiftMediator::show)
    ///           .orElse(RestErrorFor(request), &GiftMediator::sayNo).start();
    platform::Flow& busy();
    /// Buys an item for real money. If it is bought, `then` is called when the balances are there.
    void purchase(
        const std::shared_ptr<SaleItem>& item, const std::function<void()>& then = [] {});
    /// After a purchase: until the balances tell what came of it, another tap might buy it twice.
    void awaitBalances(const std::function<void()>& then = [] {});
    /// The same if it failed, unless it was refused.
    void awaitOutcome(const RestServiceErrorEvent& error);

private:
    void onHidden();

    FramedPopup* popup_ = nullptr;
    bool isClosing_ = false;
};

} // namespace bingo
