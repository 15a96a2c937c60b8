#include "practice/Save.h"

#include "platform/core/Log.h"

#include <fcntl.h>
#include <unistd.h>

namespace practice {

namespace {

const platform::Logger logger("practice");

} // namespace

void World::load(const std::filesystem::path& file) {
    if (!exists(file)) return;
    for (const Json& row : readJson(file)) accounts[row.at("id")] = row;
}

// The file holds tokens: nobody but its owner can read it. It is replaced whole or not at all.
void World::save(const std::filesystem::path& file) const {
    Json list = Json::array();
    for (const auto& [id, account] : accounts) list.push_back(account);
    const std::string text = print(list, 1), part = file.string() + ".part";
    const int out = open(part.c_str(), O_CREAT | O_TRUNC | O_WRONLY | O_CLOEXEC, 0600);
    const bool written = out >= 0 && write(out, text.data(), text.size()) == ssize_t(text.size());
    if (out >= 0) close(out);
    std::error_code error;
    if (written) rename(std::filesystem::path(part), file, error);
    if (!written || error) logger.error("Can't save the accounts in {0}", file.string());
}

} // namespace practice
