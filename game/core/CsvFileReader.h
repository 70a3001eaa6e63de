#pragma once

#include <string>
#include <vector>

/// Reads tables whose fields are separated by commas. A field in quotes may hold commas, line breaks and,
/// twice each, quotes.
class CsvFileReader {
public:
    struct Record {
        std::vector<std::string> values;
        std::vector<std::string> openValues;  // fields whose quotes never close
    };

    /// Empty and malformed lines are left out. Throws when there is no such file.
    static std::vector<Record> ReadLineCRLF(const std::string& path);
    /// Without fields that never close, which are reported.
    static std::vector<std::string> GetCSVLineElements(const Record& line);
};

/// What whoever fetches translations calls it.
namespace CSVUtils {
using RegExCSVFileReader = CsvFileReader;
}
