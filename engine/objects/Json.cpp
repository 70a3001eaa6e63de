#include "engine/objects/Json.h"

#include <nlohmann/json.hpp>

namespace {

/// Copying, comparing and writing a value take one call for each level, and the stack is short.
constexpr int deepest = 64;

bool IsTooDeep(std::string_view text) {
    int depth = 0;
    bool isInText = false;
    for (size_t i = 0; i < text.size(); ++i) {
        char sign = text[i];
        if (sign == '"')
            isInText = !isInText;
        else if (isInText)
            i += sign == '\\';
        else if (sign == ']' || sign == '}')
            --depth;
        else if ((sign == '[' || sign == '{') && ++depth > deepest)
            return true;
    }
    return false;
}

}  // namespace

Json ParseJson(std::string_view text) {
    if (IsTooDeep(text)) return Json(Json::value_t::discarded);
    return Json::parse(text, nullptr, false);
}
