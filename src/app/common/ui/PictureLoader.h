#pragma once

#include "platform/display/Image.h"
#include "platform/display/RenderTexture.h"
#include "platform/net/Http.h"
#include "src/shared/framework/BaseController.h"

#include <array>
#include <deque>
#include <set>

namespace bingo {

/// A player's picture from the network: `add<PictureLoader>()->setPicURL(friend.picture)`. It is a white
/// square until the picture has come.
class PictureLoader final : public platform::Image {
public:
    PictureLoader();
    ~PictureLoader() override { setPicURL({}); }

    const std::string& picURL() const { return address_; }
    void setPicURL(std::string address);

private:
    std::string address_;
};

/// Fetches the pictures, three at a time, and draws them side by side into one texture. When that is full,
/// the others aren't fetched: they wait until a place is free and somebody asks for a picture.
class PictureLoaderManager final : public BaseController {
public:
    static constexpr int TEXTURE_SIZE = 512, PIC_SIZE = 50, COLUMNS = TEXTURE_SIZE / PIC_SIZE;

    PictureLoaderManager();
    ~PictureLoaderManager() override;
    /// None while there is no program around the pictures.
    static PictureLoaderManager* getInstance() { return instance_; }

    void addPicture(PictureLoader& image);
    void removePictureLoader(PictureLoader& image);
    /// Asks again for pictures that couldn't be had. For screens that show the same ones once more.
    void loadMissing();

private:
    /// A part of the texture. It keeps its picture until another one needs the room.
    struct Slot {
        std::string address;
        int uses = 0;
        platform::Rect place;
    };

    void ask(const std::string& address);
    void loadNext();
    void load(const std::string& address);
    void finish(const std::string& address, const platform::Picture& picture);
    void draw(const platform::Picture& picture, const platform::Rect& place) const;
    void give(PictureLoader& image, Slot& slot);

    static inline PictureLoaderManager* instance_ = nullptr;

    Inject<platform::Http> http{this};
    platform::RenderTexture texture_{TEXTURE_SIZE, TEXTURE_SIZE};
    std::array<Slot, COLUMNS * COLUMNS> slots_;
    std::map<PictureLoader*, Slot*> displayedPictureLoaders_;
    std::vector<PictureLoader*> waitingList_;
    std::deque<std::string> queue_;
    std::set<std::string> loading_;
};

} // namespace bingo
