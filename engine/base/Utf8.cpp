/*
 * Reads and writes UTF-8 letter by letter. Next does the decoding and checking, and the other
 * readers loop over it until the text is empty, so they agree on what a letter is and how broken
 * bytes count. Views handed back point into the caller's text.
 */
#include "engine/base/Utf8.h"

#include <cstdint>

static constexpr char32_t broken = 0xfffd;

char32_t Utf8::Next(std::string_view& text) {
    auto first = static_cast<uint8_t>(text[0]);
    // The high bits of the first byte tell the length; 0 marks a byte that can't begin a letter,
    // such as 0x80.
    size_t size = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    char32_t letter = size == 1 ? first : first & (0x7fu >> size);
    bool isWhole = size > 0 && size <= text.size();
    for (size_t i = 1; isWhole && i < size; ++i) {
        auto next = static_cast<uint8_t>(text[i]);
        isWhole = next >> 6 == 2;
        letter = letter << 6 | (next & 63);
    }
    // Nothing may be written longer than it needs, nor name half a pair.
    constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    if (!isWhole || letter < least[size] || letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000)) {
        // Only one byte goes, so the next call tries again right after it and a whole letter there
        // is kept.
        text.remove_prefix(1);
        return broken;
    }
    text.remove_prefix(size);
    return letter;
}

void Utf8::Append(std::string& text, char32_t letter) {
    if (letter < 0x80) {
        text += static_cast<char>(letter);
        return;
    }
    // Counts the bytes after the head. U+20AC takes 2: the head is 0xe0 | 2 = 0xe2, then 0x82 and
    // 0xac follow.
    int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    constexpr uint8_t heads[] = {0, 0xc0, 0xe0, 0xf0};
    text += static_cast<char>(heads[more] | letter >> (6 * more));
    while (more-- > 0) text += static_cast<char>(0x80 | (letter >> (6 * more) & 63));
}

std::u32string Utf8::Letters(std::string_view text) {
    std::u32string letters;
    while (!text.empty()) letters += Next(text);
    return letters;
}

size_t Utf8::Utf16Length(std::string_view text) {
    size_t length = 0;
    while (!text.empty()) length += Next(text) > 0xffff ? 2 : 1;
    return length;
}

std::string_view Utf8::Utf16Start(std::string_view text, size_t length) {
    std::string_view rest = text;
    while (!rest.empty()) {
        std::string_view after = rest;
        size_t units = Next(after) > 0xffff ? 2 : 1;
        // A letter of two units that no longer fits is left out whole.
        if (units > length) break;
        length -= units;
        rest = after;
    }
    return text.substr(0, text.size() - rest.size());
}

std::string_view Utf8::WithoutLast(std::string_view text) {
    std::string_view rest = text;
    size_t last = 0;
    while (!rest.empty()) {
        last = text.size() - rest.size();
        Next(rest);
    }
    return text.substr(0, last);
}

std::string Utf8::Repaired(std::string_view text) {
    std::string repaired;
    while (!text.empty()) Append(repaired, Next(text));
    return repaired;
}

std::string Utf8::AsciiLower(std::string_view text) {
    std::string lower(text);
    // Bytes of longer letters lie outside A to Z, so going byte by byte leaves them whole.
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return lower;
}
