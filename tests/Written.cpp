/*
 * Reads JSON into a temporary object tree and returns a copy, which outlives that tree.
 */
#include "tests/Written.h"

#include <memory>
#include <nlohmann/json.hpp>

#include "engine/objects/TreeReader.h"

Object& Written(const std::string& json) {
    std::unique_ptr<Object> root(TreeReader::NewObject());
    TreeReader("test").ReadTemplate(*root, Json::parse(json));
    return Copy(*root);
}
