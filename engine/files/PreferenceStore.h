#pragma once

#include <string>

/// Small values that stay on the device, by key. A value of another type, or none, reads as the default.
/// They are written by `Flush` and when the application pauses or quits.
class PreferenceStore {
public:
    static int GetInt(const std::string& key, int otherwise = 0);
    static float GetFloat(const std::string& key, float otherwise = 0);
    static std::string GetText(const std::string& key, const std::string& otherwise = "");

    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static void SetText(const std::string& key, const std::string& value);

    static bool Has(const std::string& key);
    static void Delete(const std::string& key);
    static void DeleteAll();
    static void Flush();
    /// On a worker thread, for what changes too often to wait for the disk each time.
    static void FlushAside();
};
