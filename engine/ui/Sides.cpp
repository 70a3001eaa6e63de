/*
 * Reads and writes four side distances as JSON, through one type object that is made on first use
 * and shared by all callers of TypeOf.
 */
#include "engine/ui/Sides.h"

#include <nlohmann/json.hpp>

#include "engine/objects/ValueType.h"

namespace {

class SidesType : public ValueTypes::Plain<Sides> {
public:
    std::string name() const override { return "sides"; }

    void Read(void* value, const Json& json, Reader& reader) const override {
        // An object or a string counts as 0 and is refused, as is an array of three.
        size_t count = json.is_number() ? 1 : json.is_array() ? json.size() : 0;
        if (count != 1 && count != 2 && count != 4)
            reader.Fail("expected one number, [sides, lower and upper] or [left, bottom, right, top]");
        float all[4];
        // The remainder spreads the short forms: [10, 4] is read at 0, 1, 0, 1 and gives left 10,
        // bottom 4, right 10, top 4.
        for (size_t i = 0; i < 4; ++i)
            TypeOf<float>().Read(&all[i], json.is_array() ? json[i % count] : json, reader);
        *static_cast<Sides*>(value) = {all[0], all[1], all[2], all[3]};
    }

    void Write(const void* value, Json& json, Writer&) const override {
        auto& sides = *static_cast<const Sides*>(value);
        json = {sides.left, sides.bottom, sides.right, sides.top};
    }
};

}  // namespace

template <>
const ValueType& TypeOf<Sides>() {
    static const SidesType type;
    return type;
}
