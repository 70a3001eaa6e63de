/*
 * Answers questions about layers by searching a table from front to back. The table is loaded at
 * the first question that needs it and stays the same from then on.
 */
#include "engine/graphics/SortingLayers.h"

#include <vector>

#include "engine/base/Log.h"
#include "engine/objects/Asset.h"

namespace {

class SortingTable : public Asset {
public:
    struct Row {
        int32_t id = 0;
        std::string name;
        int rank = 0;
        static void Describe(auto& row) {
            row("id", &Row::id);
            row("name", &Row::name);
            row("rank", &Row::rank);
        }
    };
    std::vector<Row> layers;
    static void Describe(auto& table) { table("layers", &SortingTable::layers); }
};
const KnownAsset<SortingTable> known("SortingTable");

const std::vector<SortingTable::Row>& All() {
    static const std::vector<SortingTable::Row> layers = [] {
        // A copy of the rows, so the views that Name returns stay valid without the asset. If it
        // can't be loaded, the default layer stands alone.
        auto table = Load<SortingTable>("Sorting Layers");
        return table ? table->layers : std::vector<SortingTable::Row>{{0, "Default", 0}};
    }();
    return layers;
}

}  // namespace

int SortingLayers::Rank(int32_t id) {
    // The default layer ranks 0 whatever the table says, and without loading it.
    if (id == 0) return 0;
    for (auto& layer : All())
        if (layer.id == id) return layer.rank;
    return 0;
}

std::string_view SortingLayers::Name(int32_t id) {
    for (auto& layer : All())
        if (layer.id == id) return layer.name;
    return "Default";
}

int32_t SortingLayers::Named(std::string_view name) {
    for (auto& layer : All())
        if (layer.name == name) return layer.id;
    Log::Error("there is no layer of drawing {0}", name);
    return 0;
}
