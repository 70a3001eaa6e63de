/*
 * Edits SVG as text, without an XML parser. The constructor finds the root tag and its end and
 * reads the viewBox; Groups and Origin look up groups by id, and Text and Recoloured make new
 * drawings from the stored text. The three offsets into that text hold because no method here
 * changes it after construction.
 */
#include "tools/makecontent/Drawing.h"

#include <algorithm>
#include <cmath>
#include <regex>
#include <sstream>
#include <stdexcept>

namespace {

std::string Attribute(const std::string& tag, const std::string& name) {
    std::smatch found;
    // The space before the name keeps "width" from being found in "stroke-width". A missing
    // attribute gives an empty string, just like an empty one.
    return std::regex_search(tag, found, std::regex("\\s" + name + "\\s*=\\s*[\"']([^\"']*)[\"']"))
               ? found[1].str()
               : "";
}

std::vector<double> Numbers(std::string text) {
    std::ranges::replace(text, ',', ' ');
    std::istringstream words(text);
    std::vector<double> numbers;
    // Stops at the first word that is no number and returns what came before it.
    for (double number; words >> number;) numbers.push_back(number);
    return numbers;
}

std::string Lower(std::string text) {
    // Characters above 127 would be negative as a plain char, which tolower must not be given.
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

std::string Escaped(std::string_view text) {
    // The star is left as it is, for Groups to make a wildcard of it.
    return std::regex_replace(std::string(text), std::regex(R"([.+^$(){}|\[\]\\])"), R"(\$&)");
}

}  // namespace

Drawing::Drawing(std::string text) : m_text(std::move(text)) {
    m_root = m_text.find("<svg");
    m_inside = m_text.find('>', m_root);
    m_end = m_text.rfind("</svg>");
    // Must come before the step past the '>', since adding one to npos would give 0, a place that
    // looks valid.
    if (m_root == std::string::npos || m_inside == std::string::npos || m_end == std::string::npos) {
        throw std::runtime_error("no SVG drawing");
    }
    ++m_inside;

    const std::string tag = m_text.substr(m_root, m_inside - m_root);
    std::vector<double> box = Numbers(Attribute(tag, "viewBox"));
    // A width such as 60px ends the reading at its unit, which leaves fewer than four numbers and
    // is refused below.
    if (box.empty()) box = Numbers("0 0 " + Attribute(tag, "width") + " " + Attribute(tag, "height"));
    if (box.size() != 4 || box[2] <= 0 || box[3] <= 0) throw std::runtime_error("the drawing has no viewBox");
    corner = {box[0], box[1]};
    size = {box[2], box[3]};
}

std::vector<std::string> Drawing::Groups(std::string_view pattern) const {
    // A star stands for any characters but quotes, so a match cannot run out of the id. The quotes
    // at both ends make the pattern fit the whole id: "mast*" finds "mast-top", "mast" does not.
    const std::string name = std::regex_replace(Escaped(pattern), std::regex("\\*"), "[^\"']*");
    const std::regex id("<g\\s[^>]*\\bid\\s*=\\s*[\"'](" + name + ")[\"']");
    std::vector<std::string> groups;
    for (std::sregex_iterator found(m_text.begin(), m_text.end(), id), end; found != end; ++found) {
        groups.push_back((*found)[1]);
    }
    return groups;
}

Drawing::Point Drawing::Origin(const std::string& group) const {
    std::smatch tag;
    std::regex_search(m_text, tag,
                      std::regex("<g\\s[^>]*\\bid\\s*=\\s*[\"']" + Escaped(group) + "[\"'][^>]*>"));
    const std::string transform = Attribute(tag.str(), "transform");

    // Each step moves the point that all later ones have made of 0,0.
    const std::regex step(R"((\w+)\s*\(([^)]*)\))");
    // The matches point into `transform`, which therefore has to outlive them.
    const std::vector<std::smatch> steps(std::sregex_iterator(transform.begin(), transform.end(), step), {});
    Point point;
    // From last to first, as SVG applies them: "translate(10,0) scale(2)" takes 0,0 to 10,0, but
    // "scale(2) translate(10,0)" takes it to 20,0.
    for (auto each = steps.rbegin(); each != steps.rend(); ++each) {
        const std::string kind = (*each)[1];
        std::vector<double> n = Numbers((*each)[2]);
        const std::size_t given = n.size();
        // Left-out numbers become 0, so rotate(90) turns about 0,0. For scale the count is needed
        // as well, because scale(2) means both axes.
        n.resize(6);
        if (kind == "translate") {
            point = {point.x + n[0], point.y + n[1]};
        } else if (kind == "scale") {
            point = {point.x * n[0], point.y * (given > 1 ? n[1] : n[0])};
        } else if (kind == "rotate") {
            // Turns about the centre n[1], n[2]: rotate(90,10,0) takes 0,0 to 10,-10.
            const double angle = n[0] * M_PI / 180, x = point.x - n[1], y = point.y - n[2];
            point = {n[1] + x * std::cos(angle) - y * std::sin(angle),
                     n[2] + x * std::sin(angle) + y * std::cos(angle)};
        } else if (kind == "matrix") {
            point = {n[0] * point.x + n[2] * point.y + n[4], n[1] * point.x + n[3] * point.y + n[5]};
        } else {
            throw std::runtime_error("the transform '" + kind + "' of '" + group + "' is not understood");
        }
    }
    return point;
}

std::string Drawing::Text(double density, const std::string& group) const {
    // Whole pixels, so that nothing is stretched.
    const double width = std::ceil(size.x * density - 0.001), height = std::ceil(size.y * density - 0.001);
    std::ostringstream head;
    head << " width=\"" << width << "\" height=\"" << height << "\" viewBox=\"" << corner.x << ' ' << corner.y
         << ' ' << width / density << ' ' << height / density << '"';

    const std::string tag = m_text.substr(m_root, m_inside - m_root);
    const std::regex sized("\\s(width|height|viewBox)\\s*=\\s*(\"[^\"]*\"|'[^']*')");
    // The old sizes must go first, as an attribute may not stand twice in a tag.
    std::string text = m_text.substr(0, m_root) + std::regex_replace(tag, sized, "");
    // Right behind "<svg"; the text before the root is unchanged, so the old offset still fits.
    text.insert(m_root + 4, head.str());
    // Nothing inside defs is drawn by itself, yet it can be referred to. The use element then
    // shows the one group, with whatever gradients it needs still at hand.
    if (!group.empty()) text += "<defs>";
    text += m_text.substr(m_inside, m_end - m_inside);
    if (!group.empty()) text += "</defs><use href=\"#" + group + "\"/>";
    return text + "</svg>\n";
}

Drawing Drawing::Recoloured(const std::map<std::string, std::string>& colours) const {
    // The word boundary leaves colours with eight digits alone.
    static const std::regex colour("#[0-9a-fA-F]{6}\\b");
    std::map<std::string, std::string> others;
    for (const auto& [from, to] : colours) others[Lower(from)] = to;

    std::string text;
    auto rest = m_text.begin();
    // Each colour is replaced once, from the original text, so red to blue and blue to red in one
    // map swap the two. A colour that is not in the map keeps its spelling.
    for (std::sregex_iterator found(m_text.begin(), m_text.end(), colour), end; found != end; ++found) {
        const auto other = others.find(Lower(found->str()));
        text.append(rest, (*found)[0].first).append(other == others.end() ? found->str() : other->second);
        rest = (*found)[0].second;
    }
    return Drawing(text.append(rest, m_text.end()));
}
