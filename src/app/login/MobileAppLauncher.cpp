/*
 * Turns config.json into a running application. INIT leads to run, which finishes the
 * configuration before it starts the states. A file that is absent or can't be parsed is logged as
 * an error, and the states run all the same.
 */
#include "src/app/login/MobileAppLauncher.h"

#include "src/shared/event/app/AppEvents.h"
#include "src/shared/fsm/States.h"

namespace bingo {

void MobileAppLauncher::postConstruct() { on(INIT, &MobileAppLauncher::run); }

void MobileAppLauncher::run() {
    configure();
    dispatcher->run(appStates);
}

void MobileAppLauncher::configure() {
    const auto file = folders->application.read("config.json");
    auto json = platform::Json::parse(file.value_or(""));
    if (json.isObject()) {
        // Written over the file's values before initConfig reads them, so a given key wins over
        // the same key in the file.
        for (const auto& [key, value] : given_) json.member(key) = value;
        config->initConfig(json);
        bingoApi->baseURL = config->restURL;
        qentApi->baseURL = config->qentURL;
        multiPlayerApi->baseURL = config->multiplayerURL();
        signer->role = config->role.value_or(signer->role);
        logger().debug("Environment properties file found");
        dispatch(LoggerEvent());
    } else {
        logger().error(file ? "Environment properties file can't be read {0}"
                            : "Environment properties file doesn't exist {0}",
                       "config.json");
    }
    config->baseURL = config->contentURL + "/";
    // The pages share one beginning: with a contentURL of c and PAGES of /p, the terms are at
    // c/p_tos.
    const std::string links = config->contentURL + std::string(Build::PAGES);
    config->supportURL = links + (Build::STORE == StoreEnum::APPLE ? "_support_apple" : "_support_android");
    config->termsURL = links + "_tos";
    config->privacyURL = links + "_privacypolicy";
    config->fanPageURL = links + "_fanpage_mobile";
    config->creditsURL = links + "_credits";
}

} // namespace bingo
