#pragma once

#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/service/rest/Routes.h"

#include <list>

namespace bingo {

/// Takes every request event that passes the gate to its server, by the table of routes. Each is answered by
/// one event of its route, which passes the gate too, or by an error event. What was asked for a player who
/// has logged out is given up, so that the next one gets none of it. An answer about the player
/// also answers the same question asked earlier, whose late answer would be out of date.
class RestService final : public BaseController {
public:
    void postConstruct() override;
    void sendEvent(const OutputRestEvent& request);

    /// Asked before each sale is sent. Who holds it back sends it later, or tells that it has failed.
    std::function<bool(const OutputRestEvent& sale)> holdsBack;

private:
    struct Asked {
        const Route& route;
        OutputRestEvent request;
        std::shared_ptr<Call> call;
        std::shared_ptr<bool> isGivenUp;
    };

    void dropOvertaken(const Route& route, const OutputRestEvent& request, const Call* answered);
    void forgetPlayer();
    void onRefused(const InvalidStateErrorEvent& error);
    void fail(const Route& route, const OutputRestEvent& request, const std::string& url,
              const HttpAnswer& fault);

    Inject<API> servers[3] = {Inject<API>(this, "bingoApi"), Inject<API>(this, "qentApi"),
                              Inject<API>(this, "multiPlayerApi")};
    std::list<Asked> askedForPlayer_;
};

} // namespace bingo
