#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// The layers of drawing, by id, name and rank; content/settings/Sorting Layers.json holds them. Their ids
/// are fixed for good, the ranks tell who is on top.
class SortingLayers {
public:
    /// An unknown id ranks like the default layer, 0.
    static int Rank(int32_t id);
    static std::string_view Name(int32_t id);
    /// 0 for an unknown name, which is logged.
    static int32_t Named(std::string_view name);
};
