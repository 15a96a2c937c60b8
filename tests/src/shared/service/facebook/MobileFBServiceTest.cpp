/*
 * Checks the login, dialogs and queries of the Facebook service against a pretended native
 * extension. Events go in through the dispatcher, the service calls functions of the extension,
 * and the answers come back as notifications that end in response events. A test sets opened, me
 * and isOpen to choose the answers, then compares the calls made and what was heard. Running the
 * loop forward brings out time limits and repeated tries.
 */
#include "src/shared/service/facebook/MobileFBService.h"
#include "platform/core/Beans.h"
#include "platform/display/Stage.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/fsm/States.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

/// A device whose own service of the social network answers as it is told.
struct Network : testing::Test {
    platform::Loop loop;
    platform::Observable<bool> active{true};
    std::shared_ptr<platform::Stage> stage = make<platform::Stage>(1280, 800);
    platform::Beans beans;
    std::shared_ptr<AppEventDispatcher> dispatcher = make<AppEventDispatcher>();
    std::shared_ptr<StartupModel> startup = make<StartupModel>();
    std::string calls, heard;
    // An empty opened leaves a login without an answer. An empty me leaves a gap after "reply", so
    // the notification is not valid JSON and counts as silence.
    std::string opened, me = R"({"id": "7", "accessToken": "T"})"; // its answers; none at first
    bool isOpen = false;

    Network() {
        const auto device = make<platform::Device>();
        // Answers are notified from inside the call itself, before it returns. The return value is
        // isOpen whatever the function.
        device->provide(MobileFBService::EXTENSION,
                        [this](auto& network, const auto& function, const Json::List& arguments) {
                            calls += function + " ";
                            if (function == "open" && !opened.empty()) network.notify("OPENED", opened);
                            // The first argument, the number of the request, is sent back so that
                            // the reply can be matched to its question.
                            if (function == "graph")
                                network.notify("GRAPH", R"({"request": )" + arguments[0].text()
                                                            + R"(, "reply": )" + me + "}");
                            if (function == "dialog")
                                network.notify("DIALOG_CLOSED", R"({"params": "request=5"})");
                            return Json(isOpen);
                        });
        beans.addAll({{dispatcher},
                      {device},
                      {startup},
                      {make<NativeApplication>(*stage, active)},
                      {make<MobileFBService>()}});
        // The dispatcher refuses events until it runs, so this has to come before a test sends
        // one.
        dispatcher->run(appStates);
        using Error = FBLoginErrorResponseEvent;
        for (const auto& type : {Error::OPERATION_CANCELED, Error::ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF,
                                 Error::ERROR_UNKNOWN})
            dispatcher->on(beans.events(), type, [this](const Error& error) {
                // Type and reason are joined by a blank, so an error without a reason ends in one.
                heard.append(error.type()).append(" ").append(error.reason);
            });
        dispatcher->on(
            beans.events(), FBLoginResponseEvent::TYPE,
            [this](const FBLoginResponseEvent& answer) { heard += answer->id + answer->accessToken; });
    }
    // Settling the loop delivers what is already due; longer waits need loop.run.
    std::string after(const Event& event) {
        heard.clear(), calls.clear();
        dispatcher->dispatchEvent(event);
        loop.settle();
        return heard;
    }
};

TEST_F(Network, SaysWhyThePlayerIsNotLetIn) {
    const struct {
        const char *opened, *heard;
    } rows[] = {
        {R"({"success": true})", "7T"},
        {R"({"error": "APPLICATION_TURNED_OFF"})", "ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF "},
        {R"({"error": "com.facebook.FacebookOperationCanceledException: no"})",
         "OPERATION_CANCELED com.facebook.FacebookOperationCanceledException: no"},
        {R"({"userCancelled": true})", "OPERATION_CANCELED "},
        {R"({"error": "?"})", "ERROR_UNKNOWN "},
    };
    for (const auto& row : rows) {
        opened = row.opened;
        EXPECT_EQ(after(FBLoginEvent()), row.heard);
    }
    // The session opens, but asking who the player is fails. That is reported like a service
    // switched off on the device, the second row.
    me = R"({"error": {"message": "no"}})";
    opened = rows[0].opened;
    EXPECT_EQ(after(FBLoginEvent()), rows[1].heard);
    // Silence at the same point gives nothing at first and an unknown error within 31 seconds.
    me = "";
    EXPECT_EQ(after(FBLoginEvent()), "");
    loop.run(31);
    EXPECT_EQ(heard, "ERROR_UNKNOWN ") << "silence says nothing about the settings";
}

TEST_F(Network, ComingBackWithoutAnAnswerIsGivingUp) {
    after(FBLoginEvent());
    // Going inactive and active again stands for a player who returns from the login window. The
    // open login then counts as cancelled and the session is closed; a second return finds nothing
    // left to cancel.
    active = false;
    active = true;
    EXPECT_EQ(heard, "OPERATION_CANCELED ");
    active = false;
    active = true;
    EXPECT_EQ(heard, "OPERATION_CANCELED ") << "once";
    EXPECT_EQ(calls, "open close ");
}

TEST_F(Network, ForgetsItsSessionWhenThePlayerWantsAllForgotten) {
    // An open session is closed first, and the new one is opened only after a pause, which has
    // passed by 1.1 seconds.
    isOpen = startup->clearDatas = true;
    after(FBLoginEvent());
    EXPECT_EQ(calls, "isOpen close ");
    loop.run(1.1);
    EXPECT_EQ(calls, "isOpen close open ");
}

TEST_F(Network, ShowsItsWindowAndTellsWhatItWasFor) {
    std::string sent;
    dispatcher->on(
        beans.events(), FBFriendInviteResponseEvent::TYPE,
        [&](const FBFriendInviteResponseEvent& answer) { sent = answer->sent.to + answer->result.print(); });
    after(FBInitEvent("1"));
    EXPECT_EQ(calls, "init activate ");
    // Initialising a second time reaches the extension with no call at all.
    after(FBInitEvent("1"));
    EXPECT_EQ(calls, "");
    after(FBFriendInviteEvent("Title", "Message", "7", "tag"));
    EXPECT_EQ(sent, R"(7{"params":"request=5"})");
}

TEST_F(Network, AnswersNobodyWhoHasLoggedOut) {
    me = R"({"data": []})";
    const auto note = [this] { heard += "answer "; };
    dispatcher->on(beans.events(), FBUserPermissionsResponseEvent::TYPE, note);
    dispatcher->on(beans.events(), FBFriendInviteResponseEvent::TYPE, note);
    const auto ask = [this] {
        dispatcher->dispatchEvent(FBUserPermissionsEvent());
        dispatcher->dispatchEvent(FBFriendInviteEvent("Title", "Message", "7", "tag"));
    };
    // The questions are asked without settling the loop, so the logout overtakes their answers.
    // Questions asked after it are answered as usual.
    ask();
    EXPECT_EQ(after(Event(AppEvent::LOG_IN_OUT)), "");
    ask();
    loop.settle();
    EXPECT_EQ(heard, "answer answer ");
}

TEST_F(Network, IsAskedAgainUntilItTellsOrThePlayerHasGone) {
    dispatcher->on(beans.events(), FBUserPermissionsResponseEvent::TYPE, [this] { heard += "answer "; });
    // Returns the calls made within a minute of the event, so each "graph" is one try.
    const auto ask = [this](const Event& event) {
        after(event);
        loop.run(60);
        return calls;
    };
    me = R"({"error": {"message": "busy"}})";
    EXPECT_EQ(ask(FBUserInfoEvent("7")), "graph ") << "a stranger stays one";
    // The waits are 5, 10 and 20 seconds. The try after those falls into the next minute, where
    // the good reply ends the series with a single answer.
    EXPECT_EQ(ask(FBUserPermissionsEvent()), "graph graph graph graph ") << "after 5, 15 and 35 seconds";
    me = R"({"data": []})";
    loop.run(60);
    EXPECT_EQ(heard, "answer ");
    // Fewer tries fit into the minute, as a silent one has to be waited out before the next.
    me = "";
    EXPECT_EQ(ask(FBUserPermissionsEvent()), "graph graph ") << "nor does silence end it";
    // Logging out also drops the try that was still waiting for its turn.
    EXPECT_EQ(ask(Event(AppEvent::LOG_IN_OUT)), "");
}

} // namespace
