#pragma once

#include <cstddef>
#include <cstring>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

class ValueType;
template <class V>
const ValueType& TypeOf();

/// The known name that looks most like this one, "" when none does.
std::string NearestName(std::string_view name, const std::vector<std::string>& known);

/// A field or property by which content, copies, saves, clips and debug screens reach a value.
struct Field {
    std::string name;
    const ValueType* type = nullptr;
    ptrdiff_t offset = -1;  // within the described class; negative for properties
    bool isNeeded = false;  // content that leaves it empty is an error
    std::function<void(const void* object, void* value)> get;
    std::function<void(void* object, const void* value)> set;

    bool isProperty() const { return offset < 0; }
    void* Address(void* object) const { return static_cast<char*>(object) + offset; }
    const void* Address(const void* object) const { return static_cast<const char*>(object) + offset; }
    /// Reads into or writes from a value of the field's own type.
    void Get(const void* object, void* value) const;
    void Set(void* object, const void* value) const;
};

/// A method that content may call by name, with one argument at most.
struct Method {
    std::string name;
    const ValueType* argument = nullptr;  // none for methods without one
    bool isAwaited = false;               // content in which nothing calls it is an error
    std::function<void(void* object, const void* argument)> call;
};

/// All that a class tells of itself: fields first the base's, then its own, in the order of declaration.
class Description {
public:
    const std::vector<Field>& fields() const { return m_fields; }
    const std::vector<Method>& methods() const { return m_methods; }
    const Field* FieldNamed(std::string_view name) const;
    const Method* MethodNamed(std::string_view name) const;
    /// The known name that looks most like this one, for messages.
    std::string Nearest(std::string_view name) const;
    /// The first needed reference that is empty, such as ".m_rows[2].label".
    std::optional<std::string> Lack(const void* object) const;

    template <class T>
    static Description Make();

private:
    template <class T>
    friend class Fields;

    // Fields hands everything on to these, so that little is compiled for each class.
    Field& AddField(const char* name, const ValueType& type);
    Method& AddMethod(const char* name, std::function<void(void* object, const void* argument)> call);

    std::vector<Field> m_fields;
    std::vector<Method> m_methods;
};

/// What `Describe(auto& fields)` is called with.
template <class T>
class Fields {
public:
    explicit Fields(Description& description) : m_description(description) {}

    /// A data member.
    template <class V, class B>
        requires(!std::is_function_v<V>)
    void operator()(const char* name, V B::* member) {
        V T::* own = member;
        static_assert(sizeof(own) == sizeof(ptrdiff_t));
        std::memcpy(&m_description.AddField(name, TypeOf<std::remove_const_t<V>>()).offset, &own,
                    sizeof(own));
    }

    /// A reference that content must fill, or a list of at least one. Code uses it without asking.
    template <class V, class B>
    void Needed(const char* name, V B::* member) {
        (*this)(name, member);
        m_description.m_fields.back().isNeeded = true;
    }

    /// A property: `V name() const` and `void name(V)`.
    template <class V, class B, class C, class W>
    void operator()(const char* name, V (B::*getter)() const, void (C::*setter)(W)) {
        using Value = std::remove_cvref_t<V>;
        Field& field = m_description.AddField(name, TypeOf<Value>());
        field.get = [getter](const void* object, void* value) {
            *static_cast<Value*>(value) = (static_cast<const T*>(object)->*getter)();
        };
        field.set = [setter](void* object, const void* value) {
            (static_cast<T*>(object)->*setter)(*static_cast<const Value*>(value));
        };
    }

    /// A property made of two functions.
    template <class V>
    void operator()(const char* name, V (*getter)(const T&), void (*setter)(T&, V)) {
        Field& field = m_description.AddField(name, TypeOf<V>());
        field.get = [getter](const void* object, void* value) {
            *static_cast<V*>(value) = getter(*static_cast<const T*>(object));
        };
        field.set = [setter](void* object, const void* value) {
            setter(*static_cast<T*>(object), *static_cast<const V*>(value));
        };
    }

    /// A method.
    template <class R, class B>
    void operator()(const char* name, R (B::*method)()) {
        AddMethod(name, method);
    }
    template <class R, class B>
    void operator()(const char* name, R (B::*method)() const) {
        AddMethod(name, method);
    }
    template <class R, class B, class A>
    void operator()(const char* name, R (B::*method)(A)) {
        auto call = [method](void* object, const void* argument) {
            (static_cast<T*>(object)->*method)(*static_cast<const std::remove_cvref_t<A>*>(argument));
        };
        m_description.AddMethod(name, call).argument = &TypeOf<std::remove_cvref_t<A>>();
    }

    /// A method on whose call something waits: content must call it from a clip or an event.
    template <class R, class B>
    void Awaited(const char* name, R (B::*method)()) {
        AddMethod(name, method).isAwaited = true;
    }

private:
    template <class M>
    Method& AddMethod(const char* name, M method) {
        return m_description.AddMethod(
            name, [method](void* object, const void*) { (static_cast<T*>(object)->*method)(); });
    }

    Description& m_description;
};

template <class T>
Description Description::Make() {
    Description description;
    Fields<T> fields(description);
    if constexpr (requires { T::Describe(fields); }) T::Describe(fields);
    return description;
}
