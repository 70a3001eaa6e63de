#pragma once

#include <string>

/// Makes large amounts short.
class NumbersFormatter {
public:
    /// 9999, 10K, 1.5M, 2.147B. Halves go away from zero.
    static std::string ToKMB(double number);
};
