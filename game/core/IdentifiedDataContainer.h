#pragma once

#include <string_view>
#include <vector>

template <class T>
concept IIdentifiedData = requires(const T& record, std::string_view id) { record.id() == id; };

/// Base of a saved list of records, which makes a record on first access.
template <IIdentifiedData T>
class IdentifiedDataContainer {
public:
    virtual ~IdentifiedDataContainer() = default;

    /// The records themselves, in the order in which they were made.
    virtual std::vector<T>& writeableData() = 0;
    /// A record with this id and everything else at its defaults.
    virtual T CreateEmptyData(std::string_view id) const = 0;

    int GetIndex(std::string_view id) {
        auto& records = writeableData();
        for (size_t i = 0; i < records.size(); ++i)
            if (records[i].id() == id) return static_cast<int>(i);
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
};
