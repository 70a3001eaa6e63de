// Value types that are made from others. Included by ValueType.h only.

#include "engine/objects/EnumNames.h"

// Simple types are defined in ValueType.cpp.
#define SIMPLE_VALUE(T) \
    template <>         \
    const ValueType& TypeOf<T>();
SIMPLE_VALUE(bool)
SIMPLE_VALUE(int8_t)
SIMPLE_VALUE(uint8_t)
SIMPLE_VALUE(int16_t)
SIMPLE_VALUE(uint16_t)
SIMPLE_VALUE(int32_t)
SIMPLE_VALUE(uint32_t)
SIMPLE_VALUE(int64_t)
SIMPLE_VALUE(uint64_t)
SIMPLE_VALUE(float)
SIMPLE_VALUE(double)
SIMPLE_VALUE(std::string)
SIMPLE_VALUE(Vector2)
SIMPLE_VALUE(Vector3)
SIMPLE_VALUE(Color)
#undef SIMPLE_VALUE

namespace ValueTypes {

/// A type whose values need no care when they are copied.
template <class V>
class Plain : public ValueType {
public:
    std::type_index type() const override { return typeid(V); }
    std::shared_ptr<void> Make() const override { return std::make_shared<V>(); }
    void Copy(void* to, const void* from, Copier&) const override {
        *static_cast<V*>(to) = *static_cast<const V*>(from);
    }
};

// What the templates below hand on, so that they stay small.
std::string NameOf(const std::type_info& type);
bool ReadEnum(const Json& json, Reader& reader, std::string& name, int64_t& number);
void WriteEnum(std::string_view name, int64_t number, Json& json, Writer& writer);
void ReadList(const Json& json, Reader& reader, const ValueType& element, size_t atMost,
              const std::function<void*(size_t index, size_t count)>& at);
std::optional<std::string> LackInList(const ValueType& element, const void* first, size_t count,
                                      size_t stride, bool isNeeded);
std::optional<int64_t> WholeKey(const std::string& text);
void AppendTo(Json& json, const ValueType& element, const void* value, Writer& writer);
void StartList(Json& json);
void ReadMap(const Json& json, Reader& reader, const ValueType& element,
             const std::function<void*(const std::string& key)>& at);
void AddTo(Json& json, const std::string& key, const ValueType& element, const void* value, Writer& writer);
void StartMap(Json& json);
bool IsNull(const Json& json);
void SetNull(Json& json);

template <class E>
class Enumeration : public Plain<E> {
public:
    std::string name() const override { return NameOf(typeid(E)); }
    void Read(void* value, const Json& json, Reader& reader) const override {
        std::string name;
        int64_t number = 0;
        if (!ReadEnum(json, reader, name, number)) {
            *static_cast<E*>(value) = static_cast<E>(number);
        } else if (auto named = EnumNamed<E>(name)) {
            *static_cast<E*>(value) = *named;
        } else {
            std::string known;
            for (auto one : EnumNames::all<E>)
                if (!one.empty()) known.append(known.empty() ? "" : ", ").append(one);
            reader.Fail("\"" + name + "\" is none of " + known);
        }
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        E own = *static_cast<const E*>(value);
        WriteEnum(EnumName(own), static_cast<int64_t>(own), json, writer);
    }
};

template <class V>
class Record : public ValueType {
public:
    std::string name() const override { return NameOf(typeid(V)); }
    std::type_index type() const override { return typeid(V); }
    std::shared_ptr<void> Make() const override { return std::make_shared<V>(); }
    const Description* record() const override { return &Own(); }
    void Read(void* value, const Json& json, Reader& reader) const override {
        reader.ReadFields(value, Own(), json);
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        StartMap(json);
        writer.WriteFields(value, Own(), json);
    }
    void Copy(void* to, const void* from, Copier& copier) const override {
        for (auto& field : Own().fields()) field.type->Copy(field.Address(to), field.Address(from), copier);
    }

private:
    static const Description& Own() {
        static const Description description = Description::Make<V>();
        return description;
    }
};

template <class V>
class List : public ValueType {
public:
    std::string name() const override { return "list of " + Element().name(); }
    std::type_index type() const override { return typeid(std::vector<V>); }
    std::shared_ptr<void> Make() const override { return std::make_shared<std::vector<V>>(); }
    void Read(void* value, const Json& json, Reader& reader) const override {
        auto& list = *static_cast<std::vector<V>*>(value);
        if constexpr (std::is_same_v<V, bool>) {
            std::vector<char> flags;
            ReadList(json, reader, TypeOf<bool>(), SIZE_MAX, [&](size_t index, size_t count) {
                flags.resize(count);
                return static_cast<void*>(&flags[index]);
            });
            list.assign(flags.begin(), flags.end());
        } else {
            // References are filled later, so elements must not move once they were read.
            list.clear();
            ReadList(json, reader, Element(), SIZE_MAX, [&](size_t index, size_t count) {
                if (list.size() != count) list = std::vector<V>(count);
                return static_cast<void*>(&list[index]);
            });
        }
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        StartList(json);
        for (const V& element : *static_cast<const std::vector<V>*>(value)) {
            if constexpr (std::is_same_v<V, bool>) {
                bool flag = element;
                AppendTo(json, Element(), &flag, writer);
            } else {
                AppendTo(json, Element(), &element, writer);
            }
        }
    }
    void Copy(void* to, const void* from, Copier& copier) const override {
        auto& copy = *static_cast<std::vector<V>*>(to);
        auto& original = *static_cast<const std::vector<V>*>(from);
        if constexpr (std::is_arithmetic_v<V> || std::is_enum_v<V> || std::is_same_v<V, std::string>) {
            copy = original;
        } else {
            copy = std::vector<V>(original.size());
            for (size_t i = 0; i < original.size(); ++i) Element().Copy(&copy[i], &original[i], copier);
        }
    }
    std::optional<std::string> Lack(const void* value, bool isNeeded) const override {
        auto& list = *static_cast<const std::vector<V>*>(value);
        if constexpr (std::is_class_v<V>)
            return LackInList(Element(), list.data(), list.size(), sizeof(V), isNeeded);
        else
            return std::nullopt;
    }

private:
    static const ValueType& Element() { return TypeOf<V>(); }
};

/// Written like a list.
template <class V>
class Set : public ValueType {
public:
    std::string name() const override { return "set of " + TypeOf<V>().name(); }
    std::type_index type() const override { return typeid(std::set<V>); }
    std::shared_ptr<void> Make() const override { return std::make_shared<std::set<V>>(); }
    void Read(void* value, const Json& json, Reader& reader) const override {
        std::vector<V> elements;
        TypeOf<std::vector<V>>().Read(&elements, json, reader);
        *static_cast<std::set<V>*>(value) = {elements.begin(), elements.end()};
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        StartList(json);
        for (const V& element : *static_cast<const std::set<V>*>(value))
            AppendTo(json, TypeOf<V>(), &element, writer);
    }
    void Copy(void* to, const void* from, Copier&) const override {
        *static_cast<std::set<V>*>(to) = *static_cast<const std::set<V>*>(from);
    }
};

template <class V, size_t size>
class Array : public ValueType {
public:
    using Own = std::array<V, size>;
    std::string name() const override { return std::to_string(size) + " of " + TypeOf<V>().name(); }
    std::type_index type() const override { return typeid(Own); }
    std::shared_ptr<void> Make() const override { return std::make_shared<Own>(); }
    void Read(void* value, const Json& json, Reader& reader) const override {
        auto& array = *static_cast<Own*>(value);
        ReadList(json, reader, TypeOf<V>(), size,
                 [&](size_t index, size_t) { return static_cast<void*>(&array[index]); });
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        StartList(json);
        for (const V& element : *static_cast<const Own*>(value))
            AppendTo(json, TypeOf<V>(), &element, writer);
    }
    void Copy(void* to, const void* from, Copier& copier) const override {
        for (size_t i = 0; i < size; ++i)
            TypeOf<V>().Copy(&(*static_cast<Own*>(to))[i], &(*static_cast<const Own*>(from))[i], copier);
    }
    std::optional<std::string> Lack(const void* value, bool isNeeded) const override {
        return LackInList(TypeOf<V>(), value, size, sizeof(V), isNeeded);
    }
};

template <class K>
std::string KeyText(const K& key) {
    if constexpr (std::is_enum_v<K>)
        return std::string(EnumName(key));
    else if constexpr (std::is_integral_v<K>)
        return std::to_string(key);
    else
        return std::string(key);
}

/// None for the name of a value that this version doesn't know, if the reader allows for that.
template <class K>
std::optional<K> KeyFrom(const std::string& text, Reader& reader) {
    if constexpr (std::is_enum_v<K>) {
        auto named = EnumNamed<K>(text);
        if (!named && reader.isStrict()) reader.Fail("no key is called \"" + text + "\"");
        return named;
    } else if constexpr (std::is_integral_v<K>) {
        auto number = WholeKey(text);
        if (!number && reader.isStrict()) reader.Fail("the key \"" + text + "\" is no whole number");
        return number ? std::optional(static_cast<K>(*number)) : std::nullopt;
    } else {
        return K(text);
    }
}

template <class M>
class Map : public ValueType {
public:
    using Key = typename M::key_type;
    using Element = typename M::mapped_type;
    std::string name() const override { return "map of " + TypeOf<Element>().name(); }
    std::type_index type() const override { return typeid(M); }
    std::shared_ptr<void> Make() const override { return std::make_shared<M>(); }
    void Read(void* value, const Json& json, Reader& reader) const override {
        auto& map = *static_cast<M*>(value);
        map.clear();
        ReadMap(json, reader, TypeOf<Element>(), [&](const std::string& text) -> void* {
            auto key = KeyFrom<Key>(text, reader);
            return key ? &map[*key] : nullptr;
        });
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        StartMap(json);
        for (auto& [key, element] : *static_cast<const M*>(value))
            AddTo(json, KeyText(key), TypeOf<Element>(), &element, writer);
    }
    void Copy(void* to, const void* from, Copier& copier) const override {
        auto& copy = *static_cast<M*>(to);
        copy.clear();
        for (auto& [key, element] : *static_cast<const M*>(from))
            TypeOf<Element>().Copy(&copy[key], &element, copier);
    }
};

template <class V>
class Optional : public ValueType {
public:
    std::string name() const override { return "optional " + TypeOf<V>().name(); }
    std::type_index type() const override { return typeid(std::optional<V>); }
    std::shared_ptr<void> Make() const override { return std::make_shared<std::optional<V>>(); }
    void Read(void* value, const Json& json, Reader& reader) const override {
        auto& optional = *static_cast<std::optional<V>*>(value);
        optional.reset();
        if (!IsNull(json)) TypeOf<V>().Read(&optional.emplace(), json, reader);
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        auto& optional = *static_cast<const std::optional<V>*>(value);
        if (optional)
            TypeOf<V>().Write(&*optional, json, writer);
        else
            SetNull(json);
    }
    void Copy(void* to, const void* from, Copier& copier) const override {
        auto& copy = *static_cast<std::optional<V>*>(to);
        copy.reset();
        if (auto& original = *static_cast<const std::optional<V>*>(from))
            TypeOf<V>().Copy(&copy.emplace(), &*original, copier);
    }
};

/// References to assets are read as their content path, all others as a path among the objects of the file,
/// or "@name" for a template.
class AnyReference : public ValueType {
public:
    enum class Target { Asset, Object, Component };

    AnyReference(const std::type_info& named, Target target) : m_named(named), m_target(target) {}
    std::string name() const override;
    void Read(void* value, const Json& json, Reader& reader) const override;
    void Write(const void* value, Json& json, Writer& writer) const override;
    std::optional<std::string> Lack(const void* value, bool isNeeded) const override;

protected:
    /// False, and nothing changes, for something that this reference can't lead to.
    virtual bool Point(void* reference, Living* target) const = 0;
    virtual const RefBase& Base(const void* reference) const = 0;

private:
    const std::type_info& m_named;
    Target m_target;
};

template <class T>
class Reference : public AnyReference {
public:
    Reference()
        : AnyReference(typeid(T), std::is_base_of_v<Asset, T>                      ? Target::Asset
                                  : std::is_same_v<Object, std::remove_const_t<T>> ? Target::Object
                                                                                   : Target::Component) {}
    std::type_index type() const override { return typeid(Ref<T>); }
    std::shared_ptr<void> Make() const override { return std::make_shared<Ref<T>>(); }
    void Copy(void* to, const void* from, Copier& copier) const override {
        *static_cast<Ref<T>*>(to) = copier.Copied(*static_cast<const Ref<T>*>(from));
    }

private:
    bool Point(void* reference, Living* target) const override {
        T* own = dynamic_cast<T*>(target);
        if (target && !own) return false;
        *static_cast<Ref<T>*>(reference) = own;
        return true;
    }
    const RefBase& Base(const void* reference) const override {
        return *static_cast<const Ref<T>*>(reference);
    }
};

template <class V>
struct Maker {
    static const ValueType& Get() {
        if constexpr (std::is_enum_v<V>) {
            static const Enumeration<V> type;
            return type;
        } else {
            static const Record<V> type;
            return type;
        }
    }
};
template <class V>
struct Maker<std::vector<V>> {
    static const ValueType& Get() {
        static const List<V> type;
        return type;
    }
};
template <class V>
struct Maker<std::set<V>> {
    static const ValueType& Get() {
        static const Set<V> type;
        return type;
    }
};
template <class V, size_t size>
struct Maker<std::array<V, size>> {
    static const ValueType& Get() {
        static const Array<V, size> type;
        return type;
    }
};
template <class K, class V>
struct Maker<std::map<K, V>> {
    static const ValueType& Get() {
        static const Map<std::map<K, V>> type;
        return type;
    }
};
template <class V>
struct Maker<std::optional<V>> {
    static const ValueType& Get() {
        static const Optional<V> type;
        return type;
    }
};
template <class T>
struct Maker<Ref<T>> {
    static const ValueType& Get() {
        static const Reference<T> type;
        return type;
    }
};

}  // namespace ValueTypes

/// All events are read alike; see BoundCall.h.
const ValueType& TypeOfEvent();
template <class... Arguments>
struct ValueTypes::Maker<Event<Arguments...>> {
    static const ValueType& Get() { return TypeOfEvent(); }
};

template <class V>
const ValueType& TypeOf() {
    return ValueTypes::Maker<V>::Get();
}
