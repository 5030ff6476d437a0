#include "tools/pack/Converter.h"

#include "engine/Errors.h"
#include "engine/device/Files.h"
#include "tools/pack/Disk.h"

#include <filesystem>
#include <map>

namespace Pack {

static std::map<std::string, Converter>& Converters() {
    static std::map<std::string, Converter> all;
    return all;
}

bool AddConverter(const char* ending, Converter converter) {
    if (!Converters().emplace(ending, converter).second) throw KeyError(std::string("two converters for ") + ending);
    return true;
}

Converter ConverterFor(const std::string& ending) {
    const auto found = Converters().find(ending);
    return found == Converters().end() ? nullptr : found->second;
}

std::string Job::Read(const std::string& file) {
    if (!std::filesystem::is_regular_file(file)) throw KeyError("there is no file " + file);
    used.push_back(file);
    return ReadFile(file);
}

std::vector<std::string> Job::List(const std::string& anyFolder) {
    used.push_back(anyFolder);
    return FilesBelow(anyFolder);
}

void Job::Write(const std::string& fileName, std::string_view bytes) { Save(resultFolder + "/" + fileName, bytes); }

} // namespace Pack
