#pragma once

#include "platform/device/Device.h"
#include "platform/net/Http.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/service/facebook/FBService.h"

namespace bingo {

/// The social network where the device knows nothing of it. The player logs in there with the system's
/// browser, which then comes back to the game.
class SimulatorFBService final : public FBService {
public:
    void postConstruct() override;

protected:
    void init(const FBInitEvent& request) override { appId_ = request.data; }
    void logIn(const FBLoginEvent& request) override;
    void logOut() override;
    void forgetPlayer() override { asked_->endTies(); }
    void rerequestPermission(const FBRerequestPermissionEvent& request) override;
    void invite(const FBFriendInviteEvent& request) override;
    void graph(const std::string& path, const Json& parameters, Replied replied) override;

private:
    /// A log-in under way.
    struct Visit;
    std::string address(const std::string& path) const;
    void openBrowser();
    std::string onReturned(const platform::HttpFields& query);
    void enter(const std::string& token, const FBLoginErrorResponseEvent::Type& refusal);
    void fail(const FBLoginErrorResponseEvent::Type& why);

    Inject<platform::Http> http{this};
    Inject<platform::Device> device{this};
    Inject<MobileAppConfigModel> config{this};

    std::string appId_, token_;
    std::shared_ptr<Visit> visit_;
    const std::shared_ptr<Owner> asked_ = make<Owner>();
};

} // namespace bingo
