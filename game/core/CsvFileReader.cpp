#include "game/core/CsvFileReader.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "engine/base/Log.h"

namespace {

/// Walks over the text, record by record.
class Scanner {
public:
    explicit Scanner(std::string text) : m_text(std::move(text)) {}

    bool isAtEnd() const { return m_at >= m_text.size(); }
    bool SkipLineEnds() {
        while (!isAtEnd() && IsLineEnd(m_at)) ++m_at;
        return !isAtEnd();
    }
    void SkipLine() {
        while (!IsLineEnd(m_at)) ++m_at;
    }

    /// False for a line that is no record.
    bool ReadRecord(CsvFileReader::Record& record) {
        do {
            if (!ReadField(record)) return false;
        } while (TakeComma());
        return true;
    }

private:
    bool IsLineEnd(size_t at) const {
        return at >= m_text.size() || m_text[at] == '\r' || m_text[at] == '\n';
    }
    bool TakeComma() {
        if (isAtEnd() || m_text[m_at] != ',') return false;
        ++m_at;
        return true;
    }

    bool ReadField(CsvFileReader::Record& record) {
        if (!isAtEnd() && m_text[m_at] == '"') return ReadQuoted(record);
        size_t end = std::min(m_text.find_first_of(",\r\n", m_at), m_text.size());
        record.values.push_back(m_text.substr(m_at, end - m_at));
        m_at = end;
        return true;
    }

    bool ReadQuoted(CsvFileReader::Record& record) {
        std::string value;
        size_t at = m_at + 1;
        for (; at < m_text.size(); ++at) {
            if (m_text[at] == '"' && (at + 1 == m_text.size() || m_text[at + 1] != '"')) break;
            if (m_text[at] == '"') ++at;
            value += m_text[at];
        }
        if (at < m_text.size() && (IsLineEnd(at + 1) || m_text[at + 1] == ',')) {
            record.values.push_back(value);
            m_at = at + 1;
            return true;
        }
        // It may still be open to the end of a line before the next quote.
        while (at > m_at && !IsLineEnd(at)) --at;
        if (at == m_at) return false;
        record.openValues.push_back(m_text.substr(m_at + 1, at - m_at - 1));
        m_at = at;
        return true;
    }

    std::string m_text;
    size_t m_at = 0;
};

}  // namespace

std::vector<CsvFileReader::Record> CsvFileReader::ReadLineCRLF(const std::string& path) {
    std::ifstream stream(path, std::ios::binary);
    if (!stream) throw std::runtime_error(path + " can't be read");
    Scanner scanner(std::string(std::istreambuf_iterator<char>(stream), {}));
    std::vector<Record> records;
    while (scanner.SkipLineEnds()) {
        Record record;
        if (scanner.ReadRecord(record))
            records.push_back(std::move(record));
        else
            scanner.SkipLine();
    }
    return records;
}

std::vector<std::string> CsvFileReader::GetCSVLineElements(const Record& line) {
    for (const std::string& value : line.openValues)
        Log::Error("ERROR - Open ended quoted value: {0}", value);
    return line.values;
}
