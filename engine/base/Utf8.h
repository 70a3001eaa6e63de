#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// Texts are UTF-8 everywhere. Broken bytes count as the letter U+FFFD each.
namespace Utf8 {
/// Takes the first letter off a text that isn't empty.
char32_t Next(std::string_view& text);
void Append(std::string& text, char32_t letter);
std::u32string Letters(std::string_view text);
/// As many services count: letters beyond U+FFFF are two.
size_t Utf16Length(std::string_view text);
/// The beginning, at most so many UTF-16 units long.
std::string_view Utf16Start(std::string_view text, size_t length);
/// Without the last letter.
std::string_view WithoutLast(std::string_view text);
/// With every broken byte replaced.
std::string Repaired(std::string_view text);
/// A to Z become a to z; all else stays.
std::string AsciiLower(std::string_view text);

}  // namespace Utf8
