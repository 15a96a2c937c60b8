#pragma once

#include <cstdint>
#include <ostream>
#include <string_view>

namespace platform {

/// What a type constant knows: its text (equal texts are one type) and a mask that the platform never reads.
class EventKind {
public:
    /// The text is a literal: events keep a view of it.
    template <class... Masks> constexpr explicit EventKind(std::string_view text, Masks... masks)
        : text_(text), mask_((std::uint64_t{0} | ... | std::uint64_t{masks})) {
        for (const char letter : text) id_ = (id_ ^ static_cast<unsigned char>(letter)) * 1099511628211u;
    }

    constexpr std::string_view text() const { return text_; }
    constexpr std::uint64_t id() const { return id_; }
    constexpr std::uint64_t mask() const { return mask_; }
    constexpr bool operator==(const EventKind& other) const { return id_ == other.id_; }

private:
    std::string_view text_;
    std::uint64_t id_ = 14695981039346656037u;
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

/// An event that carries one value: `static constexpr EventType<DataEvent<double>> PROGRESS{"progress"};`
template <class T> class DataEvent final : public Event {
public:
    DataEvent(const EventType<DataEvent>& type, T data) : Event(type), data(std::move(data)) {}
    const T data;
};

} // namespace platform
