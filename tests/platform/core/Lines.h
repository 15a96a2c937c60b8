/*
 * Collects log messages in a string for as long as the object lives, so that a test can compare
 * them.
 */
#pragma once

#include "platform/core/Log.h"

/// What is logged while it lives, one "warn category message" a line.
struct Lines final : platform::LogTarget {
    explicit Lines(platform::Level threshold, std::string filter = "*")
        : LogTarget({std::move(filter)}, threshold) {
        // The pointer has an empty owner, so the registry never deletes this object; the
        // destructor must take it out again.
        platform::addLogTarget({std::shared_ptr<void>(), this});
    }
    ~Lines() override { platform::removeLogTarget(*this); }
    void write(platform::Level level, std::string_view category, std::string_view message) override {
        last = message;
        text.append(nameOf(level)).append(" ").append(category).append(" ").append(message).append("\n");
    }
    std::string text, last;
};
