#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// An SVG source, and the ways of cutting pictures out of it.
class Drawing {
public:
    explicit Drawing(std::string text);

    struct Point {
        double x = 0, y = 0;
    };

    // What the picture shows: its upper left corner and size in units.
    Point corner, size;

    std::vector<std::string> Groups(std::string_view pattern) const;
    /// Where the 0,0 of a group lies in the drawing.
    Point Origin(const std::string& group) const;

    /// A text to draw from with `density` pixels a unit: all of it, or a single group.
    std::string Text(double density, const std::string& group = "") const;
    /// The same with other colours, named like "#2ec4e6".
    Drawing Recoloured(const std::map<std::string, std::string>& colours) const;

private:
    std::string m_text;
    std::size_t m_root = 0, m_inside = 0, m_end = 0;  // "<svg", what follows its ">", "</svg>"
};
