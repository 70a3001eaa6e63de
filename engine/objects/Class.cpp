/*
 * Keeps the one table of component classes, found by name for content and by type for code. New
 * enters a class with just its name and type, and Known fills in the rest through the returned
 * reference; a name or type that is taken throws.
 */
#include <map>
#include <memory>
#include <string>
#include <typeindex>

#include "engine/objects/Known.h"

namespace {

struct Registry {
    std::map<std::string, std::unique_ptr<Class>, std::less<>> byName;
    std::map<std::type_index, Class*> byType;
};

Registry& All() {
    // Built on first use, because Known objects in other .cpp files register during static
    // initialisation, whose order across files is not fixed.
    static Registry registry;
    return registry;
}

}  // namespace

Class& Class::New(std::string_view name, const std::type_info& type) {
    // The lookup itself creates an empty slot for a new name, so a filled one means a duplicate.
    auto& own = ::All().byName[std::string(name)];
    if (own) throw std::logic_error("two component classes are called " + std::string(name));
    own = std::make_unique<Class>();
    own->name = name;
    own->type = &type;
    // Classes of one name in two files' unnamed namespaces look the same to the compiler's library.
    if (!::All().byType.emplace(type, own.get()).second)
        throw std::logic_error("a class like that of " + std::string(name) + " is known already: rename one");
    return *own;
}

const Class& Class::Of(const std::type_info& type) {
    auto found = ::All().byType.find(type);
    if (found == ::All().byType.end())
        throw std::logic_error(ValueTypes::NameOf(type) +
                               " is not known: its .cpp lacks `static const Known<…>`");
    return *found->second;
}

const Class* Class::Named(std::string_view name) {
    auto found = ::All().byName.find(name);
    return found == ::All().byName.end() ? nullptr : found->second.get();
}

std::vector<const Class*> Class::All() {
    std::vector<const Class*> all;
    for (auto& [name, own] : ::All().byName) all.push_back(own.get());
    return all;
}
