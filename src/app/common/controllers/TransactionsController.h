#pragma once

#include "platform/device/Device.h"
#include "src/net/API.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Sales.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/util/Patience.h"

namespace bingo {

struct Alert;

/// The game's side of the store library. It starts the library for each player who logs in, and again until
/// it works, runs the screens' purchases behind the busy icon, one at a time, and makes alerts, new balances
/// and one answer of each result.
class MobileTransactionsController final : public BaseController {
public:
    void postConstruct() override;

private:
    using Answer = EventType<platform::DataEvent<SaleItemPtr>>;

    void initialize();
    void startStore();
    void forgetFailure();
    void onInitComplete(const platform::DataEvent<SaleListPtr>& priced);
    void onInitFail(const platform::DataEvent<SaleListPtr>& loaded);

    void onRequestTransaction(const platform::DataEvent<SaleItemPtr>& request);
    void refuse(const SaleItemPtr& item, const std::string& message);
    void keepBusy();
    void onBuyComplete();
    void onActive(bool isActive);
    void fail(std::string_view line, const Alert& alert);
    void onBuyCancel();
    /// Closes the busy icon, does what is given, and answers.
    void finish(const Answer& answer, const std::function<void()>& first = {});
    void succeed();
    void askForBalances();

    Inject<MobileAppConfigModel> appConfigModel{this};
    Inject<MainUserModel> mainUserModel{this};
    Inject<SaleModel> saleModel{this};
    Inject<SettingsModel> settingsModel{this};
    Inject<API> bingoApi{this, "bingoApi"}, qentApi{this, "qentApi"};
    Inject<NativeApplication> application{this};
    Inject<platform::Device> device{this};

    /// Missing until the first start for a player has failed.
    std::shared_ptr<platform::Timer> nextStart_;
    GrowingPause pause_;
    /// What is being bought, if anything.
    SaleItemPtr currentSaleItem_;
    /// Apple's dialogs take the focus, and may still be up when the purchase is through.
    bool appWaitForFocus_ = false, appHasFocusBack_ = false;
};

} // namespace bingo
