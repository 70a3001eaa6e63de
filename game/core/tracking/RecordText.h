#pragma once

#include <string>

class ValueType;

/// Described records as the JSON texts that the preferences keep.
namespace RecordText {

std::string Write(const void* record, const ValueType& type);
/// False for a text that is no such record; some of its fields may have been read then.
bool Read(void* record, const ValueType& type, const std::string& text);

}  // namespace RecordText
