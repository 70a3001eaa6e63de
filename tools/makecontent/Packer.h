#pragma once

#include <vector>

struct PackedBox {
    int width = 0, height = 0;
    int page = 0, x = 0, y = 0;
};

struct PackedPage {
    int width = 0, height = 0;
};

/// Gives each box a place on as few pages as it can. No box may be larger than `limit`.
std::vector<PackedPage> Pack(std::vector<PackedBox>& boxes, int limit);
