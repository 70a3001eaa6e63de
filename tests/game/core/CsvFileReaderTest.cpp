/*
 * Writes a text to a file, reads it back record by record and splits each record into its values.
 * The cases fix how quotes, empty values and the line ends \n, \r\n and \r are understood.
 */
#include "game/core/CsvFileReader.h"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/files/DataFolder.h"
#include "tests/HeardLog.h"

using Rows = std::vector<std::vector<std::string>>;

static Rows Read(const std::string& text) {
    // Binary mode keeps the line ends exactly as the case gives them.
    std::string path = DataFolder::path() + "/table.csv";
    std::ofstream(path, std::ios::binary) << text;
    Rows rows;
    for (auto& line : CsvFileReader::ReadLineCRLF(path))
        rows.push_back(CsvFileReader::GetCSVLineElements(line));
    return rows;
}

TEST(CsvFileReaderTest, UnderstandsQuotesCommasAndLineEnds) {
    // A blank line gives no row, a doubled quote stands for one, and a line break within quotes
    // belongs to the value. Text behind a closing quote costs the whole row.
    const std::pair<std::string, Rows> cases[] = {{"a,b,c\n", {{"a", "b", "c"}}},
                                                  {"a,,c\r\n\r\nd,", {{"a", "", "c"}, {"d", ""}}},
                                                  {"\"x,y\"\"\",z", {{"x,y\"", "z"}}},
                                                  {"\"two\nlines\",1\r2", {{"two\nlines", "1"}, {"2"}}},
                                                  {"a\"b", {{"a\"b"}}},
                                                  {"\"a\"b,c\nd", {{"d"}}},
                                                  {"\"\",\"\"", {{"", ""}}},
                                                  {"", {}}};
    for (auto& [text, rows] : cases) EXPECT_EQ(Read(text), rows) << text;
}

TEST(CsvFileReaderTest, TellsOfQuotesThatNeverClose) {
    HeardLog log;
    // The values before the open quote are kept, while the open one is dropped and told in the
    // log.
    EXPECT_EQ(Read("a,\"b"), (Rows{{"a"}}));
    EXPECT_THAT(log.lines, testing::ElementsAre("ERROR - Open ended quoted value: b"));
}
