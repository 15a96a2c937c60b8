/*
 * Shows one offer for each request and reports HIDDEN once it is gone. The request's offer goes
 * into the skin, its picture is loaded with the atlas and the font, and only then is the popup
 * presented and queued. The skin's buttons and bar merely dispatch events on its view, which the
 * mediator turns into a purchase request or a tracked close. The skin's offer also tells whether
 * one is in progress: a request sets it, clear() empties it, and handlers that may run late test
 * it first.
 */
#include "src/gamescene/endofroundoffers/EndOfRoundOffersMediator.h"

#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/app/common/assets/LoadBundle.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Line.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/gamescene/endgamesequence/EndOfRoundEvents.h"
#include "src/gamescene/endofroundoffers/RemainingTime.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

/// An offer's picture in a frame, with its button. A timed offer also has a bar that runs out.
class EndOfRoundOffersSkin final : public FramedPopup {
public:
    OfferPtr offer;
    platform::Texture textureBackground;

    platform::Rect placeOnCanvas() const override { return belowBand(244, 126); }
    void initialize() override {
        addBackground(textureBackground);
        if (offer->isTimed) {
            bar_ = view->add<RemainingTime>(textureAtlas);
            bar_->setPosition(18, 740);
            on(bar_->events(), EndOfRoundOffersViewEvent::TIMER_COMPLETE, &EndOfRoundOffersSkin::endSale);
        }
        addFrame("yellow_border_corner", "yellow_border");
        addCloseButton(EndOfRoundOffersViewEvent::CLOSE);

        const bool isForMoney = offer->currency == EndOfRoundOffersType::HARD_CURRENCY;
        buy_ = addButton({isForMoney ? "buy_btn" : "btn_Green", {616, 909, 608, 184}}, [this] {
            // The countdown stands still while the purchase is asked for, so the sale can't run
            // out in the middle of it.
            if (bar_) bar_->pause();
            view->dispatch(Event(EndOfRoundOffersViewEvent::BUY));
        });
        if (!isForMoney) addPrice();
    }
    void show() override {
        FramedPopup::show();
        if (bar_) bar_->play();
    }
    /// It goes at once.
    void hide() override { dispatchPopupHidden(); }

    // The bar has to be emptied too: an untimed offer doesn't set it, and show() and the buy
    // button go by whether it is there.
    void clear() {
        view->removeAll();
        bar_ = nullptr, buy_ = nullptr, offer = nullptr;
        textureAtlas = {}, textureBackground = {};
    }

private:
    void addPrice() {
        const auto price = buy_->add<Line>(platform::Point{304, 84}, 0.5, 520, 10);
        // Any currency other than "cash" gets the coin.
        price->add<platform::Image>(textureAtlas[offer->currency == "cash" ? "cash" : "coin"]);
        const auto amount = price->add<DigitsDisplay>(digits(textureAtlas, "nb_", "_Gold"), 4,
                                                      platform::HAlign::Left, offer->price);
        amount->setLetterSpacing(-14);
        price->arrange();
    }

    void endSale() {
        // Touch goes first, as the button can still be seen during its fade. The close two seconds
        // later takes the close button's way, so it is tracked as not clicked.
        buy_->setTouchable(false);
        tween(buy_.get(), 0.2, {.alpha = 0, .visible = false});
        bar_->after(2, [this] { view->dispatch(Event(EndOfRoundOffersViewEvent::CLOSE)); });
    }

    std::shared_ptr<RemainingTime> bar_;
    std::shared_ptr<platform::Button> buy_;
};

class EndOfRoundOffersMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        on(OfferStepEvent::SHOW, &EndOfRoundOffersMediator::onShowOffers);
        on(*skin, EndOfRoundOffersViewEvent::BUY,
           [this] { dispatch(EndOfRoundOffersBuyEvent::REQUEST_BUY, skin->offer); });
        on(*skin, EndOfRoundOffersViewEvent::CLOSE, [this] { trackAndClose(false); });
        on(EndOfRoundOffersBuyEvent::REQUEST_BUY_COMPLETE, [this] { trackAndClose(true); });
    }

private:
    static constexpr const char* PICTURES = "EndOfRoundOffersMediator";

    void onShowOffers(const DataEvent<OfferPtr>& request) {
        // From here on the offer's hash names both the picture's file and the texture made of it.
        const OfferPtr& offer = skin->offer = request.data;
        files->addMedium(offer->hash, offer->mediaURL, files->storeRelativePath);
        loadBundle(behindBusyIcon(flow(), *dispatcher), PICTURES,
                   {offer->hash, AssetEnum::END_OF_ROUND_SALES_ATLAS, AssetEnum::FONT_GOTHAM},
                   [this](bool isLoaded) { onAssetBundleLoaded(isLoaded); });
    }

    void onAssetBundleLoaded(bool isLoaded) {
        if (!skin->offer) return;
        // A failed load takes the same way out as a closed popup, so HIDDEN still comes and
        // whoever waits for it can go on.
        if (!isLoaded) return onClosed();
        skin->textureBackground = getTexture(skin->offer->hash);
        present(*skin, AssetEnum::END_OF_ROUND_SALES_ATLAS);
        queue();
    }

    void trackAndClose(bool userClicked) {
        // A completed purchase may be announced while no offer is shown here, and then there is
        // nothing to track or close.
        if (!skin->offer) return;
        dispatch(MixPanelEvent::TRACK_CUSTOM_ADS, Json::Object{{"location", "End Of Round"},
                                                               {"name", skin->offer->name},
                                                               {"userClicked", userClicked}});
        close();
    }

    void onClosed() override {
        // The hash must be read before clear() drops the offer. HIDDEN goes last, because a
        // listener may answer it with the next offer, which clear() would then wipe out.
        textureManager->disposeTexture(skin->offer->hash);
        textureManager->disposeTextureAtlas(AssetEnum::END_OF_ROUND_SALES_ATLAS);
        skin->clear();
        dispatch(OfferStepEvent::HIDDEN);
    }

    Inject<EndOfRoundOffersSkin> skin{this};
    Inject<FileInfoModel> files{this};
};

} // namespace

PanelBeans offerPopupBeans() { return {make<EndOfRoundOffersSkin>(), make<EndOfRoundOffersMediator>()}; }

} // namespace bingo
