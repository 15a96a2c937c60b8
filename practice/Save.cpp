#include "practice/Save.h"

#include "platform/core/Log.h"
#include "platform/files/Folders.h"

#include <sys/file.h>

namespace practice {

namespace {

const platform::Logger logger("practice");

constexpr double locksWait = 7 * 24 * 3600; // seconds

// The system takes it back when the program ends, in whatever way.
std::shared_ptr<FILE> lock(const std::filesystem::path& folder) {
    create_directories(folder);
    FILE* const file = std::fopen((folder / "lock").c_str(), "ae");
    if (!file) throw std::runtime_error("Can't write to " + folder.string());
    const std::shared_ptr<FILE> held(file, std::fclose);
    if (flock(fileno(file), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        throw std::runtime_error("Another copy of the game is running with the accounts in "
                                 + folder.string());
    return held;
}

} // namespace

SaveFile::SaveFile(World& world, const std::filesystem::path& folder)
    : world_(world), file_(folder / "accounts.json"), lock_(lock(folder)) {
    try {
        if (exists(file_)) read();
    } catch (const std::exception&) { // what it says may quote a token
        world.accounts.clear();
        world.results.clear();
        std::filesystem::path aside;
        for (int number = 1; aside.empty() || exists(aside); ++number)
            aside = file_.string() + ".unreadable-" + std::to_string(number);
        rename(file_, aside);
        logger.warn("The accounts can't be read. They are put aside as {0}", aside.string());
    }
}

void SaveFile::read() {
    const std::string oldest = isoDate(world_.date() - locksWait);
    for (const Json& row : readJson(file_).get<Json::array_t>()) {
        Account& account = world_.accounts[row.at("id")] = row;
        // The machine's clock may have been ahead, and nobody waits until it has caught up.
        for (double* date : {&account.refillSince, &account.lastChip}) *date = std::min(*date, world_.date());
        for (auto* messages : {&account.inbox, &account.outbox})
            for (Message& message : *messages) message.date = std::min(message.date, world_.date());
        // Older files know one open turn of the wheel, and have emptied its meter.
        if (const std::string room = row.value("wheelRoom", ""); !room.empty()) {
            row.at("wheelSpins").get_to(account.turns[room]);
            account.meters[room] = fullMeter;
        }
        for (const Round& round : row.value("rounds", std::vector<Round>()))
            if (round.date > oldest) world_.results[round.id] = round;
    }
}

std::string SaveFile::text() const {
    Json list = Json::array();
    for (auto [id, account] : world_.accounts) {
        account.refundStake(); // a round ends with the program
        list.push_back(account);
        for (const auto& [number, round] : world_.results)
            if (round.userId == id && round.openedChests < round.loot.chests)
                list.back()["rounds"].push_back(round);
    }
    return print(list, 1);
}

void SaveFile::keep(std::string text) {
    written_ = std::move(text);
    accounts_ = world_.accounts;
    results_ = world_.results;
}

void SaveFile::begin() { keep(text()); }

// The file holds tokens; a writable folder keeps it from other users.
bool SaveFile::write() {
    std::string now = text();
    if (now == written_
        || platform::WritableFolder(file_.parent_path()).write(file_.filename().string(), now))
        return keep(std::move(now)), true;

    // In place, since others point at the accounts.
    std::erase_if(world_.accounts, [this](const auto& entry) { return !accounts_.contains(entry.first); });
    for (const auto& [id, account] : accounts_) world_.accounts[id] = account;
    world_.results = results_;
    return false;
}

} // namespace practice
