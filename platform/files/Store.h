#pragma once

#include "platform/data/Json.h"
#include "platform/files/Folders.h"

namespace platform {

/// Records that last from run to run, each under a text. They are encrypted, and only this user can read the
/// key. A record that was damaged or changed from outside counts as missing.
class Store final : public Bean {
public:
    /// Keeps them in a folder of that name.
    Store(const WritableFolder& storage, const std::string& name);

    bool save(std::string_view key, const Json& record);
    /// A missing value if there is none.
    Json read(std::string_view key) const;
    bool remove(std::string_view key);
    bool clear();

private:
    std::string place(std::string_view key) const;
    std::string secret() const;

    WritableFolder storage_;
    std::string name_;
};

} // namespace platform
