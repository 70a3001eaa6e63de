/*
 * Fills an outline by cutting it into upright strips at the x of each corner and pairing the edges
 * that cross a strip from low to high. FillOutline makes the edges and pieces, AddAll joins
 * neighbouring pieces into larger blocks, and Add writes the quads.
 */
#include "engine/graphics/Filling.h"

#include <algorithm>
#include <vector>

namespace {

struct Edge {
    Vector2 from;  // the left end
    Vector2 to;

    float HeightAt(float x) const {
        // At the right end the exact corner is given, so rounding opens no gap to the next edge.
        // FillOutline leaves out upright edges, so the divisor isn't zero.
        return x >= to.x ? to.y : from.y + (to.y - from.y) * (x - from.x) / (to.x - from.x);
    }
};

/// What lies between two edges and two upright lines.
struct Piece {
    float left, right;
    float lowLeft, lowRight;
    float highLeft, highRight;
    bool isAlone;  // nothing else lies between its upright lines

    // Between the highest point of the bottom and the lowest of the top, a rectangle fits into the
    // piece over its full width.
    float Floor() const { return std::max(lowLeft, lowRight); }
    float Ceiling() const { return std::min(highLeft, highRight); }
};

// Widest and lowest blocks that are worth their corners.
constexpr float blockWidth = 16, blockHeight = 1;

void Add(Mesh& mesh, const Piece& piece, const Color& color) {
    if (piece.lowLeft >= piece.highLeft && piece.lowRight >= piece.highRight) return;
    for (Vector2 corner : {Vector2{piece.left, piece.lowLeft}, Vector2{piece.left, piece.highLeft},
                           Vector2{piece.right, piece.highRight}, Vector2{piece.right, piece.lowRight}})
        mesh.corners.push_back({corner, {}, color, {}});
    mesh.CloseQuad();
}

/// Neighbours share one large block below their tops: drivers leave out what lies behind large pieces.
void AddAll(Mesh& mesh, std::span<const Piece> pieces, const Color& color) {
    for (size_t i = 0; i < pieces.size();) {
        float floor = pieces[i].Floor(), ceiling = pieces[i].Ceiling();
        size_t end = i + 1;
        // Pieces with floors 0 and 1 and ceilings 6 and 4 share the heights from 1 to 4. That is
        // more than 1, so they are joined if together they are at most 16 wide. Only lone pieces
        // qualify, since otherwise the next one in the list may lie above this one instead of
        // beside it.
        while (pieces[i].isAlone && end < pieces.size() && pieces[end].isAlone &&
               pieces[end].right - pieces[i].left <= blockWidth &&
               std::min(ceiling, pieces[end].Ceiling()) - std::max(floor, pieces[end].Floor()) >
                   blockHeight) {
            ceiling = std::min(ceiling, pieces[end].Ceiling());
            floor = std::max(floor, pieces[end].Floor());
            ++end;
        }
        if (end == i + 1) {
            Add(mesh, pieces[i++], color);
            continue;
        }
        Add(mesh, {pieces[i].left, pieces[end - 1].right, floor, floor, ceiling, ceiling, true}, color);
        for (; i < end; ++i) {
            Piece above = pieces[i], below = pieces[i];
            above.lowLeft = above.lowRight = ceiling;
            below.highLeft = below.highRight = floor;
            Add(mesh, above, color);
            Add(mesh, below, color);
        }
    }
}

}  // namespace

void FillOutline(Mesh& mesh, std::span<const Vector2> outline, const Color& color) {
    std::vector<Edge> edges;
    std::vector<float> lines;
    for (size_t i = 0; i < outline.size(); ++i) {
        Vector2 from = outline[i], to = outline[(i + 1) % outline.size()];
        lines.push_back(from.x);
        // Upright edges bound no piece from above or below; their x still cuts a strip.
        if (from.x != to.x) edges.push_back(from.x < to.x ? Edge{from, to} : Edge{to, from});
    }
    std::ranges::sort(lines);
    lines.erase(std::unique(lines.begin(), lines.end()), lines.end());
    std::ranges::sort(edges, {}, [](const Edge& edge) { return edge.from.x; });

    // Between two neighbouring upright lines no edge begins or ends: what lies between each pair of edges
    // there is a simple piece.
    std::vector<Edge> open;
    std::vector<Piece> pieces;
    size_t next = 0;
    for (size_t i = 0; i + 1 < lines.size(); ++i) {
        float left = lines[i], right = lines[i + 1], middle = (left + right) / 2;
        std::erase_if(open, [&](const Edge& edge) { return edge.to.x <= left; });
        while (next < edges.size() && edges[next].from.x <= left) open.push_back(edges[next++]);
        // Edges that meet in a corner are equally high at the strip's side, so they are ordered by
        // the middle.
        std::ranges::sort(open, {}, [&](const Edge& edge) { return edge.HeightAt(middle); });
        // Edges at heights 0, 2, 5 and 7 fill 0 to 2 and 5 to 7; the space between the pairs is
        // outside.
        for (size_t pair = 0; pair + 1 < open.size(); pair += 2) {
            const Edge& low = open[pair];
            const Edge& high = open[pair + 1];
            pieces.push_back({left, right, low.HeightAt(left), low.HeightAt(right), high.HeightAt(left),
                              high.HeightAt(right), open.size() == 2});
        }
    }
    AddAll(mesh, pieces, color);
}
