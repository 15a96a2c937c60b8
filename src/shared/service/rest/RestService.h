#pragma once

#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/service/rest/Routes.h"

namespace bingo {

/// Takes every request event that passes the gate to its server, by the table of routes. Each is answered by
/// one event of its route, which passes the gate too, or by an error event.
class RestService final : public BaseController {
public:
    void postConstruct() override;
    void sendEvent(const OutputRestEvent& request);

private:
    void onRefused(const InvalidStateErrorEvent& error);
    void fail(const Route& route, const OutputRestEvent& request, const std::string& url,
              const HttpAnswer& fault);

    Inject<API> servers_[3] = {Inject<API>(this, "bingoApi"), Inject<API>(this, "qentApi"),
                               Inject<API>(this, "multiPlayerApi")};
};
using IRestService = RestService;
using MobileRestService = RestService;

} // namespace bingo
