#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// The 32 layers of objects, their names and who meets whom; content/settings/Layers.json holds them.
class Layers {
public:
    static constexpr uint32_t all = 0xffffffff;

    /// The number of a layer, or -1.
    static int Named(std::string_view name);
    static const std::string& Name(int layer);
    /// `Layers::Mask({"Player1Body", "ArenaSurface"})`. Unknown names are logged and left out.
    static uint32_t Mask(std::initializer_list<std::string_view> names);
    static uint32_t Mask(const std::vector<std::string>& names);
    /// Those that only a camera shows which asks for them.
    static uint32_t OffScreen();

    static bool Meet(int a, int b);
    /// All layers that this one meets.
    static uint32_t MetBy(int layer);
};
