#pragma once

#include "platform/core/Handlers.h"

#include <span>
#include <unordered_map>

namespace platform {

/// A value that tells its watchers the new and the old one, only when it really changes.
template <class T> class Observable {
public:
    Observable() = default;
    Observable(T value) : value_(std::move(value)) {}
    Observable(const Observable&) = delete;

    const T& get() const { return value_; }
    operator const T&() const { return value_; }
    const T& operator->() const { return value_; }

    Observable& operator=(T value) {
        if (value == value_) return *this;
        const T old = std::exchange(value_, std::move(value));
        changed.tell(T(value_), old);
        return *this;
    }
    void setSilently(T value) { value_ = std::move(value); }

    Handlers<T, T> changed;

private:
    T value_{};
};

enum class ListNotice { Added, Removed, Reset, Refreshed, ItemChanged };

/// What happened to a list, to which items, and where the first of them stands (or stood).
template <class T> struct ListChange {
    ListNotice what;
    std::span<const T> items = {};
    std::size_t at = 0;
};

/// An ordered list that tells each change once.
template <class T> class ObservableList {
public:
    ObservableList() = default;
    ObservableList(const ObservableList&) = delete;
    virtual ~ObservableList() = default;

    const std::vector<T>& items() const { return items_; }
    std::size_t size() const { return items_.size(); }
    bool empty() const { return items_.empty(); }
    const T& operator[](std::size_t at) const { return items_.at(at); }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

    void add(T item) { insert(items_.size(), std::move(item)); }
    void insert(std::size_t at, T item) {
        at = std::min(at, items_.size());
        const T added = *items_.insert(items_.begin() + static_cast<std::ptrdiff_t>(at), std::move(item));
        entered(added);
        changed.tell({ListNotice::Added, {&added, 1}, at});
    }
    bool remove(const T& item) {
        const auto found = std::find(items_.begin(), items_.end(), item);
        if (found == items_.end()) return false;
        const std::size_t at = static_cast<std::size_t>(found - items_.begin());
        const T gone = std::move(*found);
        items_.erase(found);
        left(gone);
        changed.tell({ListNotice::Removed, {&gone, 1}, at});
        return true;
    }
    /// Replaces the whole content. An empty list that stays empty tells nothing.
    void reset(std::vector<T> items = {}) {
        if (items.empty() && items_.empty()) return;
        for (const T& gone : std::exchange(items_, std::move(items))) left(gone);
        for (const T& added : items_) entered(added);
        changed.tell({ListNotice::Reset});
    }
    /// Tells watchers to read the list again.
    void refresh() const { changed.tell({ListNotice::Refreshed}); }

    Handlers<ListChange<T>> changed;

protected:
    virtual void entered(const T&) {}
    virtual void left(const T&) {}

private:
    std::vector<T> items_;
};

/// A list of shared records that also passes on the changes of its items' fields. An item names the values
/// to follow by `void eachChange(visit)`, which calls visit(value) for every observable field.
template <class T> class ObservableItems final : public ObservableList<std::shared_ptr<T>> {
public:
    ~ObservableItems() override {
        for (const auto& item : this->items()) left(item);
    }

protected:
    void entered(const std::shared_ptr<T>& item) override {
        auto& ties = ties_[item.get()];
        item->eachChange([&](auto& value) {
            ties.push_back(value.changed.add([this, raw = item.get()](const auto&...) {
                const auto& items = this->items();
                const auto at =
                    std::find_if(items.begin(), items.end(), [&](auto& held) { return held.get() == raw; });
                const std::shared_ptr<T> changedItem = *at;
                this->changed.tell({ListNotice::ItemChanged,
                                    {&changedItem, 1},
                                    static_cast<std::size_t>(at - items.begin())});
            }));
        });
    }
    void left(const std::shared_ptr<T>& item) override {
        if (const auto node = ties_.extract(item.get()))
            for (const auto& tie : node.mapped()) tie->end();
    }

private:
    std::unordered_map<const T*, std::vector<std::shared_ptr<Tie>>> ties_;
};

} // namespace platform
