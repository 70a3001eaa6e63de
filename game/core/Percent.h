#pragma once

#include <charconv>
#include <iterator>
#include <string>

/// A share in hundredths. Seven digits leave out what a float can't hold: 0.15 is "15", 0.125 is "12.5".
inline std::string Percent(float share) {
    char text[24];
    return {text, std::to_chars(text, std::end(text), share * 100, std::chars_format::general, 7).ptr};
}
