#pragma once

#include <map>
#include <string>
#include <vector>

/// Names that a template gives to fields of its inner objects, so that whoever uses it fills them in one
/// word:
///
///     "fields": { "icon": "Icon#Image.sprite", "text": "Caption.text", "tint": ["Left.color", "Right.color"]
///     }
///
/// A name leads to a component's field, to a short name of an inner template, to a key of an inner object
/// such as `active` or `children`, or to several of these.
class ShortFields {
public:
    struct Target {
        std::string path;       // from the object that has the name
        std::string component;  // "" for a key or short name of the object itself
        std::string field;
    };

    std::map<std::string, std::vector<Target>, std::less<>> targets;
};
