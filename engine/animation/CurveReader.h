#pragma once

#include <vector>

#include "engine/animation/Curve.h"
#include "engine/objects/ValueType.h"

/// Reads keys whose values consist of several floats, such as vectors and colours: one curve for each part.
std::vector<Curve> ReadCurves(const Json& json, const ValueType& type, size_t parts, Reader& reader);
