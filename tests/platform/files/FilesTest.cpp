/*
 * Checks the program's folders on a real disk: whole writes, leftovers of a killed process, names
 * that would lead outside, and records kept by a Store. Each test gets a fresh temporary root with
 * application, storage and cache folders below it, and works mostly through storage. Failures are
 * reported by return values, except for folders that coincide, which throw.
 */
#include "platform/files/Store.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <sys/resource.h>

#include <csignal>
#include <fstream>

using namespace platform;
namespace fs = std::filesystem;
using namespace std::string_literals;

namespace {

struct Files : testing::Test {
    // Declared first, so that it is there before the folders are made in it and goes after them.
    const TemporaryFolder root;
    std::shared_ptr<Folders> folders =
        make<Folders>(Folders::Places{root / "application", root / "storage", root / "cache"});
    const WritableFolder& storage = folders->storage;
};

TEST_F(Files, AreWrittenWholeOrNotAtAll) {
    // The length is given because the text holds a zero byte, at which a plain literal would end.
    const std::string bytes("a\0b", 3);
    EXPECT_FALSE(storage.read("deep/down"));
    EXPECT_TRUE(storage.write("deep/down", "before"));
    EXPECT_TRUE(storage.write("deep/down", bytes));
    EXPECT_EQ(storage.read("deep/down"), bytes);
    EXPECT_FALSE(storage.read("deep"));
    // Only the finished file is listed: neither write left a draft beside it.
    EXPECT_EQ(storage.list("deep"), std::vector<std::string>{"down"});

    EXPECT_FALSE(storage.write("deep", "a folder is in the way"));
    EXPECT_FALSE(storage.write("deep/down/under", "a file is in the way"));
    EXPECT_EQ(storage.list(), std::vector<std::string>{"deep"});
    EXPECT_EQ(storage.read("deep/down"), bytes);
    EXPECT_GT(storage.freeSpace(), 0u);

    EXPECT_TRUE(storage.remove("deep"));
    // Removing what is already gone counts as success.
    EXPECT_TRUE(storage.remove("deep"));
    EXPECT_TRUE(storage.list().empty());
}

TEST_F(Files, LeaveNoDraftsForGoodWhenTheProgramIsKilled) {
    const auto isKilledMidway = [&] {
        // Runs in the child process of EXPECT_EXIT, so the limit doesn't touch the other tests.
        // Writing 5000 bytes passes the limit of 1000 and the signal ends the child with its draft
        // unfinished.
        const rlimit small{1000, 1000};
        setrlimit(RLIMIT_FSIZE, &small);
        storage.write("deep/down", std::string(5000, 'x'));
    };
    EXPECT_EXIT(isKilledMidway(), testing::KilledBySignal(SIGXFSZ), "");
    const std::string draft = "deep/" + storage.list("deep").at(0);
    // Making a WritableFolder clears abandoned drafts; this one is too fresh to count as such.
    WritableFolder(storage.path());
    EXPECT_TRUE(storage.has(draft)) << "another copy of the program may still write it";
    storage.write("deep/my.draft", "not the program's");
    // Both files are made to look two minutes old. The draft then goes, while my.draft stays,
    // since its name alone doesn't make it one of the program's.
    for (const std::string& name : {draft, "deep/my.draft"s})
        fs::last_write_time(storage.path(name), fs::file_time_type::clock::now() - std::chrono::minutes(2));
    WritableFolder(storage.path());
    EXPECT_EQ(storage.list("deep"), std::vector<std::string>{"my.draft"});
}

TEST_F(Files, StayInTheirFolder) {
    std::ofstream(root / "outside") << "x";
    const std::string outside = root / "outside";
    // Ways up, an absolute path, and names that come down to the folder itself. The last kind
    // matters for remove(), which would otherwise take the whole storage folder.
    for (const std::string& name : {"../outside"s, "a/../../outside"s, outside, ""s, "."s, ".."s, "a/.."s}) {
        EXPECT_EQ(storage.path(name), "") << name;
        EXPECT_FALSE(storage.read(name)) << name;
        EXPECT_FALSE(storage.write(name, "y")) << name;
        EXPECT_FALSE(storage.remove(name)) << name;
    }
    EXPECT_TRUE(fs::exists(root / "outside"));
    EXPECT_TRUE(fs::exists(root / "storage"));

    std::set<std::string> names;
    // Texts that an incomplete escaping would mix up: "a/b" against its own escaped look, pairs
    // that differ only by case, and names a file can't have. Ten files in the listing show that
    // none replaced another.
    const std::string texts[] = {"a/b", "a?b", "a%2Fb", "A%2fb", "../x",
                                 "..",  ".",   "",      "%",     std::string(1, '\0')};
    for (const auto& text : texts) {
        names.insert(fileNameFor(text));
        EXPECT_TRUE(storage.write(fileNameFor(text), text));
    }
    EXPECT_EQ(names.size(), std::size(texts));
    EXPECT_EQ(storage.list().size(), std::size(texts));
    EXPECT_EQ(fileNameFor("9f-a_b.png"), "9f-a_b.png");
}

TEST_F(Files, HaveThreeFoldersThatNeverCoincide) {
    const std::string a = root / "a", b = root / "b", in = root / "a/b/../in";
    // Equal folders, one inside another (a/b/../in is a/in) and the same one with a slash at its
    // end are refused.
    for (const Folders::Places& places : {Folders::Places{a, a, b}, {a, b, in}, {in, b, a}, {b, a, a + "/"}})
        EXPECT_THROW(Folders{places}, std::logic_error);
}

TEST_F(Files, KeepRecordsThatNobodyElseReads) {
    const Json session =
        Json::Object{{"token", "secret"}, {"count", 3}, {"real", 2.0}, {"on", Json::List{true}}};
    Store store(storage, "records");
    EXPECT_FALSE(store.read("session").exists());
    EXPECT_TRUE(store.save("session", session));
    // A key with a path in it must neither leave the records folder nor overwrite the plain
    // "session".
    EXPECT_TRUE(store.save("../session", Json::Object()));
    EXPECT_EQ(Store(storage, "records").read("session"), session);
    EXPECT_TRUE(store.read("../session").isObject());

    const auto file = storage.path("records/session.record");
    EXPECT_EQ(storage.read("records/session.record")->find("secret"), std::string::npos);
    for (const auto& entry : fs::directory_iterator(storage.path("records")))
        EXPECT_EQ(entry.status().permissions(), fs::perms::owner_read | fs::perms::owner_write);

    // Changed, cut short, or another record's: each counts as missing.
    const std::string good = *storage.read("records/session.record");
    std::string changed = good;
    // One flipped bit is enough to make the record count as missing.
    changed.back() ^= 1;
    for (const auto& bad : {changed, good.substr(0, good.size() - 1), good.substr(0, 5), std::string()}) {
        storage.write("records/session.record", bad);
        EXPECT_FALSE(store.read("session").exists());
    }
    // An intact record under another name isn't accepted either, so a record is tied to its key.
    storage.write("records/other.record", good);
    EXPECT_FALSE(store.read("other").exists());

    EXPECT_TRUE(store.save("session", session));
    EXPECT_TRUE(store.remove("session"));
    EXPECT_TRUE(store.remove("session"));
    EXPECT_FALSE(store.read("session").exists());
    EXPECT_TRUE(store.clear());
    // clear() takes the records folder away as well, and the next save has to make it again.
    EXPECT_TRUE(storage.list().empty());
    EXPECT_TRUE(store.save("session", session));
    EXPECT_EQ(store.read("session"), session);
}

} // namespace
