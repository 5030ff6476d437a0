#pragma once
#include <string>
#include <string_view>
#include <vector>

// Any logged error and any caught exception fails the current test, unless the test declares it. TEST_LOG=1 prints the
// whole log.

/// Requires an error that contains `part` to be logged in this test, before or after this call, once or more often.
void ExpectError(std::string part);
/// Allows such an error without requiring it. For fixtures in which it is normal.
void AllowError(std::string part);

/// For tests that check the errors themselves.
class LoggedErrors {
public:
    /// Returns the errors since the last call, except allowed ones, and no longer fails the test because of them.
    std::vector<std::string> Take();
    /// Like Take, but the errors still fail the test.
    static std::vector<std::string> Peek();
};
