#pragma once

#include "src/shared/app/Extras.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

struct UserSpindlexSpinSD;

/// Asks the servers for the values of a turn of the wheel, claims its reward, and buys another. It lives as
/// long as the wheel. Who waits for one of these hears of a failure by RestErrorFor.
class SpindlexCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void keepValues(const char* line, const UserSpindlexSpinSD& turn);
    const std::string& roomId() const { return rooms->currentSelectedRoom()->id; }

    Inject<RoomModel> rooms{this};
    Inject<SpindlexModel> wheel{this};
};

/// Keeps the meters that lead to the wheel as the servers have them, and buys what one is missing.
class SpindlexProgressionCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void askForRoom(const std::string& userId);
    void registerAll(const InputRestEvent& answer, const std::vector<SpindlexRoomProgressionVO>& all);
    const std::string& roomId() const { return rooms->currentSelectedRoom()->id; }

    Inject<RoomModel> rooms{this};
    Inject<MainUserModel> mainUser{this};
    Inject<SpindlexProgressionModel> meters{this};

    std::map<std::string, NewestAnswer> newest_; // by room
};

} // namespace bingo
