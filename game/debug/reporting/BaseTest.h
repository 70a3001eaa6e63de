#pragma once

/// What the runner keeps of a suite while its cases run.
class TestSuite {
public:
    virtual ~TestSuite() = default;
    /// Before and after each case, also a skipped one.
    virtual void Init() {}
    virtual void Report() {}
};

/// A suite that posts the outcome of each case that has a key. A post that fails is only logged.
class BaseTest : public TestSuite {
public:
    void Report() override;
};
