#pragma once

#include <memory>
#include <string>
#include <typeinfo>

#include "engine/objects/Description.h"
#include "engine/objects/Event.h"
#include "engine/objects/Json.h"

class Component;
class Copier;
class Object;
class Reader;

/// A call written in content: "path.Method" or ["path.Method", argument]. It goes to the first component
/// there that describes the method, "path#Class.Method" picks another; "path.field" with an argument sets a
/// field. An event with several calls lists them: [["A.Show"], ["B.Play", "open"]].
struct BoundCalls::Call {
    std::string text;          // "path.Method" as written
    std::string argumentText;  // as written, "" for none
    Ref<Living> target;
    void* object = nullptr;  // the target as its own class sees it
    const Method* method = nullptr;
    const Field* field = nullptr;
    std::shared_ptr<void> argument;

    /// Hands over the fixed argument, or else the event's own where its type fits.
    void Run(const void* ownArgument = nullptr, const std::type_info* type = nullptr) const;

    /// Finds target and method, seen from `from`. Throws ContentError with the nearest known name.
    static Call Bind(const Json& json, Reader& reader);
    /// The same call inside a copied tree.
    Call CopiedBy(const Copier& copier) const;
};
