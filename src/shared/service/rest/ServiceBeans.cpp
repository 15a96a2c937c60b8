#include "src/shared/service/rest/ServiceBeans.h"

#include "src/shared/service/rest/RestService.h"

namespace bingo {

std::vector<platform::BeanEntry> serviceBeans() {
    const auto bingo = make<API>(), qent = make<API>();
    const auto resource = [](const std::shared_ptr<API>& api, const char* name, const char* path,
                             ResourceAuthMode mode = ResourceAuthMode::ALL) {
        return platform::BeanEntry(make<Resource>(*api, path, mode), name);
    };
    constexpr auto OPEN = ResourceAuthMode::NONE;
    return {
        {make<OAuth>(), "auth"},
        {bingo, "bingoApi"},
        {qent, "qentApi"},
        {make<API>(), "multiPlayerApi"},
        {make<RestService>(), "restService"},

        resource(bingo, "loginResource", "/users/[userId]/login", OPEN),
        resource(bingo, "powerUpsResource", "/users/[userId]/powerups"),
        resource(bingo, "appleReceiptValidationResource", "/users/[userId]/apple_orders"),
        resource(bingo, "googleReceiptValidationResource", "/users/[userId]/google_orders"),
        resource(bingo, "rewardableLinkResource", "/users/[userId]/rewardable_links/[linkId]"),
        resource(bingo, "zorvikBoardDropChipResource", "/users/[userId]/zorvik_board_drop_chip"),
        resource(bingo, "zorvikBoardSpecialEventResource", "/zorvik_board_special_events"),

        resource(qent, "registrationsResource", "/guest_user_registrations", OPEN),
        resource(qent, "saleResource", "/applications/[appId]/sales/[saleId]"),
        resource(qent, "nonceResource", "/applications/[appId]/users/[userId]/nonce"),
        resource(qent, "versionControlResource",
                 "/applications/[appId]/platforms/[platformId]/version_validations", OPEN),
        resource(qent, "maintenanceResource", "/applications/[appId]/stores/[storeId]/maintenance", OPEN),
    };
}

} // namespace bingo
