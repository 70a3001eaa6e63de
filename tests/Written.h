#pragma once

#include <string>

class Object;

/// A copy of a template that the test itself writes down: `Written(R"({ "template": "arenas/pit" })")`.
Object& Written(const std::string& json);
