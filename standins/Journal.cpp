/*
 * Passes each entry to the living readers and to a log file. Add stamps the entry, copies it to
 * the readers and queues it under the mutex; the writer thread takes the queue and appends a line
 * per entry.
 */
#include "standins/Journal.h"

#include "engine/base/JsonText.h"
#include "engine/base/Log.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"

static const Known<Journal> known("Journal");

Ref<Journal> Journal::m_instance;

namespace {

std::vector<Journal::Reader*> readers;

std::string Line(const Journal::Entry& entry) {
    std::string line =
        JsonText(ValueMap{{"time", entry.time}, {"service", entry.service}, {"operation", entry.operation}});
    // Drops the closing brace so that the nested maps can follow; the last line puts it back.
    line.pop_back();
    line += ",\"arguments\":" + JsonText(entry.arguments);
    if (entry.properties.size() > 0) line += ",\"properties\":" + JsonText(entry.properties);
    if (entry.userProperties.size() > 0) line += ",\"userProperties\":" + JsonText(entry.userProperties);
    return line + "}\n";
}

}  // namespace

Journal::Reader::Reader() {
    readers.push_back(this);
}

Journal::Reader::~Reader() {
    std::erase(readers, this);
}

std::vector<Journal::Entry> Journal::Reader::Of(std::string_view service, std::string_view operation) const {
    std::vector<Entry> found;
    for (const Entry& entry : entries)
        if (entry.service == service && entry.operation == operation) found.push_back(entry);
    return found;
}

void Journal::OnCreate() {
    m_instance = this;
    m_writer = std::jthread([this](std::stop_token stop) { WriteAll(stop); });
}

void Journal::OnDestroy() {
    // Assigning an empty thread requests the stop and joins, so this blocks until WriteAll has
    // returned.
    m_writer = {};
}

void Journal::Add(Entry entry) {
    entry.time = Clock::UtcMilliseconds();
    for (Reader* reader : readers) reader->entries.push_back(entry);
    // Readers get their copy even where no journal exists.
    if (!m_instance) return;
    std::lock_guard lock(m_instance->m_mutex);
    m_instance->m_unwritten.push_back(std::move(entry));
    m_instance->m_added.notify_one();
}

void Journal::WriteAll(std::stop_token stop) {
    std::unique_lock lock(m_mutex);
    // After a stop request the wait still returns true while entries are queued, so the rest is
    // written before the loop ends.
    while (m_added.wait(lock, stop, [this] { return !m_unwritten.empty(); })) {
        // Taking the whole queue lets the lock go during the writing, so Add doesn't wait for the
        // disk.
        std::vector<Entry> entries = std::exchange(m_unwritten, {});
        lock.unlock();
        for (const Entry& entry : entries) Write(entry);
        entries.clear();
        lock.lock();
    }
}

void Journal::Write(const Entry& entry) {
    // The size is checked before the line is added: at 1,999,999 bytes one more still goes in, and
    // the next entry causes the rename.
    bool hasRoom = DataFolder::Size(file) < fullSize || DataFolder::Rename(file, olderFile);
    if (hasRoom && DataFolder::Append(file, Line(entry))) return;
    // Logs the first failure only; later entries are still tried.
    if (!std::exchange(m_hasFailed, true))
        Log::Error("{0}/{1} can't be written; the game goes on without it", DataFolder::path(), file);
}
