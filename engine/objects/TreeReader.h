#pragma once

#include <string>
#include <vector>

#include "engine/objects/Json.h"
#include "engine/objects/Object.h"
#include "engine/objects/ValueType.h"

/// Builds the objects of a template or scene file. Small letters belong to the object, capital ones are
/// components; `template` starts from another file, `parts` overrides its inner objects by path, null
/// removes, `fields` gives short names to inner fields (ShortFields.h). Of a list of templates the
/// first is started from, and the others are changes to it.
class TreeReader {
public:
    explicit TreeReader(std::string file) : m_reader(Reader::Manner::Strict, std::move(file)) {}

    /// Fills the root of a template that others may refer to already.
    void ReadTemplate(Object& root, const Json& json);
    /// The roots of a scene, which is complete but has not begun to run.
    std::vector<Object*> ReadScene(Scene& scene, const Json& json);

    /// Says which needed reference below the object is empty, if one is.
    static std::optional<std::string> Lack(const Object& object);

    /// A bare object that belongs to no scene yet.
    static Object* NewObject();
    /// A copy with all references inside turned to it; nothing has run yet.
    static Object* CopyTree(const Object& original, Object* parent);
    /// Hangs a complete tree below its parent, or into the active scene, and lets it begin.
    static void Place(Object& object, Object* parent);
    /// For content written again: everything below the object as a file would hold it.
    static void Write(const Object& object, Json& json, Writer& writer);

private:
    void ReadObject(Object& object, const Json& json);
    void ReadKey(Object& object, const std::string& key, const Json& value);
    /// Relative paths in the value begin at `from`, the object in whose entry it is written.
    void ReadComponent(Object& object, const std::string& key, const Json& value, Object& from);
    void ReadShortFields(Object& object, const Json& json);
    /// False when the object has no such name.
    bool FillShortField(Object& object, const std::string& name, const Json& value, Object& from);
    static void InheritShortFields(const Object& original, Object& copy);
    void ReadRect(Object& object, const Json& json);
    void StartFrom(Object& object, const std::string& templateName);
    void Finish();
    void Authored(Object& object);
    static void CopyShape(const Object& original, Object& copy, Copier& copier);
    static void CopyFields(const Object& original, Object& copy, Copier& copier);

    Reader m_reader;
};
