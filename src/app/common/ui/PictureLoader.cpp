/*
 * Shows pictures from the network as parts of one shared texture. A new address first withdraws
 * the loader from the manager, then registers it again: a slot that holds the address serves it at
 * once, otherwise the loader waits while the address is queued. Each finished download frees its
 * place in loading_, fills an unused slot and serves the loaders that wait for it. The slots' use
 * counts decide what may be overwritten and how many downloads may run.
 */
#include "src/app/common/ui/PictureLoader.h"

#include "platform/display/Container.h"

namespace bingo {

namespace {
const platform::Texture& whiteSquare() {
    static const auto texture =
        platform::Texture::ofColor(PictureLoaderManager::PIC_SIZE, PictureLoaderManager::PIC_SIZE, 0xFFFFFF);
    return texture;
}
} // namespace

PictureLoader::PictureLoader() : Image(whiteSquare()) {}

void PictureLoader::setPicURL(std::string address) {
    auto* manager = PictureLoaderManager::getInstance();
    // The manager keeps plain pointers, so the old entry must go before a new one is made. The
    // destructor comes through here too, with an empty address, and leaves no pointer behind.
    if (manager) manager->removePictureLoader(*this);
    address_ = std::move(address);
    setTexture(whiteSquare());
    if (manager && !address_.empty()) manager->addPicture(*this);
}

PictureLoaderManager::PictureLoaderManager() {
    instance_ = this;
    for (int i = 0; auto& slot : slots_) {
        // 512 / 50 gives 10 columns, so slot 23 lies at x 150, y 100.
        slot.place = {i % COLUMNS * double{PIC_SIZE}, i / COLUMNS * double{PIC_SIZE}, PIC_SIZE, PIC_SIZE};
        ++i;
    }
}

PictureLoaderManager::~PictureLoaderManager() {
    // A manager made later may have taken over instance_, which must then stay.
    if (instance_ == this) instance_ = nullptr;
}

void PictureLoaderManager::addPicture(PictureLoader& image) {
    const std::string& address = image.picURL();
    // A slot with no uses left still matches, so its picture returns without a download.
    const auto held = std::ranges::find(slots_, address, &Slot::address);
    if (held != slots_.end()) return give(image, *held);
    waitingList_.push_back(&image);
    ask(address);
}

void PictureLoaderManager::removePictureLoader(PictureLoader& image) {
    std::erase(waitingList_, &image);
    if (const auto node = displayedPictureLoaders_.extract(&image)) --node.mapped()->uses;
}

void PictureLoaderManager::loadMissing() {
    for (const PictureLoader* image : waitingList_) ask(image->picURL());
}

void PictureLoaderManager::ask(const std::string& address) {
    // Several loaders with one address share one download.
    if (!loading_.contains(address) && std::ranges::count(queue_, address) == 0) queue_.push_back(address);
    loadNext();
}

void PictureLoaderManager::give(PictureLoader& image, Slot& slot) {
    ++slot.uses;
    displayedPictureLoaders_[&image] = &slot;
    image.setTexture(texture_.texture().part(slot.place, slot.address));
}

void PictureLoaderManager::loadNext() {
    // Downloads never outnumber the unused slots: with two left, only two run at once.
    const auto places = static_cast<std::size_t>(std::ranges::count(slots_, 0, &Slot::uses));
    while (loading_.size() < std::min(places, std::size_t{3}) && !queue_.empty()) {
        const std::string address = std::move(queue_.front());
        queue_.pop_front();
        // Who asked for it may have gone.
        if (std::ranges::count(waitingList_, address, &PictureLoader::picURL)) load(address);
    }
}

void PictureLoaderManager::load(const std::string& address) {
    loading_.insert(address);
    keep(http->download(address, [this, address](const platform::HttpAnswer& answer) {
        if (!answer.ok()) {
            logger().error("PictureLoaderManager.ioErrorHandler : {0} {1} {2}", address, answer.status,
                           answer.error);
            return finish(address, {});
        }
        platform::Picture::decodeLater({answer.body.begin(), answer.body.end()}, address,
                                       [this, address, alive = weak_from_this()](const auto& picture) {
                                           // Decoding may end after the manager is gone, so the
                                           // weak pointer is asked before any member is touched.
                                           if (!alive.expired()) finish(address, picture);
                                       });
    }));
}

void PictureLoaderManager::finish(const std::string& address, const platform::Picture& picture) {
    loading_.erase(address);
    // The slot must be looked for again, as addPicture() may have taken unused ones during the
    // download. With no slot or no picture, the loaders stay in waitingList_, and loadMissing()
    // can ask again.
    if (const auto free = std::ranges::find(slots_, 0, &Slot::uses); picture && free != slots_.end()) {
        free->address = address;
        draw(picture, free->place);
        // Runs over a copy, because the loop erases from the list itself.
        for (auto* image : std::vector(waitingList_)) {
            if (image->picURL() != address) continue;
            std::erase(waitingList_, image);
            give(*image, *free);
        }
    }
    loadNext();
}

void PictureLoaderManager::draw(const platform::Picture& picture, const platform::Rect& place) const {
    // The ground hides what was there before.
    const auto stamp = make<platform::Container>();
    stamp->add<platform::Image>(whiteSquare())->setPlace(place);
    stamp->add<platform::Image>(platform::Texture(picture))->setPlace(place);
    texture_.draw(*stamp);
}

} // namespace bingo
