/*
 * Tests how bundles of assets are found, fetched, cached, loaded and given up again. A World holds
 * the folders of the program, the cache and the server, and a Game is one run over them, so
 * several runs in one World show what lasts. Requests go out as events; a listener writes
 * completions, failures and alerts into a story, which told() returns once the loop has settled.
 * The last tests look at the registry that gives assets their names and addresses, and at the
 * removal of old caches.
 */
#include "platform/core/Beans.h"
#include "practice/Pictures.h"
#include "src/app/common/assets/AssetManifestController.h"
#include "src/app/common/assets/FileBundleLoaderController.h"
#include "src/app/common/assets/TextureAssetManager.h"
#include "tests/TemporaryFolder.h"
#include "tests/practice/Servers.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

// The three are initialised from left to right, so VERSION must stand before SERVED, which is
// built from it.
const std::string GUIDE = AssetEnum::TEXTURE_ATLAS_GAMEGUIDE, VERSION{Build::VERSION},
                  SERVED = "/zq/mobile/assets/" + VERSION + "/";

/// The places of assets on the device and on a server, which outlive a run of the program.
struct World {
    // Must stay the first member: the folders below are built from its path, and members are made
    // in the order of their declaration.
    const TemporaryFolder root;
    platform::WritableFolder shipped{root / "application/assets/common/highRes"},
        cached{root / ("cache/com.varno.bingo/assets/" + VERSION + "/assets/common/highRes")},
        served{root / ("content" + SERVED + "common/highRes")};
    // The picture and its description make up one atlas. The width of 9 is what the tests look for
    // after loading.
    const std::string
        picture = practice::paintFace("somebody"),
        text = R"(<TextureAtlas><SubTexture name="page" x="0" y="0" width="9" height="8"/></TextureAtlas>)";

    // Constant although it writes, since it changes files and no member; thus a constant World can
    // be filled and damaged.
    void put(const platform::WritableFolder& folder) const {
        folder.write("gameGuideAtlas.png", picture);
        folder.write("gameGuideAtlas.xml", text);
    }
};

/// One run of the program, with a content server or without.
struct Game {
    explicit Game(const World& world, bool isOnline = true) {
        // The server comes first because its port goes into the address table of the connection
        // below. Without one, the host name leads to port 1, where the test has put no server.
        if (isOnline) server = std::make_unique<Servers>(world.root / "content");
        beans.addAll({{make<AppEventDispatcher>()},
                      {make<platform::Folders>(platform::Folders::Places{
                          world.root / "application", world.root / "storage", world.root / "cache"})},
                      {make<platform::Http>(std::vector{"practice.test:80:127.0.0.1:"
                                                        + std::to_string(isOnline ? server->port() : 1)})},
                      {screen},
                      {make<RoomModel>()},
                      {make<FileInfoModel>()},
                      {make<FileBundleWriterController>()},
                      {make<MobileAppConfigModel>()},
                      {make<AssetManifestController>()},
                      {make<FileBundleLoaderController>()},
                      {make<TextureAssetManager>()},
                      {listener}});
        // The resolution and the content address must be set before the paths are registered at
        // the end, because both go into the names and addresses of files.
        screen->screenResolutionType = "highRes";
        beans.find<MobileAppConfigModel>()->contentURL = "http://practice.test";
        // Joins the entries with commas, so one text shows what came and in which order. It keeps
        // a pointer to this Game, which therefore must not be moved.
        const auto tell = [this](const std::string& what) { story += (story.empty() ? "" : ", ") + what; };
        listener->on(beans.events(), FileBundleToLoadEvent::COMPLETE,
                     [tell](const FileBundleToLoadEvent& bundle) { tell(bundle.id); });
        listener->on(beans.events(), FileBundleToLoadEvent::FAILED,
                     [tell](const FileBundleToLoadEvent& bundle) { tell("no " + bundle.id); });
        // These are the alerts for the player, noted by the text of their type, apart from the
        // answers to whoever asked for the bundle.
        for (const auto& type :
             {MobileErrorEvent::ASSET_LOADING_ERROR, MobileErrorEvent::ASSET_CORRUPT_ERROR})
            listener->on(beans.events(), type,
                         [tell](const MobileErrorEvent& error) { tell(std::string(error.type())); });
        say(MobileStartupEvent::REGISTER_COMMON_ASSETS_PATHS);
    }

    void say(const EventKind& kind) { beans.events().dispatch(Event(kind)); }
    void ask(const std::string& id, const std::vector<std::string>& assets = {GUIDE}) {
        beans.events().dispatch(FileBundleToLoadEvent(FileBundleToLoadEvent::LOAD, id, assets));
    }
    /// What was told since the last time, when all is through.
    std::string told() {
        // Settles, lets a tenth of a second pass for things that wait for time, and settles what
        // these set off. The story starts empty again afterwards.
        loop.settle();
        loop.run(0.1);
        loop.settle();
        return std::exchange(story, {});
    }
    platform::TextureAtlas atlas() { return beans.find<ITextureAssetManager>()->getTextureAtlas(GUIDE); }

    // Declared before the server and the beans, and so made before them and destroyed after them.
    platform::Loop loop;
    std::unique_ptr<Servers> server;
    platform::Beans beans;
    std::shared_ptr<ScreenModel> screen = make<ScreenModel>();
    std::shared_ptr<Bean> listener = make<Bean>();
    std::string story;
};

TEST(BundleTest, ComesFromTheServerOnceThenFromTheCacheOrTheProgram) {
    const World world;
    world.put(world.served);
    {
        Game game(world);
        game.ask("guide");
        // The first answer can't come within the request itself, as the files must be fetched; the
        // later request for the same atlas is answered before ask() returns.
        EXPECT_EQ(game.story, "") << "nothing was there yet";
        EXPECT_EQ(game.told(), "guide");
        EXPECT_EQ(game.atlas()["page"].width(), 9);
        game.ask("again");
        EXPECT_EQ(game.story, "again") << "what is in memory answers at once";
    }
    // The picture and the description.
    EXPECT_EQ(world.cached.list().size(), 2u);
    {
        // A new run without a server has nothing in memory, so the bundle can come from nowhere
        // but the cache.
        Game game(world, false);
        game.ask("guide");
        EXPECT_EQ(game.told(), "guide");
    }
    // The cache now lacks the picture and holds a description that can't be read, while the
    // program has both. Loading works just if the program's files are preferred.
    world.cached.remove("gameGuideAtlas.png");
    world.put(world.shipped);
    world.cached.write("gameGuideAtlas.xml", "what came with the program wins");
    Game game(world, false);
    game.ask("guide");
    EXPECT_EQ(game.told(), "guide");
    EXPECT_EQ(game.atlas()["page"].width(), 9);
}

TEST(BundleTest, WhatIsFetchedAheadLiesOnTheDeviceUntilSomebodyWantsIt) {
    for (const bool isWanted : {false, true}) {
        const World world;
        world.put(world.served);
        Game game(world);
        const std::vector<std::string> assets = {GUIDE, AssetEnum::WELCOME};
        // Fetching ahead brings files to the cache but tells nobody and loads nothing into memory.
        // The second asset was put on no server, and that isn't told either. If somebody asks for
        // the atlas meanwhile, he is answered as usual.
        game.beans.events().dispatch(FileBundleToLoadEvent(FileBundleToLoadEvent::FETCH, "ahead", assets));
        if (isWanted) game.ask("guide");
        EXPECT_EQ(game.told(), isWanted ? "guide" : "");
        EXPECT_EQ(world.cached.list().size(), 2u);
        EXPECT_EQ(game.beans.find<FileInfoModel>()->getAssetFileInfos(GUIDE).front()->isLoaded(), isWanted);
    }
}

TEST(BundleTest, ThePlayerHearsNothingOfWhatTheGameHasGoneOnWithout) {
    const World world;
    Game game(world);
    game.ask("guide");
    game.beans.events().dispatch(FileBundleToLoadEvent(FileBundleToLoadEvent::FORGO, "guide"));
    // The requester hears of the failure, but the alert that the next test expects for the same
    // missing files doesn't come.
    EXPECT_EQ(game.told(), "no guide");
    world.put(world.served);
    game.ask("guide");
    game.beans.events().dispatch(FileBundleToLoadEvent(FileBundleToLoadEvent::FORGO, "guide"));
    EXPECT_EQ(game.told(), "no guide");
    // Given up or not, the download is finished and kept in the cache, though not loaded, so the
    // request after it succeeds.
    EXPECT_EQ(world.cached.list().size(), 2u);
    EXPECT_FALSE(game.beans.find<FileInfoModel>()->getAssetFileInfos(GUIDE).front()->isLoaded());
    game.ask("guide");
    EXPECT_EQ(game.told(), "guide");
}

TEST(BundleTest, TellsThePlayerAndTheRequesterOfAFailureAndWorksTheNextTime) {
    const World world;
    Game game(world);
    game.ask("guide");
    game.ask("help");
    // Two requests wait for the same files: the player gets one alert, and both requesters get
    // their own answer.
    EXPECT_EQ(game.told(), "ASSET_LOADING_ERROR, no guide, no help");
    game.ask("curtains", {AssetEnum::TEXTURE_CURTAINS});
    EXPECT_EQ(game.told(), "ASSET_LOADING_ERROR, no curtains") << "shipped, but missing";
    // A medium with an address of its own, unlike the atlas, fails without an alert to the player.
    game.beans.find<FileInfoModel>()->addMedium("ad.png", "http://practice.test/ad.png", "ads/");
    game.ask("ad", {"ad.png"});
    EXPECT_EQ(game.told(), "no ad") << "the player can go on without it";

    world.served.write("gameGuideAtlas.png", "no picture");
    world.served.write("gameGuideAtlas.xml", world.text);
    game.ask("guide");
    EXPECT_EQ(game.told(), "ASSET_CORRUPT_ERROR, no guide");
    // What turned out to be no picture must not stay in the cache, or the good one put on the
    // server next would not be fetched.
    EXPECT_FALSE(world.cached.has("gameGuideAtlas.png"));

    world.put(world.served);
    game.ask("guide");
    EXPECT_EQ(game.told(), "guide");
}

TEST(BundleTest, KeepsNoDescriptionThatCantBeRead) {
    // The first text isn't well-formed; the second is, but describes no atlas.
    for (const char* text : {"<TextureAtlas><Sub </TextureAtlas>", "<html/>"}) {
        const World world;
        world.put(world.served);
        world.served.write("gameGuideAtlas.xml", text);
        Game game(world);
        game.ask("guide");
        EXPECT_EQ(game.told(), "ASSET_CORRUPT_ERROR, no guide") << text;
        EXPECT_FALSE(world.cached.has("gameGuideAtlas.xml"));
    }
}

TEST(BundleTest, HealsTheCache) {
    const World world;
    world.put(world.served);
    // Half a picture, half a description, and a description that is whole in length but malformed.
    const struct {
        std::string file, kept;
    } damages[] = {{"gameGuideAtlas.png", world.picture.substr(0, world.picture.size() / 2)},
                   {"gameGuideAtlas.xml", world.text.substr(0, world.text.size() / 2)},
                   {"gameGuideAtlas.xml", "<TextureAtlas><Sub </TextureAtlas>"}};
    for (const auto& [file, kept] : damages) {
        world.put(world.cached);
        // One file is damaged after both were put there intact, so each pass shows the repair of a
        // single file. It must be fetched again without any alert and written over the damaged
        // one.
        world.cached.write(file, kept);
        Game game(world);
        game.ask("guide");
        EXPECT_EQ(game.told(), "guide");
        EXPECT_EQ(world.cached.read(file), world.served.read(file));
    }
}

TEST(BundleTest, KeepsASoundThatFindsNoRoomInTheCache) {
    const World world;
    const std::string music = "sounds/game/tullix/Music_Transition.mp3", assets = "content" + SERVED;
    const platform::WritableFolder root(world.root);
    // Takes a real sound from the build folder, since its length is checked below; value() throws
    // if it isn't there.
    root.write(assets + music, platform::Folder("build").read(assets + music).value());
    // A file with the folder's name keeps the cache from being written, so the sound has to be
    // used straight from what was fetched.
    root.write("cache/com.varno.bingo", "a file where the folder should be");
    Game game(world);
    auto& files = *game.beans.find<FileInfoModel>();
    files.add(AssetEnum::MUSIC_ROOM_TRANSITION, "tullix");
    game.ask("music", {AssetEnum::MUSIC_ROOM_TRANSITION});
    ASSERT_EQ(game.told(), "music");
    EXPECT_GT(files.getSound(AssetEnum::MUSIC_ROOM_TRANSITION)->length(), 1);
}

TEST(BundleTest, SharesFilesAndWaitsForThePlayerToComeBack) {
    const World world;
    world.put(world.served);
    Game game(world);
    std::vector<double> progress;
    game.listener->on(
        game.beans.events(), FileBundleToLoadEvent::PROGRESS,
        [&](const FileBundleToLoadEvent& bundle) { progress.push_back(bundle.progressPercent); });
    // While rendering is paused the files may arrive, but nobody is told before it resumes.
    game.say(RendererEvent::PAUSE_RENDERING);
    // The same asset twice and an id that nobody registered: neither may hold up the bundle.
    game.ask("first", {GUIDE, GUIDE, "unknown"});
    game.ask("second");
    EXPECT_EQ(game.told(), "");
    game.say(RendererEvent::RESUME_RENDERING);
    // Read directly and not through told(), to show that both answers come within the resuming
    // event.
    EXPECT_EQ(game.story, "first, second");
    // Two requests in all, one for the picture and one for the description, although two bundles
    // asked for the atlas.
    EXPECT_EQ(std::count_if(game.server->backEnds->journal.begin(), game.server->backEnds->journal.end(),
                            [](auto& line) { return line.find("gameGuideAtlas") != line.npos; }),
              2);
    EXPECT_EQ(progress.back(), 1);
}

TEST(BundleTest, DisposedAtlasesStayWithThoseWhoDrawThem) {
    const World world;
    world.put(world.shipped);
    Game game(world);
    game.ask("guide");
    game.told();
    auto& textures = *game.beans.find<ITextureAssetManager>();
    const auto page = game.atlas()["page"];
    // With false the data stays in memory and the atlas is built anew on demand. The call below
    // without it drops the data too, and the atlas stays empty until it is loaded again.
    textures.disposeTextureAtlas(GUIDE, false);
    EXPECT_TRUE(game.atlas().has("page")) << "built again from memory";
    textures.disposeTextureAtlas(GUIDE);
    EXPECT_FALSE(game.atlas().has("page"));
    // A texture that somebody holds keeps its picture after the atlas is gone.
    EXPECT_EQ(page.width(), 9);
    game.ask("guide");
    game.told();
    EXPECT_TRUE(game.atlas().has("page"));
}

TEST(BundleTest, IsWholeAlsoIfAPartIsDisposedMeanwhile) {
    const World world;
    world.put(world.shipped);
    world.shipped.write("curtains.jpg", world.picture);
    Game game(world, false);
    game.ask("guide");
    game.told();
    game.ask("both", {GUIDE, AssetEnum::TEXTURE_CURTAINS});
    // The atlas is in memory when the bundle is asked for, and thrown out while the curtains are
    // still being read. The bundle must then load it again before it counts as complete.
    game.beans.find<ITextureAssetManager>()->disposeTextureAtlas(GUIDE);
    EXPECT_EQ(game.told(), "both");
    EXPECT_TRUE(game.atlas().has("page"));
}

TEST(BundleTest, ReadsAnewWhatItReadItselfAndLostMeanwhile) {
    const World world;
    world.put(world.shipped);
    Game game(world, false);
    game.say(RendererEvent::PAUSE_RENDERING);
    game.ask("guide");
    EXPECT_EQ(game.told(), "");
    // Differs from the test above in that this very bundle had read the atlas. It is lost during
    // the pause, so resuming must start another reading and not report a bundle with a gap.
    game.beans.find<ITextureAssetManager>()->disposeTextureAtlas(GUIDE);
    game.say(RendererEvent::RESUME_RENDERING);
    EXPECT_EQ(game.told(), "guide");
    EXPECT_TRUE(game.atlas().has("page"));
}

TEST(RegistryTest, KnowsTheirPlaces) {
    const World world;
    Game game(world, false);
    auto& files = *game.beans.find<FileInfoModel>();
    auto& rooms = *game.beans.find<RoomModel>();
    // The room must be known before its paths are registered, since the names of its lobby and
    // collection atlases contain its id.
    rooms.addRoom({.id = "classic_bingo"});
    game.say(MobileStartupEvent::REGISTER_ROOM_ASSETS_PATHS);
    files.add(AssetEnum::CARD_ATLAS, "classic_bingo");
    files.addMedium("abc", "http://ads/x/abc", files.storeRelativePath);
    // The id holds characters that would lead out of the folder or end a path. In the local name
    // the first dot, the slash and the question mark become %2E, %2F and %3F, while the address
    // stays as given.
    files.addMedium("../up?1", "http://ads/../up?1", files.adsRelativePath);
    // Registering the same id twice replaces the address, so the later one is expected.
    files.addTextureFromURL("icon", "http://old");
    files.addTextureFromURL("icon", "http://new");

    const std::string server = "http://practice.test" + SERVED;
    const struct {
        std::string id, name, distantPath;
    } rows[] = {
        {AssetEnum::TEXTURE_CURTAINS, "common/highRes/curtains.jpg", "curtains.jpg"},
        {AssetEnum::HEADER_COLLECTION_ATLAS, "phone/highRes/header_collectionAtlas.png",
         "header_collectionAtlas.png"},
        {GUIDE, "common/highRes/gameGuideAtlas.png", server + "common/highRes/gameGuideAtlas.png"},
        {"lobby_classic_bingoAtlas", "common/highRes/lobby/lobby_classic_bingoAtlas.png",
         "lobby_classic_bingoAtlas.png"},
        {"collection_classic_bingoAtlas", "common/highRes/collections/collection_classic_bingoAtlas.png",
         server + "common/highRes/collections/collection_classic_bingoAtlas.png"},
        {AssetEnum::CARD_ATLAS, "phone/highRes/classic_bingo/cardAtlas.png",
         server + "phone/highRes/classic_bingo/cardAtlas.png"},
        {"abc", "store/abc", "http://ads/x/abc"},
        {"../up?1", "ads/%2E.%2Fup%3F1", "http://ads/../up?1"},
        {"icon", "", "http://new"},
    };
    for (const auto& row : rows) {
        ASSERT_FALSE(files.getAssetFileInfos(row.id).empty()) << row.id;
        const auto& file = *files.getAssetFileInfos(row.id).front();
        EXPECT_EQ(file.name, row.name);
        EXPECT_EQ(file.distantPath, row.distantPath);
    }
    // An atlas has two entries, the picture in front and the description at the back.
    EXPECT_EQ(files.getAssetFileInfos(GUIDE).back()->fileExtension, ".xml");
}

TEST(RegistryTest, OldCachesGo) {
    const World world;
    const platform::WritableFolder cache(world.root / "cache"), storage(world.root / "storage");
    // One old file lies in the cache under another version, one in the storage where assets once
    // lay, and the settings have nothing to do with assets.
    cache.write("com.varno.bingo/assets/0.9/old", "");
    storage.write("assets/common/highRes/older", "");
    storage.write("settings", "");
    {
        Game game(world, false);
        game.told();
        EXPECT_TRUE(cache.has("com.varno.bingo/assets/0.9/old"))
            << "kept until this version has assets of its own";
        // The storage's old assets go at the first start, while other files there stay.
        EXPECT_EQ(storage.list(), std::vector<std::string>{"settings"});
    }
    // One file of the present version is enough for the next start to remove the folders of
    // others.
    cache.write("com.varno.bingo/assets/" + VERSION + "/new", "");
    Game game(world, false);
    game.told();
    EXPECT_EQ(cache.list("com.varno.bingo/assets"), std::vector<std::string>{VERSION});
}

} // namespace
