/*
 * Follows one plugin, a lamp with a skin and a mediator, through its whole life under PluginBoot.
 * The init event asks for a file bundle; when that is complete the parts are made, the atlas is
 * fetched and the view goes into its layer, and the clear event undoes this. The parts, the
 * texture stub and the listener all append a word to the shared story, so a single string
 * comparison checks both what happened and in which order.
 */
#include "src/app/common/modulekit/PluginBoot.h"
#include "src/app/common/modulekit/BaseMediator.h"
#include "src/shared/event/app/AppEvents.h"

#include <gtest/gtest.h>

using namespace bingo;
using platform::Rect;

namespace {

std::string story; // what happens to the lamp

struct LampSkin final : Skin {
    // The skin's places are in units of a canvas 2048 wide, twice the canvas used here, so this
    // bulb begins at the middle.
    void initialize() override { add({"bulb", {1024, 0, 1024, 768}}); }
    void preDestroy() override { story += " skin-off"; }
};

struct LampMediator final : BaseMediator {
    Inject<LampSkin> skin{this};
    void postConstruct() override {
        present(*skin, "lamp");
        // The four numbers are percentages of the canvas, and the result is measured from the
        // canvas's corner, not the stage's: 50% of 1024 x 768 gives {512, 384, 512, 384}.
        quarter = getBounds({50, 50, 50, 50});
        story += " on";
    }
    void preDestroy() override { story += " off"; }
    // Static, because the mediator is made by the boot and may be gone by the time a test reads
    // this.
    static inline Rect quarter;
};

// Stands in for the real asset manager and notes each atlas that is fetched or freed. The picture
// it returns has just the one region the skin asks for.
struct Textures final : Bean, ITextureAssetManager {
    platform::Texture getTexture(const std::string&) override { return {}; }
    platform::TextureAtlas getTextureAtlas(const std::string& asset) override {
        story += " " + asset;
        const auto white = platform::Texture::ofColor(8, 8, 0xFFFFFF);
        return {white,
                R"(<TextureAtlas><SubTexture name="bulb" x="0" y="0" width="8" height="8"/></TextureAtlas>)"};
    }
    void registerFont(const std::string&) override {}
    void disposeTexture(const std::string&, bool) override {}
    void disposeTextureAtlas(const std::string& asset, bool) override { story += " " + asset + "-free"; }
};

const Plugin lampPlugin = {.init = AppEvent::INIT_HEADER,
                           .ready = AppEvent::HEADER_INITIALIZED,
                           .clear = AppEvent::CLEAR_HEADER,
                           .cleared = AppEvent::HEADER_CLEARED,
                           .assets = {"lamp"},
                           .progressFrom = 0.5,
                           .layer = &Skeleton::headerContainer,
                           .beans = beansOf<LampSkin, LampMediator>};

struct PluginBootTest : testing::Test {
    platform::Loop loop;
    platform::Beans beans;
    std::shared_ptr<Skeleton> skeleton = make<Skeleton>();
    std::shared_ptr<ScreenModel> screen = make<ScreenModel>();
    std::shared_ptr<Bean> listener = make<Bean>();

    PluginBootTest() {
        // The story is global and would otherwise carry over from the test before.
        story.clear();
        screen->canvasRect = {100, 0, 1024, 768};
        // The screen is 200 wider than the canvas, which leaves 100 on each side and gives the
        // canvas a corner that is not zero. A place that forgot the offset would show up.
        screen->screenWidth = 1224, screen->screenHeight = 768, screen->screenDPI = 100;
        beans.addAll({{make<AppEventDispatcher>()},
                      {skeleton},
                      {screen},
                      {make<Textures>()},
                      {make<PluginBoot>(lampPlugin)},
                      {listener}});
        const auto tell = [&](const EventType<Event>& type, const char* what) {
            // The text pointer is captured by value because the parameter is gone when the event
            // comes.
            listener->on(beans.events(), type, [what] { story += what; });
        };
        tell(AppEvent::HEADER_INITIALIZED, " ready");
        tell(AppEvent::HEADER_CLEARED, " cleared");
        listener->on(beans.events(), FileBundleToLoadEvent::LOAD, [] { story += " load"; });
        listener->on(beans.events(), InitFailedEvent::TYPE, [](const InitFailedEvent& error) {
            // An error event may belong to any plugin, so the helper tests whether it is the one
            // for this init event.
            story += InitErrorFor(AppEvent::INIT_HEADER)(error) ? " failed" : " another failed";
        });
    }
    void ask(const EventType<Event>& type) { beans.events().dispatch(Event(type)); }
    // A bundle is recognised by the text of the init event that asked for it, which is why that is
    // the default id.
    void bundle(const FileBundleToLoadEvent::Type& type, std::string id = "AppEvent.INIT_HEADER") {
        beans.events().dispatch(FileBundleToLoadEvent(type, std::move(id), {}, 0.5));
    }
    // Hands over the story and empties it, so each expectation sees only what happened since the
    // last call.
    std::string told() { return std::exchange(story, {}); }
};

TEST_F(PluginBootTest, ComesWithItsBundleAndGoesBackwards) {
    double bar = 0;
    listener->on(beans.events(), AppEvent::DATA_LOADING_PROGRESS,
                 [&](const DataEvent<double>& progress) { bar = progress.data; });
    // The second round shows that clearing leaves nothing behind that would disturb a new start.
    for (int time = 0; time < 2; ++time) {
        ask(AppEvent::INIT_HEADER);
        bundle(FileBundleToLoadEvent::PROGRESS);
        // The bundle is half loaded and the plugin's share of the bar starts at 0.5, so 0.5 + 0.5
        // * 0.5 = 0.75.
        EXPECT_EQ(bar, 0.75);
        // A bundle with another id must not bring the parts up.
        bundle(FileBundleToLoadEvent::COMPLETE, "another");
        EXPECT_EQ(told(), " load");
        bundle(FileBundleToLoadEvent::COMPLETE);
        EXPECT_EQ(told(), " lamp on ready");
        ask(AppEvent::INIT_HEADER); // as after a restart
        bundle(FileBundleToLoadEvent::COMPLETE);
        // The bundle is asked for again, but the parts are there already: no second atlas, no
        // second mediator, just the answer that it is ready.
        EXPECT_EQ(told(), " load ready");

        const auto& layer = *skeleton->headerContainer;
        ASSERT_EQ(layer.size(), 1u);
        // The scale is 1024 / 2048 = 0.5, so x is 100 + 1024 * 0.5 = 612 and the size is halved.
        EXPECT_EQ(layer.find("bulb")->bounds(), (Rect{612, 0, 512, 384}))
            << "half the canvas, right of its corner";
        EXPECT_EQ(LampMediator::quarter, (Rect{512, 384, 512, 384}));

        ask(AppEvent::CLEAR_HEADER);
        // The mediator goes before the skin it uses, and the atlas is freed between them.
        EXPECT_EQ(told(), " off lamp-free skin-off cleared");
        EXPECT_EQ(layer.size(), 0u);
    }
}

TEST_F(PluginBootTest, EndsInAKnownState) {
    // Clearing what was never opened is still answered, so whoever waits for the answer isn't left
    // hanging.
    ask(AppEvent::CLEAR_HEADER);
    EXPECT_EQ(told(), " cleared");
    ask(AppEvent::INIT_HEADER);
    // Clearing during the load reports the init as failed and then as cleared. The bundle that
    // completes afterwards finds nobody waiting.
    ask(AppEvent::CLEAR_HEADER);
    bundle(FileBundleToLoadEvent::COMPLETE);
    EXPECT_EQ(told(), " load failed cleared") << "nobody wants it any more";

    ask(AppEvent::INIT_HEADER);
    bundle(FileBundleToLoadEvent::FAILED);
    EXPECT_EQ(told(), " load failed");
    // A failed load does not block the next attempt.
    ask(AppEvent::INIT_HEADER);
    bundle(FileBundleToLoadEvent::COMPLETE);
    EXPECT_EQ(told(), " load lamp on ready");
}

TEST_F(PluginBootTest, FollowsItsRow) {
    // These events differ from the fixture's, so the lamp plugin already in the beans does not
    // answer them.
    constexpr EventType<Event> init("lamp/init"), clear("lamp/clear");
    struct Row {
        const char* what;
        Plugin plugin;
        std::string goes;
        bool isSame, staysThere;
    } rows[] = {
        {"a scene",
         {.init = init, .clear = clear, .isFresh = true, .isScene = true},
         " skin-off off lamp-free cleared",
         false,
         false},
        {"the log-in", {.init = init, .clear = clear, .staysAlive = true}, " cleared", true, true},
    };
    const auto lamp = [&] { return beans.find<LampSkin>(); };
    for (Row& row : rows) {
        row.plugin.cleared = AppEvent::HEADER_CLEARED;
        // The atlas name comes from this function instead of the fixed list, and the atlas must be
        // freed just the same.
        row.plugin.moreAssets = [](const platform::Beans&) { return std::vector<std::string>{"lamp"}; };
        row.plugin.layer = &Skeleton::lobbyContainer;
        row.plugin.isAtBottom = true;
        row.plugin.beans = beansOf<LampSkin, LampMediator>;
        const auto boot = make<PluginBoot>(row.plugin);
        beans.add(boot);
        // Something else has to be in the layer first, or being at the bottom would prove nothing.
        skeleton->lobbyContainer->add<platform::Container>();
        const auto open = [&] {
            ask(init);
            bundle(FileBundleToLoadEvent::COMPLETE, "lamp/init");
            EXPECT_EQ(skeleton->lobbyContainer->children().front(), lamp()->view) << row.what;
            return lamp()->view;
        };
        const auto first = open();
        // Drops the words from opening, and whatever the row before left in the story.
        told();
        ask(clear);
        EXPECT_EQ(told(), row.goes) << row.what;
        EXPECT_FALSE(first->parent()) << row.what;
        EXPECT_EQ(lamp() != nullptr, row.staysThere) << row.what;
        // A scene is built anew with another view; the log-in was only taken out of its layer and
        // returns with the same one.
        EXPECT_EQ(open() == first, row.isSame) << row.what;
        ask(clear);
        // Both rows use the same events, so this boot has to go before the next one is added.
        beans.remove(*boot);
    }
}

TEST_F(PluginBootTest, TakesItsLoadAndItsPartsWithIt) {
    // The beans hold the boot; this pointer keeps it alive after its removal so that it can be
    // added again.
    const auto boot = std::static_pointer_cast<Bean>(beans.find<PluginBoot>()->shared_from_this());
    ask(AppEvent::INIT_HEADER);
    beans.remove(*boot);
    bundle(FileBundleToLoadEvent::COMPLETE);
    EXPECT_EQ(told(), " load failed");

    beans.add(boot);
    ask(AppEvent::INIT_HEADER);
    bundle(FileBundleToLoadEvent::COMPLETE);
    beans.remove(*boot);
    // Removing the boot takes its parts down in the usual order, but no clear was asked for, so
    // none is reported.
    EXPECT_EQ(told(), " load lamp on ready off lamp-free skin-off");
    EXPECT_EQ(skeleton->headerContainer->size(), 0u);
}

TEST_F(PluginBootTest, AnAtlasGoesWithItsLastUser) {
    const auto first = make<LampMediator>(), second = make<LampMediator>();
    // The skin comes first because both mediators inject it. They share one atlas, which is freed
    // only when the second has gone.
    beans.addAll({{make<LampSkin>()}, {first}, {second}});
    told();
    beans.remove(*first);
    beans.remove(*second);
    EXPECT_EQ(told(), " off off lamp-free");
}

} // namespace
