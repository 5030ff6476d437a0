#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/PlaceOfUse.h"
#include "engine/ReadOnce.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Texture.h"
#include "tests/support/ground/LoggedErrors.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <execinfo.h>
#include <filesystem>
#include <gmock/gmock.h>
#include <iostream>
#include <mutex>
#include <regex>
#include <sanitizer/common_interface_defs.h>

namespace {

struct Declared {
    std::string part;
    bool missing;
};

/// The return addresses where an exception was thrown. They are resolved only if a test fails.
std::string Addresses() {
    void* frames[12];
    std::string text = " <at";
    for (int i = 3; i < backtrace(frames, std::size(frames)); i++)
        text += " " + Format("{0}", std::bit_cast<int64_t>(frames[i]));
    return text + ">";
}

/// Replaces these addresses with the source line that used the Ref.
std::string WithPlace(std::string error) {
    const size_t open = error.find(" <at"), close = error.find('>', open);
    if (close == error.npos) return error;
    std::istringstream addresses(error.substr(open + 4, close - open - 4));
    std::string place;
    for (int64_t address; place.empty() && addresses >> address;) {
        char name[512], line[512];
        __sanitizer_symbolize_pc(std::bit_cast<void*>(address), "%f", name, sizeof name);
        __sanitizer_symbolize_pc(std::bit_cast<void*>(address), "%s:%l", line, sizeof line);
        if (!std::string_view(name).starts_with("Ref<")) place = ", used in " + std::string(name) + " (" + line + ")";
    }
    return error.replace(open, close - open + 1, place);
}

/// Errors name a file in a bundle; this replaces it with the path of its source.
std::string WithSource(std::string error) {
    std::smatch found;
    if (!std::regex_search(error, found, std::regex("(Public/\\w+/)([\\w ]+\\.json)"))) return error;
    for (const std::string top : {"assets/", "sample/assets/"}) {
        if (!std::filesystem::exists(top + found.str(1))) continue;
        for (const auto& file : std::filesystem::recursive_directory_iterator(top + found.str(1)))
            if (file.path().filename() == found.str(2))
                return error.replace(found.position(), found.length(), file.path());
    }
    return error;
}

std::string Explained(std::string error) { return WithSource(WithPlace(std::move(error))); }

std::mutex lock; // workers log too
std::vector<std::string> errors;
std::vector<Declared> declared;

void DropDeclared() {
    for (Declared& each : declared)
        if (std::erase_if(errors, [&](const std::string& error) { return error.find(each.part) != error.npos; }))
            each.missing = false;
}

/// Random numbers are the same in each run of a test; GTEST_RANDOM_SEED=7 changes them.
class DiceHolder : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        Random::SetSeed(static_cast<uint64_t>(GTEST_FLAG_GET(random_seed)));
    }
};

std::set<std::string> printed; // by the current test

/// Prints logged errors above the failure, as they are often its cause.
class ErrorPrinter : public testing::EmptyTestEventListener {
    void OnTestPartResult(const testing::TestPartResult& result) override {
        if (!result.failed()) return;
        for (const std::string& error : LoggedErrors::Peek())
            if (printed.size() < 8 && printed.insert(error).second) std::cout << "logged: " << Explained(error) << '\n';
    }
};

class ErrorListener : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override {
        const std::vector<std::string> all = LoggedErrors().Take();
        for (const std::string& error : all) {
            if (printed.size() == 8 || !printed.insert(error).second) continue;
            ADD_FAILURE_AT(test.file(), test.line())
                << "logged " << std::ranges::count(all, error) << " x: " << Explained(error);
        }
        for (const Declared& each : std::exchange(declared, {}))
            if (each.missing) ADD_FAILURE_AT(test.file(), test.line()) << "no error was logged with: " << each.part;
        printed.clear();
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

std::vector<std::string> LoggedErrors::Peek() {
    std::lock_guard guard(lock);
    DropDeclared();
    return errors;
}

/// TEST_TRACE=TEXT prints a stack trace for each error that contains TEXT.
int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    Texture::KeepDecoded();
    ReadOnce::on = true;
    MixedCall::MixAlways();
    PlatformLog::SetTestOutput([](LogKind kind, std::string_view text) {
        std::lock_guard guard(lock);
        static const bool showsAll = std::getenv("TEST_LOG");
        if (showsAll) std::cerr << text << '\n';
        if (kind == LogKind::Warning || kind == LogKind::Information) return;
        errors.emplace_back(text);
        static const char* traced = std::getenv("TEST_TRACE");
        if (traced && text.find(traced) != text.npos) __sanitizer_print_stack_trace();
    });
    placeOfUse = Addresses;
    auto& listeners = testing::UnitTest::GetInstance()->listeners();
    const auto result = listeners.Release(listeners.default_result_printer());
    listeners.Append(new DiceHolder);
    listeners.Append(new ErrorPrinter);
    listeners.Append(result);
    listeners.Append(new ErrorListener); // for OnTestEnd, listeners are called in reverse order
    return RUN_ALL_TESTS();
}
