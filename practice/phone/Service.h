#pragma once

#include "platform/core/Log.h"
#include "practice/phone/Phone.h"

namespace practice::phone {

/// One service of the practice phone. A file in services/ is all that it takes:
///
///     class Rating final : public Service {
///         void start() override {
///             answer("ask", [this](const Arguments& given) {
///                 phone().screen.show({.title = given[0].text(), .buttons = {{"rate_no", "No"}, {"rate_yes",
///                 "Yes"}}},
///                                     [this](const std::string& button) { notify("CLOSED", button); });
///             });
///         }
///     };
///     const Installed rating = install<Rating>("rating", "com.example.rating");
///
/// A call that nobody answers is a log line: "rating: finalize".
class Service : public platform::Owner {
protected:
    /// The list of a call's arguments. One that wasn't given is a missing value.
    using Arguments = Json;

    /// Names its functions, and goes on with what it kept.
    virtual void start() = 0;
    /// What a script ordered under this service's name.
    virtual void order(const Json& orders);

    /// The function may return what the call is to give.
    template <class F> void answer(const std::string& name, F function) {
        functions_[name] = [call = ownHandler(function)](const Arguments& given) mutable -> Json {
            if constexpr (std::is_void_v<decltype(call(given))>)
                return call(given), Json();
            else
                return call(given);
        };
    }
    /// Tells the game, which hears it later. A text goes as it is, anything else as JSON. False while the
    /// game hasn't called this service.
    bool notify(const std::string& code, const Json& text = "");

    Phone& phone() const { return *phone_; }
    const platform::Logger& logger() const;

    /// What outlives a restart, once it is saved.
    Json kept;
    bool save() const;

private:
    friend class Phone;
    Json call(const std::string& function, const Arguments& given);

    Phone* phone_ = nullptr;
    std::string name_;
    std::map<std::string, std::function<Json(const Arguments&)>> functions_;
    std::weak_ptr<platform::DeviceService> caller_;
    bool isMuted_ = false;
};

/// A service that every practice phone has: its name for orders, and the id by which the game opens it.
struct Installed {
    std::string name, id;
    std::shared_ptr<Service> (*make)();

    static std::vector<Installed>& all();
};

template <class S> Installed install(std::string name, std::string id) {
    return Installed::all().emplace_back(Installed{
        std::move(name), std::move(id), []() -> std::shared_ptr<Service> { return platform::make<S>(); }});
}

} // namespace practice::phone
