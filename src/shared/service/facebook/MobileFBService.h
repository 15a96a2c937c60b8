/*
 * Declares the network service that works through a device extension: requests become calls on
 * network_, and answers return through onNotice.
 */
#pragma once

#include "platform/device/Device.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/app/StartupModel.h"
#include "src/shared/service/facebook/FBService.h"

namespace bingo {

/// The social network as a device's own service brings it, with the session that the device keeps.
class MobileFBService final : public FBService {
public:
    static constexpr const char* EXTENSION = "facebook";

    void postConstruct() override;

protected:
    void init(const FBInitEvent& request) override;
    void logIn(const FBLoginEvent& request) override;
    void logOut() override { network_->call("close"); }
    void forgetPlayer() override;
    void rerequestPermission(const FBRerequestPermissionEvent& request) override;
    void invite(const FBFriendInviteEvent& request) override;
    void graph(const std::string& path, const Json& parameters, Replied replied) override;

private:
    void open();
    void onOpened(const Json& result);
    void onNotice(const platform::DeviceNotice& notice);

    Inject<platform::Device> device{this};
    Inject<NativeApplication> application{this};
    Inject<StartupModel> startup{this};

    std::shared_ptr<platform::DeviceService> network_;
    // The first stays set for good; the other two are set only while an answer is awaited.
    bool isInitialized_ = false, isOpening_ = false, isReauthorizing_ = false;
    // Keyed by the number sent along with the request; an entry goes on reply, on timeout or in
    // forgetPlayer.
    std::map<int, Replied> asked_;
    // Not reset by forgetPlayer, so a late reply can't match a newer request.
    int lastAsked_ = 0;
    // While this is empty, a closed dialog is ignored.
    std::optional<FBInviteVO> invitation_;
};

} // namespace bingo
