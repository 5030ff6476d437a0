#pragma once
#include <string>
#include <string_view>
#include <vector>

// Every error that is logged, and every exception that is caught, fails the running test unless the test declares it.
// TEST_LOG=1 shows the whole log.

/// An error with this in its text must be logged in this test, before or after the call; as often as it likes.
void ExpectError(std::string part);
/// It may be. For a fixture whose good road logs one by design.
void AllowError(std::string part);

/// For a test that looks at the errors itself.
class LoggedErrors {
public:
    /// Those since the last call, but for the allowed ones. What is taken doesn't fail the test.
    std::vector<std::string> Take();
    /// The same, but they still fail it.
    static std::vector<std::string> Peek();
};
