#pragma once

#include "gallery/Lobby.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"

namespace gallery {

/// The lobby with a post office in place of the servers: it lists what lies in the inbox, and every gift
/// holds 150 coins. Its owner is the stage.
class Mail final : public Lobby, public platform::Owner {
public:
    static Mail& on(platform::Stage& stage);
    explicit Mail(platform::Stage& stage);

    void addGift(const std::string& sender, bool canBeGifted = true);
    /// With a payload as JSON, or with the reason why there is none.
    void addLink(const std::string& payload, const std::string& error = {});
    /// Adds the local servers' ads, also those that are switched off.
    void addAds();

    std::vector<bingo::UserIncomingMessagesSD> inbox;
    /// Requests fail meanwhile: without an answer, or with this one.
    bool isDown = false;
    int refusal = 0;
    /// The pages that were opened outside of the game.
    std::vector<std::string> pages;

private:
    void answer(const bingo::OutputRestEvent& request, std::function<void()> reply);

    int lastId_ = 0;
};

} // namespace gallery
