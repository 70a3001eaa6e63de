#pragma once

#include <functional>
#include <string>
#include <vector>

/// Calls `work` with 0 to count - 1 on all cores. Goes through all of them even if some throw, then throws
/// one error with every message.
void ForEach(int count, const std::function<void(int)>& work);

/// Runs a program without a shell and returns what it wrote. Throws that text if it fails.
std::string Run(const std::vector<std::string>& words);
