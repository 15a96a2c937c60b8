#pragma once

#include "platform/core/Log.h"
#include "platform/device/Device.h"

namespace bingo::tolvane_internal {

using platform::Json;

/// What a store tells, already read.
using StoreNotice = platform::DataEvent<Json>;
using StoreNoticeType = platform::EventType<StoreNotice>;

/// A store's answers name no request, so whoever asks listens for the next one only.
struct EventHandler {
    /// For what a store answers by itself; a player may take any time.
    static constexpr double STORE_LIMIT = 20, NO_LIMIT = 0;

    /// Hears the first of some notices. The last one named is the failure, which also stands for an answer
    /// that hasn't come in time.
    static void once(platform::Owner& owner, platform::Dispatcher& from, std::vector<StoreNoticeType> types,
                     double limit, std::function<void(const StoreNotice&)> handler);
};

/// The way to a store's side of the device. Its notices have their type as their code, and JSON as their
/// text.
class StoreExtension : public platform::Bean {
public:
    platform::Dispatcher notices;

protected:
    /// Without a service, every request fails.
    StoreExtension(std::shared_ptr<platform::DeviceService> service, std::string logCategory,
                   std::vector<StoreNoticeType> types = {});

    /// What the function gives; nothing if it can't be called.
    std::optional<Json> call(const std::string& function, const Json::List& arguments = {});
    /// A function that is answered later. If it can't be called, the failure is told at once.
    void request(const std::string& function, const Json::List& arguments, const StoreNoticeType& failure);
    virtual void onNotice(const platform::DeviceNotice& notice);
    void tell(const StoreNoticeType& type, Json data = {}) {
        notices.dispatch(StoreNotice(type, std::move(data)));
    }

    const platform::Logger logger;
    std::shared_ptr<platform::DeviceService> context;

private:
    const std::vector<StoreNoticeType> types_;
};

inline Json::List listOf(const std::vector<std::string>& texts) { return {texts.begin(), texts.end()}; }

} // namespace bingo::tolvane_internal
