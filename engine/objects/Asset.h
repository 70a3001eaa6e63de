#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/objects/Object.h"
#include "engine/objects/ValueType.h"

/// Something loaded from content by its path: a picture, a sound, a clip, a settings file. There is one
/// instance for each path, shared by all.
class Asset : public Living {
public:
    /// Its content path.
    const std::string& assetName() const { return m_assetName; }

    /// After its fields were read.
    virtual void OnAuthored() {}

protected:
    Asset() = default;

private:
    friend class Content;
    std::string m_assetName;
};

/// Makes a class of settings known: content/settings/Car Bodies.json holds { "CarBodies": { … } } and loads
/// as `Load<CarBodies>("Car Bodies")`.
template <class T>
class KnownAsset;

/// All that is loaded by path.
class Content {
public:
    /// None, silently, for a missing path or another type.
    static Asset* Find(const std::type_info& type, const std::string& path);
    static Object* FindTemplate(const std::string& path);
    /// A template to start from, which may leave needed references to whoever does.
    static Object* FindBase(const std::string& path);
    /// The path of a template by its root, "" for anything else.
    static std::string PathOf(const Object& root);

    /// A file of made content, for example "texts/Configs/GameConfig". False when there is none.
    static bool Exists(const std::string& file);
    static bool ReadFile(const std::string& file, std::string& bytes);
    /// A JSON file of content, strictly read: repeated keys are errors.
    static Json ReadJson(const std::string& file);
    /// Names of all files below a room, without endings: for tests over all content.
    static std::vector<std::string> Names(const std::string& room);
    static std::string folder();

    /// Assets of one class come from a function that makes them from a path, or gives none.
    using Loader = std::function<Asset*(const std::string& path)>;
    static void AddLoader(const std::type_info& type, Loader loader);

    /// Forgets an asset that is needed only once; references to it test false.
    static void LetGo(Asset* asset);

private:
    template <class T>
    friend class KnownAsset;
    struct Settings {
        std::string name;
        Asset* (*make)();
        void* (*own)(Asset* asset);
        Description description;
    };
    static void AddSettings(const std::type_info& type, Settings settings);
    static Asset* LoadSettings(const std::string& path);
};

template <class T>
class KnownAsset {
public:
    explicit KnownAsset(std::string_view name) {
        Content::AddSettings(typeid(T), {std::string(name), []() -> Asset* { return new T; },
                                         [](Asset* asset) -> void* { return static_cast<T*>(asset); },
                                         Description::Make<T>()});
    }
};

/// How assets of a class are loaded: `static const LoadedBy<Sound> loader([](const std::string& path) …);`
template <class T>
class LoadedBy {
public:
    explicit LoadedBy(Content::Loader loader) { Content::AddLoader(typeid(T), std::move(loader)); }
};

/// A text file of content/texts/.
class TextAsset : public Asset {
public:
    std::string text;
};

/// `Load<CarBodies>("Car Bodies")`, `Load<Sprite>("hud/jump")`, `Load<Object>("cars/scout")` for a template.
template <class T>
Ref<T> Load(const std::string& path) {
    if constexpr (std::is_same_v<T, Object>)
        return Content::FindTemplate(path);
    else if constexpr (std::is_base_of_v<Asset, T>)
        return dynamic_cast<T*>(Content::Find(typeid(T), path));
    else {
        Object* found = Content::FindTemplate(path);
        return found ? found->Get<T>() : nullptr;
    }
}
