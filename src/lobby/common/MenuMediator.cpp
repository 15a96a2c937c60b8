/*
 * Shows the lobby's menu strip and turns presses on it into requests to the rest of the
 * application. The skin lays out buttons and badges and dispatches an event of its own when a
 * button is pressed; the mediator answers it with a click and an application event. In the other
 * direction the mediator binds model values to the skin's setters, which decide what is visible.
 * The skin is built first, since the setters reach for parts and badges that initialize creates.
 */
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/lobby/bingoclub/FriendBarEvent.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/lobby/common/LobbyParts.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/lobby/mailbox/MailboxModel.h"
#include "src/shared/app/Extras.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

using platform::Touch;

struct MenuViewEvent {
    static constexpr EventType<Event> SHOW_MAILBOX{"SHOW_MAILBOX"}, SHOW_COLLECTIONS{"SHOW_COLLECTIONS"},
        SHOW_STORE{"SHOW_STORE"}, SHOW_FRIEND_BAR{"SHOW_FRIEND_BAR"}, SHOW_SESSION_M{"SHOW_SESSION_M"},
        SHOW_FAN_PAGE{"SHOW_FAN_PAGE"};
};

/// A count of two digits on a button's corner.
class Badge final : public platform::Container {
public:
    Badge(const platform::TextureAtlas& atlas, const char* name, platform::Point corner) {
        setName(name);
        setPosition(corner.x, corner.y);
        // The badge lies over its button's corner, so it must let touches through to the button.
        setTouchable(false);
        putMirrored(*this, atlas["notification_border"], {0, 0, 96, 96});
        digits_ = add<DigitsDisplay>(digits(atlas, "nbr_"), 2, platform::HAlign::Center);
        digits_->setFillDigits(true);
        digits_->setLetterSpacing(-4);
        digits_->place(48, 27, 40);
    }

    // Two digits are all there is room for, so 120 shows as 99. Visibility stays as it was until
    // allow is called, which is why the setters below call both, in this order.
    void setCount(int count) { digits_->setValue(std::min(count, 99)); }
    /// Without anything to count it never shows.
    void allow(bool isAllowed) { setVisible(isAllowed && digits_->value() > 0); }

private:
    std::shared_ptr<DigitsDisplay> digits_;
};

class MenuSkin final : public StripSkin {
public:
    void initialize() override {
        addGround(*view, "red_background", 0)->setTouchable(false);
        const auto mailbox = add({"mailboxBtnImg", {212, 186, 392, 212}, Pivot::CENTRE});
        // Written once here and played again at each press: 0.05 s down to nine tenths of the size
        // and 0.05 s back.
        press_.kill().to(mailbox, 0.05, {.scale = 0.9}).then().to(mailbox, 0.05, {.scale = 1});
        on(mailbox->events(), Touch::TYPE, [this](const Touch& touch) {
            if (touch.pressed()) press_.play();
        });
        tellPress(*mailbox, MenuViewEvent::SHOW_MAILBOX);
        for (const auto& [picture, x, event] : BUTTONS)
            tellPress(*add<platform::Button>({picture, {x, 80, 392, 212}}), event);

        // The gift box reaches over the friend bar button (x 1508 to 1636 against 1232 to 1624)
        // and the logo over the mailbox button, so neither may catch touches.
        add({"gift_box", {1572, 92, 128, 130}, Pivot::CENTRE})->setTouchable(false);
        add({"fb_logo", {328, 58, 80, 80}})->setTouchable(false);
        messages_ = view->add<Badge>(textureAtlas, "messages", platform::Point{320, 50});
        rewards_ = view->add<Badge>(textureAtlas, "rewards", platform::Point{1944, 50});
    }

    // The wiggle takes the delay as it stands at this call, so setMailBoxAccessible has to come
    // first to have a say in it.
    void show() override { wiggle(wiggle_, part("gift_box"), wiggleDelay_).play(); }
    void setAnimCoin(bool runs) { runs ? wiggle_.resume() : wiggle_.pause(); }

    void setNbMessages(int count) {
        part("fb_logo").setVisible(false);
        messages_->setCount(count);
        messages_->allow(true);
    }
    // The logo and the message badge share one corner of the mailbox button, so access swaps one
    // for the other. Even with access the badge stays hidden while its count is 0.
    void setMailBoxAccessible(bool isAccessible) {
        part("fb_logo").setVisible(!isAccessible);
        messages_->allow(isAccessible);
        wiggleDelay_ = isAccessible ? 3 : 1;
    }
    // Both buttons stand on the same spot, so exactly one of them may be visible. The rewards
    // badge belongs to the first and comes and goes with it.
    void setSessionMEnabled(bool isEnabled) {
        part("sessionMBtnImg").setVisible(isEnabled);
        part("fanPageBtnImg").setVisible(!isEnabled);
        rewards_->allow(isEnabled);
    }
    // The button's visibility tells whether the badge may show. A count of 5 that arrives while
    // the button is hidden is stored without showing, and appears when setSessionMEnabled(true)
    // calls allow.
    void setNbMRewards(int count) {
        rewards_->setCount(count);
        rewards_->allow(part("sessionMBtnImg").visible());
    }

private:
    /// The menu acts when the finger goes down.
    void tellPress(platform::DisplayObject& button, const EventType<Event>& event) {
        // The event is copied into the handler, which outlives this call and its reference
        // parameter.
        on(button.events(), Touch::TYPE, [this, event](const Touch& touch) {
            if (touch.pressed()) view->dispatch(Event(event));
        });
    }

    // The picture is also the name by which part() finds the button later, so renaming one here
    // means changing the setters too. The last two share x 1640 and take turns.
    static constexpr struct {
        std::string_view picture;
        double x;
        EventType<Event> event;
    } BUTTONS[] = {
        {"collectionBtnImg", 420, MenuViewEvent::SHOW_COLLECTIONS},
        {"storeBtnImg", 828, MenuViewEvent::SHOW_STORE},
        {"friendBarBtnImg", 1232, MenuViewEvent::SHOW_FRIEND_BAR},
        {"fanPageBtnImg", 1640, MenuViewEvent::SHOW_FAN_PAGE},
        {"sessionMBtnImg", 1640, MenuViewEvent::SHOW_SESSION_M},
    };

    std::shared_ptr<Badge> messages_, rewards_;
    double wiggleDelay_ = 3;
    platform::Timeline press_{this}, wiggle_{this};
};

class MenuMediator final : public LobbyMediator {
public:
    void postConstruct() override {
        build(*skin, AssetEnum::LOBBY_ATLAS, skin->strip());
        answer(MenuViewEvent::SHOW_MAILBOX, MailboxEvent::REQUEST_SHOW_MAILBOX);
        answer(MenuViewEvent::SHOW_COLLECTIONS, AppEvent::OPEN_COLLECTIONS, std::vector<std::string>());
        answer(MenuViewEvent::SHOW_STORE, AppEvent::OPEN_SOFT_CURRENCY_TICKETS);
        answer(MenuViewEvent::SHOW_SESSION_M, SessionMEvent::OPEN_SESSION_M);
        answer(MenuViewEvent::SHOW_FAN_PAGE, MobileUtilsEvent::OPEN_FB_FAN_PAGE);
        // Written out instead of using answer, because the target depends on the player: guests
        // get the Facebook reward, others the friend bar. The guest flag is read at each press, so
        // a login in between counts.
        on(*skin, MenuViewEvent::SHOW_FRIEND_BAR, [this] {
            click();
            dispatch(mainUser->userVO->isGuest ? AppEvent::OPEN_FACEBOOK_REWARD : FriendBarEvent::SHOW);
        });

        bind(mailbox->numMailboxItems, [this](int count) { skin->setNbMessages(count); });
        bind(mainUser->userVO->isGuest, [this](bool isGuest) { skin->setMailBoxAccessible(!isGuest); });
        bind(sessionM->isEnabled, [this](bool isEnabled) { skin->setSessionMEnabled(isEnabled); });
        bind(sessionM->unclaimedAchievementCount, [this](int count) { skin->setNbMRewards(count); });
        skin->show();

        restOnRoomChoice(*skin);
        // While the friend bar is open the whole strip ignores touches and the gift box stands
        // still; HIDE undoes both.
        on(FriendBarEvent::SHOW, [this] { setActive(false); });
        on(FriendBarEvent::HIDE, [this] { setActive(true); });
    }

private:
    // The request and its arguments are captured by value, so every press sends the same payload
    // long after this call has returned.
    template <class E, class... Args>
    void answer(const EventType<Event>& button, const EventType<E>& request, Args... args) {
        on(*skin, button, [=, this] {
            click();
            dispatch(request, args...);
        });
    }

    void setActive(bool isActive) {
        skin->view->setTouchable(isActive);
        skin->setAnimCoin(isActive);
    }

    Inject<MenuSkin> skin{this};
    Inject<MainUserModel> mainUser{this};
    Inject<MailboxModel> mailbox{this};
    Inject<SessionMModel> sessionM{this};
};

} // namespace

BeanList menuBeans(const platform::Beans& beans) { return beansOf<MenuSkin, MenuMediator>(beans); }

} // namespace bingo
