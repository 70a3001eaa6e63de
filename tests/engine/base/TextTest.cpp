/*
 * Checks the small types that turn bytes, identifiers, letters and mixed values into text and
 * back. The tests share no state, and each compares with results written out by hand. Wrong input
 * is part of the tables: decoding and parsing answer it with nullopt, while Utf8::Repaired puts
 * replacement letters in its place.
 */
#include <gtest/gtest.h>

#include "engine/base/Base64.h"
#include "engine/base/Guid.h"
#include "engine/base/Utf8.h"
#include "engine/base/Value.h"

namespace {

TEST(Base64Test, CarriesAnyBytes) {
    const std::pair<std::string, std::string> table[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xff\xfe", 3), "AP/+"}};
    for (auto& [bytes, text] : table) {
        EXPECT_EQ(Base64::Encode(bytes), text);
        EXPECT_EQ(Base64::Decode(text), bytes);
    }
    // Padding must be complete and stand at the very end, so "Zg" is refused as well as two padded
    // pieces in a row.
    for (const char* wrong : {"Zg", "Zg=", "Z===", "Zg==Zg==", "Zm9*", "===="})
        EXPECT_EQ(Base64::Decode(wrong), std::nullopt) << wrong;
}

TEST(GuidTest, IsWrittenInBothOrders) {
    std::array<uint8_t, 16> bytes;
    for (uint8_t i = 0; i < 16; ++i) bytes[i] = i;
    // The mixed order stores the first three groups with their lowest byte first: bytes 00 01 02
    // 03 are written as 03020100. The last eight bytes keep their order.
    Guid guid = Guid::FromMixed(bytes);
    EXPECT_EQ(guid.Text(), "03020100-0504-0706-0809-0a0b0c0d0e0f");
    EXPECT_EQ(guid.Mixed(), bytes);
    EXPECT_EQ(Guid::Parse("030201000504-0706-08090A0B0C0D0E0F"), guid);
    EXPECT_EQ(Guid::Parse("03020100-0504-0706-0809-0a0b0c0d0e0"), std::nullopt);
    EXPECT_NE(Guid::New(), Guid::New());
}

TEST(Utf8Test, CountsAndCutsWholeLetters) {
    std::string text = "aß€😀";
    EXPECT_EQ(Utf8::Letters(text), U"aß€😀");
    // The first three letters take one UTF-16 unit each and the last takes two. A cut at 4 would
    // split that pair, so the whole letter is left out.
    EXPECT_EQ(Utf8::Utf16Length(text), 5u);
    EXPECT_EQ(Utf8::Utf16Start(text, 4), "aß€");
    EXPECT_EQ(Utf8::Utf16Start(text, 5), text);
    EXPECT_EQ(Utf8::WithoutLast(text), "aß€");
    EXPECT_EQ(Utf8::WithoutLast(""), "");
    // Cut off, overlong, half a pair, beyond the last letter.
    for (const char* broken : {"\xe2\x82", "\xc0\xaf", "\xed\xa0\x80", "\xf4\x90\x80\x80", "\xff"}) {
        std::string repaired = Utf8::Repaired(std::string(broken) + "a");
        // Each byte of the broken sequence becomes one replacement letter, and the "a" behind it
        // must survive.
        EXPECT_EQ(Utf8::Letters(repaired), std::u32string(std::string_view(broken).size(), U'\uFFFD') + U'a');
    }
}

TEST(ValueTest, KeepsItsTypesApart) {
    ValueMap map = {{"first", 5}, {"second", 5.0f}};
    map["third"] = int64_t{5};
    map["first"] = "five";
    map["fourth"] = Guid::Parse("03020100-0504-0706-0809-0a0b0c0d0e0f").value();
    // Naming a key is enough to create an entry without a value. That makes five, and four after
    // the removal below.
    map["fifth"];
    std::string all;
    for (auto& [key, value] : map) all += key + "=" + value.Text() + " ";
    EXPECT_EQ(all, "first=five second=5 third=5 fourth=03020100-0504-0706-0809-0a0b0c0d0e0f fifth= ");
    EXPECT_NE(*map.Find("second"), *map.Find("third"));
    // The entry was stored as int64_t, and asking for another type gives null instead of
    // converting.
    EXPECT_EQ(map.Find("third")->Get<int32_t>(), nullptr);
    EXPECT_EQ(Value(true).Text() + Value(0.1).Text(), "True0.1");
    map.Remove("second");
    EXPECT_EQ(map.Find("second"), nullptr);
    EXPECT_EQ(map.size(), 4u);
}

}  // namespace
