/*
 * Checks how tiles are split into lines and how a container scales and places them. The solver is
 * called directly with lengths, while the container gets its settings from JSON, as content would
 * give them, and is laid out with real objects whose places are compared as text.
 */
#include "game/ui/flexible/FlexibleContainer.h"

#include <nlohmann/json.hpp>

#include "engine/objects/Known.h"
#include "engine/ui/Layout.h"
#include "tests/engine/ui/Desk.h"

using Ranges = std::vector<MultilineLayoutSolver::Range>;

TEST(MultilineLayoutSolverTest, MakesLinesOfNearlyEqualLength) {
    const struct {
        std::vector<float> sizes;
        // An upper limit: in the last case three are asked for, but the tile of 300 fills one line
        // and the small ones share another.
        int lines;
        float spacing;
        // First and last index of each line, both included.
        Ranges ranges;
    } cases[] = {
        {{100, 100, 100}, 1, 0, {{0, 2}}},
        {{100, 100, 100, 100}, 2, 10, {{0, 1}, {2, 3}}},
        {{100, 100, 100, 100, 100}, 2, 0, {{0, 2}, {3, 4}}},
        // Filling up to the length of 150 would leave 90 alone in the first line.
        {{90, 70, 70, 70}, 2, 0, {{0, 1}, {2, 3}}},
        {{300, 20, 20, 20}, 3, 0, {{0, 0}, {1, 3}}},
    };
    for (auto& [sizes, lines, spacing, ranges] : cases)
        EXPECT_EQ(MultilineLayoutSolver::SplitToEqualLines(sizes, lines, spacing), ranges)
            << testing::PrintToString(sizes);
}

class FlexibleContainerTest : public Desk {
protected:
    /// Left, top and width of each of so many tiles of 100 × 100, after ten passes.
    std::string Laid(Vector2 room, size_t tiles, const char* settings) {
        auto& container = Add<FlexibleContainer>("Container", {{0, 0}, room});
        Reader reader(Reader::Manner::Strict, "test");
        reader.ReadFields(&container, container.ownClass().description, Json::parse(settings));
        // Completes the reading before the container is first laid out.
        reader.FinishReferences();
        for (size_t i = 0; i < tiles; ++i) Add("Tile", {{0, 0}, {100, 100}}, &container.object());
        // A layout that drifts or shrinks from pass to pass would show in the result.
        for (int pass = 0; pass < 10; ++pass) Layout::Rebuild(container.object());
        std::string places;
        for (Object* tile : container.object().children()) {
            Rectangle& rect = *tile->rect();
            // The sign of the upper edge is turned, so places are counted downwards from the top.
            places += Format("{0},{1}:{2} ", std::lround(rect.offsetMin().x),
                             std::lround(-rect.offsetMax().y), std::lround(rect.size().x));
        }
        return places;
    }
};

// Tiles grow or shrink together until they fill the room: four of 100 in 250 × 250 become two
// lines of 125. Limited to half their size they fit one line, as 4 * 50 is 200.
TEST_F(FlexibleContainerTest, TilesShareTheRoom) {
    const struct {
        Vector2 room;
        size_t tiles;
        const char* settings;
        // With LowerRight, two tiles of 80 leave 250 - 160 = 90 in front of them. Expanding
        // spreads the free 300 of 500 evenly, 100 before, between and after two tiles, instead of
        // using the spacing of 7. With padding 10, width 50 and spacing 20 the second tile starts
        // at 80 - 10 = 70 when counted from the padding's edge at 10 plus 60.
        const char* places;
    } cases[] = {
        {{250, 250}, 4, "{}", "0,0:125 125,0:125 0,125:125 125,125:125 "},
        {{250, 250}, 4, R"({"m_orientation": "Vertical"})", "0,0:125 0,125:125 125,0:125 125,125:125 "},
        {{250, 250}, 4, R"({"m_maxScale": 0.5})", "0,0:50 50,0:50 100,0:50 150,0:50 "},
        {{250, 250},
         4,
         R"({"m_maxScale": 0.5, "m_tryLayoutAsBox": true, "m_orientationForSingleLineInLayoutAsBox": "Vertical"})",
         "0,0:50 0,50:50 0,100:50 0,150:50 "},
        {{250, 250},
         4,
         R"({"m_maxScale": 0.8, "m_tryLayoutAsBox": true, "alignment": "LowerRight"})",
         "90,90:80 170,90:80 90,170:80 170,170:80 "},
        {{500, 100}, 2, R"({"m_expandHorisontal": true, "m_spacing": [7, 7]})", "100,0:100 300,0:100 "},
        {{500, 300},
         2,
         R"({"m_maxElementSize": [50, 900], "m_spacing": [20, 0], "padding": [10, 0, 0, 30]})",
         "10,30:50 70,30:50 "},
    };
    for (auto [room, tiles, settings, places] : cases)
        EXPECT_EQ(Laid(room, tiles, settings), places) << settings;
}

// Fitting into a room of zero would shrink the tile to nothing; it keeps its width of 100. Its
// place is left open.
TEST_F(FlexibleContainerTest, WithoutRoomTheTilesStayAsTheyAre) {
    EXPECT_THAT(Laid({0, 0}, 1, R"({"m_tryLayoutAsBox": true})"), testing::EndsWith(":100 "));
}
