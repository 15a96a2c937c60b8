/*
 * Shows a pack of goods with its price and sells it. On OPEN the mediator takes the first sale
 * item of the starter pack scope, keeps it, hands its formatted price to the skin and queues the
 * popup. The skin knows only that price text; its buy event carries no item, and the mediator buys
 * the one it has kept. The goods and the discount on display are fixed in the skin, not read from
 * the sale.
 */
#include "src/lobby/starterpack/StarterPackMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/lobby/starterpack/StarterPackEvents.h"
#include "src/shared/app/Sales.h"
#include "src/shared/event/app/NavigationEvents.h"

namespace bingo {

namespace {

using namespace platform;

struct StarterPackViewEvent {
    static constexpr EventType<Event> BUY_VIRTUAL_GOOD{"StarterPackViewEvent.BUY_VIRTUAL_GOOD"},
        CLOSE{"StarterPackViewEvent.CLOSE"};
};

/// Shows what the pack holds, and its price.
class StarterPackSkin final : public FramedPopup {
public:
    // Has to be set before initialize() runs, which writes it into the price field.
    std::string salePrice;

    Rect placeOnCanvas() const override { return belowBand(254); }
    void initialize() override {
        addBackground(textureAtlas["pop_up_background_Blue"]);
        addFrame("yellow_border_corner", "yellow_border");
        add(HEADING);
        // Each box uses the current x and moves it on by 344, so the five stand at 70, 414, 758,
        // 1102 and 1446. A box is 324 wide, which leaves gaps of 20.
        for (double x = 70; const auto& [icon, amount] : CONTENTS)
            addBox(std::exchange(x, x + 344), icon, amount);

        // The parts of the tag share a container so that they turn together by one rotation.
        const auto tag = view->add<Container>();
        add(*tag, TAG);
        tag->setPosition(84, 880);
        tag->setRotation(-10);

        write({470, 748, 900, 66}, 55, "FOR ONLY")->setOutline(5, SHADE);
        // The amount comes from the sale and its length varies, so the text is kept to one line
        // and may shrink to fit the field.
        const auto price = view->add<TextField>(900, 163, salePrice,
                                                TextStyle{.font = AssetEnum::FONT_GOTHAM,
                                                          .size = 130,
                                                          .color = 0xFFE14A,
                                                          .wrap = false,
                                                          .shrink = true});
        price->setPosition(470, 786);
        price->setOutline(8, SHADE);

        const auto buy = addGreenButton({616, 942, 608, 184});
        buy->setName("buy");
        add(*buy, {"save_now", {304, 84, 460, 96}, Pivot::CENTRE});
        on(buy->events(), Button::TRIGGERED,
           [this] { view->dispatch(Event(StarterPackViewEvent::BUY_VIRTUAL_GOOD)); });
        addCloseButton(StarterPackViewEvent::CLOSE);
    }

private:
    static constexpr std::uint32_t SHADE = 0x0B2260;
    // These amounts are only what is shown. If the goods in the pack change, this table has to be
    // changed with them.
    static constexpr std::pair<std::string_view, int> CONTENTS[] = {
        {"ticket", 50}, {"cash", 50}, {"coins", 12500}, {"key", 25}, {"powerup", 25}};
    static constexpr Part HEADING[] = {{"titre", {320, 44, 1200, 180}},
                                       {"exclu_offer", {470, 218, 900, 116}}};
    // A negative width mirrors a picture, so one edge serves both sides: the right "box_A" starts
    // at 324 and reaches back to 276, where "box_B" ends (48 + 228). The band does the same from
    // 330 to 290, and stands out 6 beyond the box on either side.
    static constexpr Part BOX[] = {{"box_B", {48, 0, 228, 390}},      {"box_A", {0, 0, 48, 390}},
                                   {"box_A", {324, 0, -48, 390}},     {"bandeau_B", {34, 264, 256, 104}},
                                   {"bandeau_A", {-6, 264, 40, 104}}, {"bandeau_A", {330, 264, -40, 104}}};
    // The three label pieces join without a gap at 110 and 360. The figure on them is made of
    // fixed pictures, "free_8" and "free_0", and isn't worked out from the item's price.
    static constexpr Part TAG[] = {{"etiquette_A", {0, 0, 110, 220}},  {"etiquette_B", {110, 0, 250, 220}},
                                   {"etiquette_C", {360, 0, 40, 220}}, {"free_8", {104, 18, 90, 120}},
                                   {"free_0", {182, 18, 90, 120}},     {"free_pourcent", {266, 26, 110, 104}},
                                   {"off", {150, 132, 180, 68}}};

    void addBox(double x, std::string_view icon, int amount) {
        const auto box = view->add<Container>();
        box->setPosition(x, 348);
        add(*box, BOX);
        add(*box, {icon, {162, 142, 260, 260}, Pivot::CENTRE});
        const auto number =
            box->add<DigitsDisplay>(digits(textureAtlas, "nb_yellow_"), 5, HAlign::Center, amount);
        number->setLetterSpacing(-12);
        // 162 is the middle of the 324 wide box, the same x on which the icon is centred; from
        // there the number is shifted by half of its gaps.
        number->place(162 - number->gaps() / 2, 272, 88);
    }
};

class StarterPackMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        on(StarterPackEvent::OPEN, &StarterPackMediator::show);
        on(*skin, StarterPackViewEvent::BUY_VIRTUAL_GOOD, &StarterPackMediator::buy);
        on(*skin, StarterPackViewEvent::CLOSE, &StarterPackMediator::clickAndClose);
    }

private:
    void show() {
        const auto* items = sales->getSaleItemsByScope(SaleScope::STARTER_PACK);
        // A missing list and an empty one are treated alike, and the test must come before
        // front(), which needs at least one item.
        if (!items || items->empty()) {
            logger().error("There's no sale with scope {0}", SaleScope::STARTER_PACK);
            dispatch(InitFailedEvent(LobbyNavigationEvent::SHOW_STARTER_PACK));
            // No popup was queued, so the closing step is run directly, and STARTER_PACK_HIDDEN
            // follows the failure event.
            return onClosed();
        }
        // Only the first item is sold; others in the scope are ignored. It is kept so that buy()
        // charges for the very item whose price is on show, even if the sales change meanwhile.
        item_ = items->front();
        skin->salePrice = item_->getFormattedPrice();
        present(*skin, AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS);
        dispatch(CheckMaintenanceEvent());
        queue();
    }
    void buy() {
        click();
        // The click alone doesn't close the popup; that is left to the callback given to
        // purchase().
        purchase(item_, [this] { close(); });
    }
    void onClosed() override { dispatch(LobbyNavigationEvent::STARTER_PACK_HIDDEN); }

    Inject<StarterPackSkin> skin{this};
    Inject<SaleModel> sales{this};
    SaleItemPtr item_;
};

} // namespace

const Plugin starterPackPlugin = {
    .init = StarterPackPluginEvent::INIT_STARTER_PACK,
    .ready = StarterPackPluginEvent::STARTER_PACK_INITIALIZED,
    .clear = StarterPackPluginEvent::CLEAR_STARTER_PACK,
    .cleared = StarterPackPluginEvent::STARTER_PACK_CLEARED,
    .assets = {AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS, AssetEnum::FONT_GOTHAM},
    .beans = beansOf<StarterPackSkin, StarterPackMediator>};

} // namespace bingo
