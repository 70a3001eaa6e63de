#include "engine/graphics/Filling.h"

#include <algorithm>
#include <vector>

namespace {

struct Edge {
    Vector2 from;  // the left end
    Vector2 to;

    float HeightAt(float x) const {
        return x >= to.x ? to.y : from.y + (to.y - from.y) * (x - from.x) / (to.x - from.x);
    }
};

}  // namespace

void FillOutline(Mesh& mesh, std::span<const Vector2> outline, const Color& color) {
    std::vector<Edge> edges;
    std::vector<float> lines;
    for (size_t i = 0; i < outline.size(); ++i) {
        Vector2 from = outline[i], to = outline[(i + 1) % outline.size()];
        lines.push_back(from.x);
        if (from.x != to.x) edges.push_back(from.x < to.x ? Edge{from, to} : Edge{to, from});
    }
    std::ranges::sort(lines);
    lines.erase(std::unique(lines.begin(), lines.end()), lines.end());
    std::ranges::sort(edges, {}, [](const Edge& edge) { return edge.from.x; });

    // Between two neighbouring upright lines no edge begins or ends: what lies between each pair of edges
    // there is a simple piece.
    std::vector<Edge> open;
    size_t next = 0;
    for (size_t i = 0; i + 1 < lines.size(); ++i) {
        float left = lines[i], right = lines[i + 1], middle = (left + right) / 2;
        std::erase_if(open, [&](const Edge& edge) { return edge.to.x <= left; });
        while (next < edges.size() && edges[next].from.x <= left) open.push_back(edges[next++]);
        std::ranges::sort(open, {}, [&](const Edge& edge) { return edge.HeightAt(middle); });
        for (size_t pair = 0; pair + 1 < open.size(); pair += 2) {
            const Edge& low = open[pair];
            const Edge& high = open[pair + 1];
            for (Vector2 corner : {Vector2{left, low.HeightAt(left)}, Vector2{left, high.HeightAt(left)},
                                   Vector2{right, high.HeightAt(right)}, Vector2{right, low.HeightAt(right)}})
                mesh.corners.push_back({corner, {}, color, {}});
            mesh.CloseQuad();
        }
    }
}
