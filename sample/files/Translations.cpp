#include "sample/files/Translations.h"

#include <filesystem>

std::string InLanguage(const std::string& file, const std::string& language) {
    const std::string own = std::filesystem::path(file).replace_extension(language + ".txt");
    return std::filesystem::is_regular_file(own) ? own : file;
}
