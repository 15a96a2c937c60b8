#pragma once

#include "platform/core/Bean.h"

namespace platform {

/// A bean and, where types repeat, the name it is asked for by.
struct BeanEntry {
    template <class B> BeanEntry(std::shared_ptr<B> bean, std::string name = {})
        : bean(std::move(bean)), name(std::move(name)) {}
    std::shared_ptr<Bean> bean;
    std::string name;
};

/// The container: holds the program's parts in the order they were added, and carries their common bus.
class Beans {
public:
    Beans() = default;
    /// The program's end: everything stops and goes, last added first, and no hook is called.
    ~Beans();
    Beans(const Beans&) = delete;

    Dispatcher& events() { return events_; }

    /// Injects, then calls postConstruct, before it returns. A bean already held stays as it is; one
    /// that can't be given what it needs, or whose hook throws, stays outside.
    void add(std::shared_ptr<Bean> bean, std::string name = {});
    /// All present first, then all injected, then the hooks in list order, so that they may need each other.
    void addAll(std::vector<BeanEntry> entries);
    /// Calls preDestroy, ends what the bean has going, and lets it go. The bean may be added again.
    void remove(const Bean& bean);
    bool holds(const Bean& bean) const;

    template <class T> T* find(std::string_view name = {}) const {
        for (const auto& entry : entries_)
            if (name.empty() || entry.name == name)
                if (auto* fitting = dynamic_cast<T*>(entry.bean.get())) return fitting;
        return nullptr;
    }

private:
    void inject(Bean& bean);

    Dispatcher events_;
    std::vector<BeanEntry> entries_;
};

} // namespace platform
