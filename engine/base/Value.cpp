/*
 * Turns whichever alternative the variant holds into text: nothing for the empty one, the GUID's
 * own text, and Format for the rest.
 */
#include "engine/base/Value.h"

#include "engine/base/Format.h"

std::string Value::Text() const {
    return std::visit(
        [](const auto& own) -> std::string {
            using V = std::decay_t<decltype(own)>;
            if constexpr (std::is_same_v<V, std::monostate>)
                return "";
            else if constexpr (std::is_same_v<V, ::Guid>)
                return own.Text();
            else
                return Format("{0}", own);
        },
        m_value);
}
