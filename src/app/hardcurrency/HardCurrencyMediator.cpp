/*
 * Runs the store: it turns the current sale into rows for the skin, loads the sale's picture, and
 * answers the tabs and buttons. Log-in resets the skin and the catalogue; the sales and the
 * picture may arrive afterwards in their own time. An opening request first passes the maintenance
 * check, then fills in whatever is still lacking, picks the tab and opens the popup. Two flags
 * record what an opening has to make good: whether rows were built, and whether a picture is
 * awaited.
 */
#include "src/app/hardcurrency/HardCurrencyMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/sales/SalePicture.h"
#include "src/app/hardcurrency/HardCurrencySkin.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

// Pairs a button's event with the request it leads to. The handlers keep references to these
// entries, so the table has to outlive them.
constexpr struct {
    EventType<Event> pressed, request;
} FREE_OFFERS[] = {
    {HardCurrencyViewEvent::FREE_CASH_OFFER_CLICKED, TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS},
    {HardCurrencyViewEvent::FREE_COINS_OFFER_CLICKED, TapJoyBingoEvent::SHOW_TAPJOY_COINS_OFFERS},
    {HardCurrencyViewEvent::FREE_CASH_EARN_CLICKED, AdColonyBingoEvent::SHOW_AD_COLONY_CASH_OFFERS},
    {HardCurrencyViewEvent::FREE_COINS_EARN_CLICKED, AdColonyBingoEvent::SHOW_AD_COLONY_COINS_OFFERS},
};

/// A discounted item's label is that of the regular one, an underscore, and more.
HardCurrencySaleItemVO rowOf(const SaleItemPtr& item, const Sale& regular) {
    HardCurrencySaleItemVO row{.saleItem = item, .formattedPrice = item->getFormattedPrice()};
    // "pack5_sale" is looked up as "pack5". A label with no underscore is used whole, because
    // substr() then takes everything; a regular item so finds itself, and gets no previous price.
    const auto before = regular.getItemByLabel(item->label.substr(0, item->label.find('_')));
    if (before && before != item) row.previousFormattedPrice = before->getFormattedPrice();

    const Json payload = item->jsonPayload();
    // The first currency that the payload holds wins, so a pack with both would be a cash row.
    for (const char* currency : {"cash", "coins"}) {
        const Json& given = payload[currency];
        if (!given.flag()) continue;
        row.currency = currency;
        row.amount = given["amount"].integer();
        // Without a positive bonus the row keeps the default of its type.
        if (given["extra"].number() > 0) row.extra = given["extra"].number();
        break;
    }
    return row;
}

class HardCurrencyMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        using Self = HardCurrencyMediator;
        on(HardCurrencyPluginEvent::HARD_CURRENCY_INITIALIZED, &Self::onLogIn, Hears::EARLY);
        on(TransactionEvent::INITIALIZATION_COMPLETE, &Self::onSales);
        on(FileBundleToLoadEvent::COMPLETE, &Self::onLoaded);
        addTab(AppEvent::OPEN_HARD_CURRENCY_CASH, HardCurrencyViewEvent::CASH_TAB_CLICKED,
               HardCurrencySkin::STATE_CASH);
        addTab(AppEvent::OPEN_HARD_CURRENCY_COINS, HardCurrencyViewEvent::COINS_TAB_CLICKED,
               HardCurrencySkin::STATE_COINS);
        for (const auto& offer : FREE_OFFERS)
            on(*skin, offer.pressed, [this, &offer] { dispatch(offer.request); });
        on(*skin, HardCurrencyViewEvent::ITEM_SELECTED, &Self::click);
        on(*skin, HardCurrencyViewEvent::BUY_BUTTON_CLICKED, &Self::buy);
        on(*skin, HardCurrencyViewEvent::CLOSE_BTN_CLICKED, &Self::clickAndClose);
    }

private:
    static constexpr std::string_view PICTURE_BUNDLE = "HardCurrencyMediator";

    void onLogIn() {
        // The skin's tabs must exist before the next two calls, which use their parts without a
        // check.
        present(*skin, AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS);
        skin->setFreeOffers(settings->tapjoyEnabled(), settings->adColonyEnabled());
        // Emptying the list also drops the selection, so the next list starts with its top row
        // selected.
        skin->setSaleItems({}, {}); // each log-in brings a catalogue of its own
        saleItemsSet_ = false;
        loadPicture();
    }
    /// The sales may come late, when the store is open already.
    void onSales() {
        buildRows();
        loadPicture();
    }
    /// The store opens without the sale's picture if need be, and asks for it again at each opening.
    void loadPicture() {
        const SalePtr sale = chosenSale();
        if (!sale) return;
        const auto picture = registerSalePicture(beans(), sale, SaleMediumBaseFileNames::STORE);
        // Stays true until the picture has arrived, so an opening in the meantime asks again. If
        // the sale has no picture to load, openings don't retry.
        isPictureDue_ = picture.has_value();
        if (picture)
            dispatch(FileBundleToLoadEvent::LOAD, std::string(PICTURE_BUNDLE), std::vector{*picture});
        else
            logger().error("Medium for sale with label {0} could not be found.", sale->label);
    }
    void onLoaded(const FileBundleToLoadEvent& bundle) {
        // The event reports bundles of other askers too; the id picks out this one.
        if (bundle.id != PICTURE_BUNDLE) return;
        isPictureDue_ = false;
        // One picture was asked for, so the first id is the one.
        skin->setBg(getTexture(bundle.fileIdList.front()));
    }
    SalePtr chosenSale() const {
        // A store discount takes precedence over the regular sale.
        const SalePtr discount = sales->getSaleByScope(SaleScope::STORE_DISCOUNT);
        return discount ? discount : sales->getSaleByScope(SaleScope::STORE);
    }

    void addTab(const EventType<Event>& request, const EventType<Event>& pressed,
                HardCurrencySkin::State state) {
        // The work waits in a callback, so the store opens only if the maintenance check calls it.
        on(request, [=, this] {
            dispatch(CheckMaintenanceEvent(this, [=, this] {
                // Covers sales that were there before this mediator heard of them. After a failed
                // attempt the flag is still false, and the next opening tries again.
                if (!saleItemsSet_) buildRows();
                if (isPictureDue_) loadPicture();
                skin->setCurrentState(state);
                open();
            }));
        });
        // Within the open store a tab just switches the page; rows and picture are left alone.
        on(*skin, pressed, [=, this] {
            click();
            skin->setCurrentState(state);
        });
    }
    void buildRows() {
        // The regular sale is needed even during a discount, for the prices before it. Once it is
        // known to be there, chosenSale() can't be null, as it falls back on the same scope.
        const SalePtr regular = sales->getSaleByScope(SaleScope::STORE), sale = chosenSale();
        if (!regular) {
            skin->setSaleItems({}, {});
            return logger().error("No sale with scope STORE could be found.");
        }
        std::vector<HardCurrencySaleItemVO> rows;
        for (const auto& item : sale->items) rows.push_back(rowOf(item, *regular));
        // Largest amount first; equal amounts keep the sale's order. Cash and coins are sorted
        // together, and the skin parts them by currency without changing the order.
        std::ranges::stable_sort(rows, std::greater(), &HardCurrencySaleItemVO::amount);
        skin->setSaleItems(sale == regular ? HardCurrencyType::EXTRA : HardCurrencyType::DISCOUNT, rows);
        saleItemsSet_ = true;
    }

    // The chosen item is null if the tab had nothing to sell; it is handed on to purchase() as it
    // is.
    void buy(const DataEvent<SaleItemPtr>& chosen) {
        click();
        purchase(chosen.data);
    }

    Inject<HardCurrencySkin> skin{this};
    Inject<SaleModel> sales{this};
    Inject<SettingsModel> settings{this};

    bool saleItemsSet_ = false, isPictureDue_ = false;
};

} // namespace

const Plugin hardCurrencyPlugin = {
    .init = HardCurrencyPluginEvent::INIT_HARD_CURRENCY,
    .ready = HardCurrencyPluginEvent::HARD_CURRENCY_INITIALIZED,
    .clear = HardCurrencyPluginEvent::CLEAR_HARD_CURRENCY,
    .cleared = HardCurrencyPluginEvent::HARD_CURRENCY_CLEARED,
    .assets = {AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS, AssetEnum::FONT_GOTHAM},
    .beans = beansOf<HardCurrencySkin, HardCurrencyMediator>};

} // namespace bingo
