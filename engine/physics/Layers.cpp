/*
 * Answers questions about layer names and meetings from one table, which is built from the
 * "Layers" asset at the first call and stays unchanged afterwards. A mask holds one bit per layer.
 * Numbers from callers and from the asset are cut to their low five bits, so 33 acts as 1.
 */
#include "engine/physics/Layers.h"

#include <array>
#include <vector>

#include "engine/base/Log.h"
#include "engine/objects/Asset.h"

namespace {

/// content/settings/Layers.json: who is who, and whom each layer meets.
class LayerTable : public Asset {
public:
    struct Row {
        int number = 0;
        std::string name;
        std::vector<std::string> meets;
        bool isOffScreen = false;
        static void Describe(auto& row) {
            row("number", &Row::number);
            row("name", &Row::name);
            row("meets", &Row::meets);
            row("isOffScreen", &Row::isOffScreen);
        }
    };
    std::vector<Row> layers;
    static void Describe(auto& table) { table("layers", &LayerTable::layers); }
};
const KnownAsset<LayerTable> known("LayerTable");

struct Table {
    std::array<std::string, 32> names;
    std::array<uint32_t, 32> meets = {};
    uint32_t offScreen = 0;

    Table() {
        // Without the asset every layer meets every other and none has a name, so lookups by name
        // give -1.
        meets.fill(Layers::all);
        auto asset = Load<LayerTable>("Layers");
        if (!asset) return;
        meets.fill(0);
        // All names are entered before any list of meetings is read, since a row may name a layer
        // that comes after it.
        for (auto& row : asset->layers) names[static_cast<size_t>(row.number) & 31] = row.name;
        for (auto& row : asset->layers)
            if (row.isOffScreen) offScreen |= 1u << (row.number & 31);
        for (auto& row : asset->layers)
            for (auto& other : row.meets) {
                int number = Find(other);
                if (number < 0) {
                    Log::Error("layer {0} can't meet {1}, which is no layer", row.name, other);
                    continue;
                }
                // Meeting is mutual: if row 2 lists layer 5, meets[2] gains bit 5 and meets[5]
                // gains bit 2, so an entry on one side is enough.
                meets[static_cast<size_t>(row.number) & 31] |= 1u << number;
                meets[static_cast<size_t>(number)] |= 1u << (row.number & 31);
            }
    }

    int Find(std::string_view name) const {
        // An empty name finds nothing, although unused slots hold one. If two slots share a name,
        // the lower number wins.
        for (size_t i = 0; i < names.size(); ++i)
            if (!names[i].empty() && names[i] == name) return static_cast<int>(i);
        return -1;
    }
};

const Table& Shared() {
    static const Table table;
    return table;
}

}  // namespace

int Layers::Named(std::string_view name) {
    return Shared().Find(name);
}

uint32_t Layers::OffScreen() {
    return Shared().offScreen;
}

const std::string& Layers::Name(int layer) {
    return Shared().names[static_cast<size_t>(layer) & 31];
}

template <class Names>
static uint32_t MaskOf(const Names& names) {
    uint32_t mask = 0;
    for (std::string_view name : names) {
        int number = Layers::Named(name);
        if (number < 0)
            Log::Error("there is no layer {0}", name);
        else
            mask |= 1u << number;
    }
    return mask;
}

uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
    return MaskOf(names);
}
uint32_t Layers::Mask(const std::vector<std::string>& names) {
    return MaskOf(names);
}

bool Layers::Meet(int a, int b) {
    // The shift comes before the &: for a mask of 36 (bits 2 and 5) and b = 5, 36 >> 5 is 1, so
    // they meet.
    return MetBy(a) >> (b & 31) & 1;
}

uint32_t Layers::MetBy(int layer) {
    return Shared().meets[static_cast<size_t>(layer) & 31];
}
