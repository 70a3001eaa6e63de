#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

/// Keeps whatever was made once, so that no checkout of this user makes it again. An entry is found by
/// everything it was made from.
class Store {
public:
    explicit Store(std::filesystem::path folder);

    /// The file or folder that `make` makes from `recipe` at the path it is given, now or in an earlier run.
    std::filesystem::path Take(std::string_view recipe,
                               const std::function<void(const std::filesystem::path&)>& make) const;

    /// Stands in recipes for what this program itself does with the rest.
    const std::string& ownWork() const { return m_ownWork; }

    /// Lets go of what nobody has taken for a month.
    void Tidy() const;

private:
    std::filesystem::path m_folder;
    std::string m_ownWork;
};
