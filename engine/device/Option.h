#pragma once

#include <span>
#include <string>
#include <vector>

/// An option of the command line, declared where it is used:
/// `static const Option fight("--fight", "LEFT RIGHT", "two bots fight each other");`
class Option {
public:
    /// Each word of `values` stands for a value that must follow; one called N must be a whole number.
    Option(std::string name, const std::string& values, std::string help);
    Option(const Option&) = delete;

    bool isGiven() const { return m_isGiven; }
    /// The value given, or "".
    const std::string& text(size_t index = 0) const;
    int number(int otherwise = 0, size_t index = 0) const;

    /// Ends the process with code 2 when a value was given that is none of these.
    void Expect(const std::vector<std::string>& known) const;

    /// Sets all options anew. Gives what is wrong with the line, or "".
    static std::string Read(std::span<const std::string> line);
    /// One line for each option.
    static std::string List();

private:
    std::string m_name;
    std::vector<std::string> m_values;
    std::string m_help;
    bool m_isGiven = false;
    std::vector<std::string> m_given;
};
