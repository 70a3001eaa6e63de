/*
 * Splits marked text into plain bytes, parts that share a style, icons and link IDs. Read() walks
 * from one "<" to the next and hands what stands before the next ">" to a Reading, which keeps
 * what is open and writes links and icons straight into the result. After a tag that changes the
 * style a new part begins; when a tag is refused, its "<" becomes text. Escape() prepares text so
 * that Read() finds no tags in it.
 */
#include "engine/ui/MarkedText.h"

#include <cstdlib>

#include "engine/objects/Palette.h"

namespace {

// Stands behind a "<" that begins no tag. It has no width and is taken out again.
constexpr std::string_view joiner = "\u2060";

std::string_view Unquoted(std::string_view text) {
    bool isQuoted = text.size() >= 2 && (text[0] == '"' || text[0] == '\'') && text.back() == text[0];
    return isQuoted ? text.substr(1, text.size() - 2) : text;
}

/// Takes "name=value" off a list of them; the value may be quoted.
bool TakePair(std::string_view& rest, std::string_view& name, std::string_view& value) {
    rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size()));
    size_t sign = rest.find('=');
    if (sign == std::string_view::npos) return false;
    name = rest.substr(0, sign);
    rest.remove_prefix(sign + 1);
    bool isQuoted = !rest.empty() && (rest[0] == '"' || rest[0] == '\'');
    size_t end = isQuoted ? rest.find(rest[0], 1) : rest.find(' ');
    // A missing end quote gives npos, to which 1 must not be added, as it would wrap round to 0.
    // The value is then all that remains, with its opening quote.
    end = std::min(end == std::string_view::npos || !isQuoted ? end : end + 1, rest.size());
    value = Unquoted(rest.substr(0, end));
    rest.remove_prefix(end);
    return true;
}

/// What is open at a place of the text. Each kind closes on its own, so tags may cross.
class Reading {
public:
    explicit Reading(MarkedText& text) : m_text(text) {}

    /// False for what is no tag.
    bool Take(std::string_view tag) {
        if (tag == "b") return ++m_bold;
        if (tag == "/b") return Close(m_bold);
        if (tag == "/color") return Close(m_colors);
        if (tag == "/size") return Close(m_sizes);
        if (tag == "/link") return Close(m_links);
        if (tag.starts_with("sprite ")) return TakeIcon(tag.substr(7));
        size_t sign = tag.find('=');
        if (sign == std::string_view::npos) return false;
        std::string_view name = tag.substr(0, sign), value = Unquoted(tag.substr(sign + 1));
        if (name == "color") {
            auto color = Palette::Find(value);
            if (color) m_colors.push_back(*color);
            return color.has_value();
        }
        if (name == "size") {
            // strtof() stops at the sign, so "60%" gives 60. What is no number gives 0 and is
            // refused below.
            float percent = std::strtof(std::string(value).c_str(), nullptr);
            if (!value.ends_with('%') || percent <= 0) return false;
            m_sizes.push_back(percent / 100);
            return true;
        }
        if (name != "link") return false;
        // This is the index of the entry that the next line adds, so the order of the two matters.
        m_links.push_back(static_cast<int>(m_text.links.size()));
        m_text.links.emplace_back(value);
        return true;
    }

    MarkedText::Style style() const {
        MarkedText::Style style;
        if (!m_colors.empty()) style.color = m_colors.back();
        // Nested sizes multiply, so 50% within 50% is 25%, while the innermost colour and link
        // replace the outer ones.
        for (float size : m_sizes) style.size *= size;
        style.isBold = m_bold > 0;
        if (!m_links.empty()) style.link = m_links.back();
        return style;
    }

private:
    // An end without a beginning counts as a tag too and vanishes from the text.
    static bool Close(int& count) {
        if (count > 0) --count;
        return true;
    }
    template <class T>
    static bool Close(std::vector<T>& open) {
        if (!open.empty()) open.pop_back();
        return true;
    }

    bool TakeIcon(std::string_view rest) {
        Ref<Sprite> sprite;
        bool isTinted = false;
        std::string_view name, value;
        while (TakePair(rest, name, value)) {
            if (name == "tint") isTinted = value == "1";
            if (name != "name") continue;
            sprite = Load<Sprite>("icons/" + std::string(value));
            if (!sprite) sprite = Load<Sprite>(std::string(value));
        }
        // Nothing has been added yet, so the refused tag can be shown whole.
        if (!sprite) return false;
        // The size is taken before the placeholder is added, so it is the place of the
        // placeholder's first byte.
        m_text.icons.push_back({m_text.plain.size(), sprite, isTinted});
        m_text.plain += placeOfIcon;
        return true;
    }

    MarkedText& m_text;
    int m_bold = 0;
    std::vector<Color> m_colors;
    std::vector<float> m_sizes;
    std::vector<int> m_links;
};

}  // namespace

void MarkedText::Read(std::string_view text) {
    plain.clear();
    parts.clear();
    icons.clear();
    links.clear();
    Reading reading(*this);
    Style style;
    auto finish = [&] {
        if (plain.size() > (parts.empty() ? 0 : parts.back().end)) parts.push_back({plain.size(), style});
    };
    while (!text.empty()) {
        size_t start = std::min(text.find('<'), text.size());
        plain += text.substr(0, start);
        text.remove_prefix(start);
        if (text.empty()) break;
        if (text.substr(1).starts_with(joiner)) {
            plain += '<';
            text.remove_prefix(1 + joiner.size());
            continue;
        }
        size_t end = text.find('>');
        size_t before = plain.size();
        if (end == std::string_view::npos || !reading.Take(text.substr(1, end - 1))) {
            plain += '<';
            // Only the sign is taken off, so a tag may still begin further on: in "a < <b>c" the
            // first "<" is shown and "<b>" works.
            text.remove_prefix(1);
            continue;
        }
        text.remove_prefix(end + 1);
        if (plain.size() > before) continue;  // an icon
        // `style` is still the one from before the tag, as the finished part needs it. "Hi
        // <b>you</b>" gives parts that end at 3 and 6.
        finish();
        style = reading.style();
    }
    finish();
}

std::string MarkedText::Escape(std::string_view text) {
    std::string escaped;
    for (char letter : text) {
        escaped += letter;
        // Read() takes away just one joiner behind a "<", so text that already had one there comes
        // back unchanged.
        if (letter == '<') escaped += joiner;
    }
    return escaped;
}
