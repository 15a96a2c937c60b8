#include "practice/Save.h"

#include "platform/files/Folders.h"

namespace practice {

void World::load(const std::filesystem::path& file) {
    if (!exists(file)) return;
    for (const Json& row : readJson(file)) accounts[row.at("id")] = row;
}

// The file holds tokens; a writable folder keeps it from other users.
void World::save(const std::filesystem::path& file) const {
    Json list = Json::array();
    for (const auto& [id, account] : accounts) list.push_back(account);
    platform::WritableFolder(file.parent_path(), false).write(file.filename().string(), print(list, 1));
}

} // namespace practice
