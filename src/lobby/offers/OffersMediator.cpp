/*
 * Shows the lobby offer's sale as a popup and passes the chosen item on to be bought. On OPEN the
 * mediator looks up the sale and its picture, fills the skin's fields and only then presents and
 * queues it. A button press travels back as a view event that carries the item. The Plugin entry
 * at the end names the assets, and offerPicture() adds the picture that depends on the current
 * sale.
 */
#include "src/lobby/offers/OffersMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/sales/SalePicture.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/lobby/offers/OffersEvents.h"
#include "src/shared/event/app/NavigationEvents.h"

namespace bingo {

namespace {

using platform::Rect;

struct OffersViewEvent {
    static constexpr DataType<SaleItemPtr> BUY_BUTTON_CLICKED{"OffersViewEvent.BUTTON_CLICKED"};
    static constexpr EventType<Event> CLOSE_VIEW{"OffersViewEvent.CLOSE_VIEW"};
};

/// Where the buttons of no, one, two and three items stand.
const std::vector<Rect> SLOTS[] = {
    {},
    {{616, 902, 608, 184}},
    {{246, 902, 608, 184}, {986, 902, 608, 184}},
    {{72, 910, 556, 168}, {638, 910, 556, 168}, {1204, 910, 556, 168}},
};

/// The sale's picture with a button for each item, three at most.
class OffersSkin final : public FramedPopup {
public:
    // Both fields must be filled before initialize() runs, as it draws the picture and lays out
    // the buttons from them.
    platform::Texture textureBackground;
    std::vector<SaleItemPtr> items;

    Rect placeOnCanvas() const override { return belowBand(244); }
    void initialize() override {
        addBackground(textureBackground);
        addFrame("yellow_border_corner", "yellow_border");
        addCloseButton(OffersViewEvent::CLOSE_VIEW);
        // The index stops at 3, the last row of SLOTS: two items take the row with two places,
        // while five take the row with three, and the last two items get no button.
        const auto& slots = SLOTS[std::min(items.size(), std::size(SLOTS) - 1)];
        // The loop counts places, not items; as a row never has more places than there are items,
        // items[i] stays in range.
        for (std::size_t i = 0; i < slots.size(); ++i) {
            const auto button = addGreenButton(slots[i], "SAVE NOW!");
            button->setName(items[i]->label);
            // The item is copied into the handler, so the button keeps selling what it was made
            // for even if the items field is filled anew.
            on(button->events(), platform::Button::TRIGGERED, [this, item = items[i]] {
                view->dispatch(DataEvent(OffersViewEvent::BUY_BUTTON_CLICKED, item));
            });
        }
    }
};

class OffersMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        on(OffersEvent::OPEN, &OffersMediator::show);
        on(*skin, OffersViewEvent::CLOSE_VIEW, &OffersMediator::clickAndClose);
        on(*skin, OffersViewEvent::BUY_BUTTON_CLICKED, [this](const DataEvent<SaleItemPtr>& chosen) {
            click();
            purchase(chosen.data);
        });
    }

private:
    void show() {
        const SalePtr sale = sales->getSaleByScope(SaleScope::LOBBY_OFFER);
        if (const auto picture = salePicture(*sales, sale)) {
            skin->textureBackground = getTexture(*picture);
            skin->items = sale->items;
            present(*skin, AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS);
            // The return ends the successful path here; everything below deals with a missing sale
            // or picture.
            return queue();
        }
        // Two different faults end up here, and the log tells them apart: a sale without a usable
        // picture, or no sale at all.
        if (sale)
            logger().error(
                "Medium for sale with label {0} could not be found.Check in the cms for a media with "
                "one of these following names: {1},  gplay-{1},  amazon-{1},  ios-{1}, ",
                sale->label, SaleMediumBaseFileNames::LOBBY_OFFERS);
        else
            logger().error("There's no sale with scope {0}", SaleScope::LOBBY_OFFER);
        // Nothing was queued, so onClosed() is called by hand after the failure is announced;
        // whoever waits for OFFERS_HIDDEN still gets it.
        dispatch(InitFailedEvent(LobbyNavigationEvent::SHOW_OFFERS_POPUP));
        onClosed();
    }
    void onClosed() override {
        // Lets go of the skin's hold on the picture; show() sets it again before each
        // presentation.
        skin->textureBackground = {};
        dispatch(LobbyNavigationEvent::OFFERS_HIDDEN);
    }

    Inject<OffersSkin> skin{this};
    Inject<SaleModel> sales{this};
};

// The picture's name is known only once there is a sale, so it can't stand in the fixed list of
// assets. Without a sale or a picture the list is empty.
std::vector<std::string> offerPicture(const platform::Beans& beans) {
    if (const SalePtr sale = beans.find<SaleModel>()->getSaleByScope(SaleScope::LOBBY_OFFER))
        if (const auto picture = registerSalePicture(beans, sale, SaleMediumBaseFileNames::LOBBY_OFFERS))
            return {*picture};
    return {};
}

} // namespace

const Plugin offersPlugin = {
    .init = OffersPluginEvent::INIT_OFFERS,
    .ready = OffersPluginEvent::OFFERS_INITIALIZED,
    .clear = OffersPluginEvent::CLEAR_OFFERS,
    .cleared = OffersPluginEvent::OFFERS_CLEARED,
    .assets = {AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS, AssetEnum::FONT_GOTHAM},
    .moreAssets = offerPicture,
    .beans = beansOf<OffersSkin, OffersMediator>};

} // namespace bingo
