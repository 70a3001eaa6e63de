#pragma once

#include <string>

#include "engine/base/Value.h"

class ValueType;

namespace VModules::Analytics {

/// A small record in the preferences that says something of the player with every event.
class AUserData {
public:
    virtual ~AUserData() = default;

    std::string playerPrefsKey;

    /// For a new player.
    virtual void InitializeUserData() {}
    virtual bool IsValid() const { return true; }
    virtual void Populate(ValueMap& properties) const {}
    virtual std::string ToString() const { return ToJson(); }

    /// Doesn't wait for the disk.
    void Save() const;
    std::string ToJson() const;
    /// False for a text that is no such record.
    bool FromJson(const std::string& text);

    static void Describe(auto& data) { data("playerPrefsKey", &AUserData::playerPrefsKey); }

protected:
    /// `return TypeOf<OwnClass>();`
    virtual const ValueType& ownType() const = 0;
};

/// For trackers that have nothing to say of the player.
class EmptyUserData : public AUserData {
protected:
    const ValueType& ownType() const override;
};

/// Brings records back from the preferences. What is missing or makes no sense there begins anew.
class UserDataLoader {
public:
    template <class T>
    static T Load(const std::string& key) {
        T data;
        return Read(data, key) ? data : CreateNew<T>(key);
    }
    template <class T>
    static T CreateNew(const std::string& key) {
        T data;
        Begin(data, key);
        return data;
    }

private:
    static bool Read(AUserData& data, const std::string& key);
    static void Begin(AUserData& data, const std::string& key);
};

}  // namespace VModules::Analytics

using VModules::Analytics::AUserData;
