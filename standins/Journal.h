#pragma once

#include <condition_variable>
#include <cstdint>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/base/Value.h"
#include "engine/objects/Component.h"

/// All that the outside services would have been told: a line for each call in "services.jsonl" of the data
/// folder. A thread of its own writes it.
class Journal : public Component {
public:
    static constexpr const char* file = "services.jsonl";
    /// What the file becomes when it is full.
    static constexpr const char* olderFile = "services.old.jsonl";
    static constexpr size_t fullSize = 2'000'000;

    struct Entry {
        std::string service;
        std::string operation;
        ValueMap arguments;
        // Of events
        ValueMap properties;
        ValueMap userProperties;

        int64_t time = 0;  // milliseconds since 1970, UTC
    };

    /// Has every entry that is added while it lives.
    class Reader {
    public:
        Reader();
        ~Reader();
        Reader(const Reader&) = delete;

        std::vector<Entry> Of(std::string_view service, std::string_view operation) const;

        std::vector<Entry> entries;
    };

    /// On the main thread.
    static void Add(Entry entry);

    void OnCreate() override;
    /// Leaves nothing unwritten.
    void OnDestroy() override;

private:
    void WriteAll(std::stop_token stop);
    void Write(const Entry& entry);

    std::mutex m_mutex;
    std::condition_variable_any m_added;
    std::vector<Entry> m_unwritten;
    bool m_hasFailed = false;  // the writer's own
    std::jthread m_writer;

    static Ref<Journal> m_instance;
};
