#pragma once

#include <cstdint>
#include <ostream>
#include <string_view>

namespace platform {

/// What a type constant knows: its text (equal texts are one type) and a mask that the platform never reads.
class EventKind {
public:
    template <class... Masks> explicit EventKind(std::string_view text, Masks... masks)
        : id_(idOf(text)), mask_((std::uint64_t{0} | ... | std::uint64_t{masks})) {}

    std::string_view text() const;
    std::uint32_t id() const { return id_; }
    std::uint64_t mask() const { return mask_; }
    bool operator==(const EventKind& other) const { return id_ == other.id_; }

private:
    static std::uint32_t idOf(std::string_view text);

    std::uint32_t id_;
    std::uint64_t mask_;
};

/// The constant of one event type. It knows its event's class, so that only a fitting handler compiles.
template <class E> class EventType : public EventKind {
public:
    using EventKind::EventKind;
};

/// Something that happened, or is asked for. Derived events add what they carry; logs show only the type.
class Event {
public:
    explicit Event(const EventKind& kind) : kind_(kind) {}
    virtual ~Event() = default;

    const EventKind& kind() const { return kind_; }
    std::string_view type() const { return kind_.text(); }
    bool is(const EventKind& kind) const { return kind_ == kind; }

    /// No listener after the running one hears of it.
    void stop() const { stopped_ = true; }
    bool stopped() const { return stopped_; }

private:
    EventKind kind_;
    mutable bool stopped_ = false;
};

inline std::ostream& operator<<(std::ostream& out, const Event& event) { return out << event.type(); }

} // namespace platform
