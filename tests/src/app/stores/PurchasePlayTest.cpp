#include "tests/src/app/Play.h"

namespace bingo {
namespace {

using Purchases = Play;

TEST_F(Purchases, RaiseTheHeaderAndOutliveTheProgram) {
    play({TO_LOBBY, "tap CashBar/slot_right", "until cash55", "wait 1", "tap cash55", "wait 0.5",
          "tap big_btn twice", "until store_buy", "tap store_buy twice", "until CashBar/57", "wait 1",
          // Only one sheet came. The next purchase is cancelled, and the last can't be validated.
          "tap big_btn", "until store_cancel", "tap store_cancel",
          "until TransactionEvent.TRANSACTION_CANCELED", "wait 1",
          R"(servers {"fault": {"route": "google_orders", "status": 503, "times": 3}})", "tap big_btn",
          "until alert/0 by store_buy", "until CashBar/57"});

    // The next start completes it, when the header is there already. The player after that has a balance and
    // a sale of her own.
    play({R"(servers {"fault": {"route": "google_orders", "status": 503, "delay": 9}})",
          "until CashBar/57",
          "until CashBar/112",
          "log Consumption success",
          "dismiss closeBtn",
          R"(servers {"closed_sales": []})",
          "person 900000000000001",
          "tap gear",
          "wait 1",
          "tap btn_fb",
          "until AppEvent.ACTIVE_LOBBY 60 by btn_connect alert/1 collect_btn",
          "dismiss closeBtn alert/0",
          R"(servers {"player": {"cash": 0}})",
          "tap CashBar/slot_right",
          "until cash55_weekend",
          "wait 1",
          "tap cash55_weekend",
          "wait 0.5",
          "tap big_btn",
          "until CashBar/55 by store_buy"});
    play({"quit"}, [](practice::BackEnds& servers) { EXPECT_EQ(servers.world.byId("100001")->cash, 112); });
}

} // namespace
} // namespace bingo
