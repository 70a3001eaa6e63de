#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Base of a saved list of records with an `id` each, which makes a record on first access.
template <class T>
class IdentifiedDataContainer {
public:
    virtual ~IdentifiedDataContainer() = default;

    int GetIndex(std::string_view id) {
        auto& records = writeableData();
        for (size_t i = 0; i < records.size(); ++i)
            if (records[i].id == id) return static_cast<int>(i);
        return -1;
    }
    T* GetData(std::string_view id) {
        int index = GetIndex(id);
        return index < 0 ? nullptr : &writeableData()[static_cast<size_t>(index)];
    }
    int CreateAndGetIndex(std::string_view id) {
        int index = GetIndex(id);
        if (index >= 0) return index;
        writeableData().push_back(CreateEmptyData(id));
        return static_cast<int>(writeableData().size()) - 1;
    }
    /// The reference holds until the next record is made.
    T& CreateAndGetData(std::string_view id) {
        return writeableData()[static_cast<size_t>(CreateAndGetIndex(id))];
    }

protected:
    virtual std::vector<T>& writeableData() = 0;
    virtual T CreateEmptyData(std::string_view id) = 0;
};
