#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "engine/objects/Description.h"
#include "engine/objects/Event.h"
#include "engine/objects/Json.h"
#include "engine/objects/Ref.h"

class Asset;
class Component;
class Copier;
class Object;
class Reader;
class Writer;

/// How values of one type are read, written and copied. Each type has one instance, `TypeOf<V>()`.
/// In content enumerations stand by name, 2D vectors as [x, y], colours as "#rrggbbaa", records as objects,
/// references as paths.
class ValueType {
public:
    virtual ~ValueType() = default;

    virtual std::string name() const = 0;
    virtual std::type_index type() const = 0;
    virtual void Read(void* value, const Json& json, Reader& reader) const = 0;
    virtual void Write(const void* value, Json& json, Writer& writer) const = 0;
    virtual void Copy(void* to, const void* from, Copier& copier) const = 0;
    /// A new value with its initial content, for arguments and properties.
    virtual std::shared_ptr<void> Make() const = 0;
    /// The description of a record's fields, none for everything else.
    virtual const Description* record() const { return nullptr; }
    /// Where within the value a needed reference is empty; "" is the value itself.
    virtual std::optional<std::string> Lack(const void* value, bool isNeeded) const;
};

/// Thrown for content that cannot be read; its text names file and place.
class ContentError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Where values are read from and how strictly.
class Reader {
public:
    enum class Manner {
        Strict,     ///< Content: every unknown name is an error.
        Lenient,    ///< Configuration: unknown keys are ignored, absent and null ones keep their value.
        Forgiving,  ///< Saves: lenient, and a value of the wrong kind is passed over too.
    };

    Reader(Manner manner, std::string file) : m_manner(manner), m_file(std::move(file)) {}

    bool isStrict() const { return m_manner == Manner::Strict; }
    const std::string& file() const { return m_file; }

    [[noreturn]] void Fail(std::string_view text) const;

    /// A step into a part of the document, so that messages name the place.
    class Step {
    public:
        Step(Reader& reader, std::string_view part);
        ~Step();

    private:
        Reader& m_reader;
        size_t m_length;
    };

    /// Fills the fields of a described record or component from a JSON object.
    void ReadFields(void* object, const Description& description, const Json& json);

    /// Reads a field or an element. False when it was forgiven; then the value is as it was before.
    bool ReadPart(const ValueType& type, void* value, const Json& json);
    /// What was wrong with each value that was passed over, and where.
    const std::vector<std::string>& forgiven() const { return m_forgiven; }

    /// References wait until every object of the file stands.
    void Later(std::function<void()> work) { m_later.push_back({std::move(work), m_place, from}); }
    void FinishReferences();

    /// Finds what a path such as "/HUD/Jump", "../Bar#Image" or "@cars/scout" names, seen from the object
    /// that is being read.
    Object* FindObject(std::string_view path) const;
    Component* FindComponent(std::string_view path, const std::function<bool(Component*)>& isRight) const;

    Object* root = nullptr;      // what "/" is
    std::vector<Object*> roots;  // of a scene, whose paths begin with the name of one
    Object* from = nullptr;      // where relative paths begin

private:
    Manner m_manner;
    std::string m_file;
    std::string m_place;
    std::vector<std::string> m_forgiven;
    struct Reference {
        std::function<void()> find;
        std::string place;
        Object* from;
    };
    std::vector<Reference> m_later;
};

/// How values are written: content names enumerations and tells references as paths; saves keep numbers.
class Writer {
public:
    enum class Manner { Content, Save };

    explicit Writer(Manner manner) : m_manner(manner) {}
    bool isContent() const { return m_manner == Manner::Content; }

    void WriteFields(const void* object, const Description& description, Json& json);
    /// The path by which `from` finds an object or component again, "" for none.
    std::string PathTo(const Living* target) const;

    const Object* root = nullptr;
    const Object* from = nullptr;

private:
    Manner m_manner;
};

/// Turns references inside a copied tree into references to the copies.
class Copier {
public:
    Copier();

    template <class T>
    Ref<T> Copied(const Ref<T>& original) const {
        const Living* copy = CopyOf(original);
        if (!copy) return original;
        if constexpr (std::is_base_of_v<T, Living> || !std::is_base_of_v<Living, T>)
            return Ref<T>(dynamic_cast<T*>(const_cast<Living*>(copy)));
        else
            return Ref<T>(static_cast<T*>(const_cast<Living*>(copy)));
    }

    void Remember(Living& original, Living& copy);

private:
    const Living* CopyOf(const RefBase& original) const;
    unsigned m_number;
};

#include "engine/objects/ValueTypes.inl"
