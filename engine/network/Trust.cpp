/*
 * Keeps the list of extra certificates that connections accept. A `Trust` object enters a pointer
 * to its text when made and removes it when destroyed; `All` joins the texts that are listed at
 * that moment with the contents of the `--trust` file. One mutex guards the list.
 */
#include "engine/network/Trust.h"

#include <fstream>
#include <iterator>
#include <mutex>
#include <vector>

#include "engine/base/Log.h"
#include "engine/device/Option.h"

namespace {

const Option file("--trust", "FILE", "also trusts the certificate in this file");

struct State {
    std::mutex mutex;
    std::vector<const std::string*> trusted;
};

State& Shared() {
    static State* state = new State;
    return *state;
}

/// Read each time, since a server at home writes a new one whenever it starts.
std::string FromFile() {
    if (!file.isGiven()) return "";
    std::ifstream in(file.text());
    std::string text(std::istreambuf_iterator<char>(in), {});
    if (text.find("-----BEGIN CERTIFICATE-----") != std::string::npos) return text;
    Log::In("network").Error("there is no certificate in {0}", file.text());
    return "";
}

}  // namespace

Trust::Trust(std::string certificates) : m_certificates(std::move(certificates)) {
    std::lock_guard lock(Shared().mutex);
    Shared().trusted.push_back(&m_certificates);
}

Trust::~Trust() {
    std::lock_guard lock(Shared().mutex);
    // Found by address, so another object with the same text stays.
    std::erase(Shared().trusted, &m_certificates);
}

std::string Trust::All() {
    // Read before locking, so that a slow disk holds up nobody else.
    std::string all = FromFile();
    std::lock_guard lock(Shared().mutex);
    for (const std::string* certificates : Shared().trusted) all.append("\n").append(*certificates);
    return all;
}
