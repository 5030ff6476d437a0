#include "engine/Log.h"
#include "engine/draw/Texture.h"
#include "tests/support/LoggedErrors.h"

#include <algorithm>
#include <cstdlib>
#include <gmock/gmock.h>
#include <iostream>
#include <mutex>
#include <sanitizer/common_interface_defs.h>

namespace {

struct Declared {
    std::string part;
    bool missing;
};

std::mutex lock; // workers log too
std::vector<std::string> errors;
std::vector<Declared> declared;

void DropDeclared() {
    for (Declared& each : declared)
        if (std::erase_if(errors, [&](const std::string& error) { return error.find(each.part) != error.npos; }))
            each.missing = false;
}

class ErrorListener : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override {
        std::lock_guard guard(lock);
        DropDeclared();
        std::vector<std::string> told;
        for (const std::string& error : errors) {
            if (told.size() == 8 || std::ranges::count(told, error)) continue;
            told.push_back(error);
            ADD_FAILURE_AT(test.file(), test.line())
                << "logged " << std::ranges::count(errors, error) << " x: " << error;
        }
        for (const Declared& each : declared)
            if (each.missing) ADD_FAILURE_AT(test.file(), test.line()) << "no error was logged with: " << each.part;
        errors.clear();
        declared.clear();
    }
};

} // namespace

void ExpectError(std::string part) {
    std::lock_guard guard(lock);
    declared.push_back({std::move(part), true});
}

void AllowError(std::string part) {
    std::lock_guard guard(lock);
    declared.push_back({std::move(part), false});
}

std::vector<std::string> LoggedErrors::Take() {
    std::lock_guard guard(lock);
    DropDeclared();
    return std::exchange(errors, {});
}

/// TEST_TRACE=TEXT shows the calls that led to each error with that in it.
int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    Texture::KeepDecoded();
    PlatformLog::SetTestOutput([](LogKind kind, std::string_view text) {
        std::lock_guard guard(lock);
        static const bool showsAll = std::getenv("TEST_LOG");
        if (showsAll) std::cerr << text << '\n';
        if (kind == LogKind::Warning || kind == LogKind::Information) return;
        errors.emplace_back(text);
        static const char* traced = std::getenv("TEST_TRACE");
        if (traced && text.find(traced) != text.npos) __sanitizer_print_stack_trace();
    });
    testing::UnitTest::GetInstance()->listeners().Append(new ErrorListener); // the last hears first of a test's end
    return RUN_ALL_TESTS();
}
