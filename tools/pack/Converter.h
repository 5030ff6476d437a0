#pragma once
#include <string>
#include <string_view>
#include <vector>

/*
A converter turns a source file that people write into the files that the client loads. The source's extension decides
which converter runs:

    CONVERTER(".svg") { job.Write(job.name + ".png", Draw(job.Text()).ToPng()); }

A folder with such an extension is one source, merged from `assets` and `sample/assets`, so that each feature can have
a file of its own in it. Files without a converter are packed unchanged, except .md files. Files and folders whose names
start with "_" aren't packed: only converters read them. If a converter throws or logs an error, the build fails.
*/
namespace Pack {

struct Job {
    std::string path;               // the source's path: "assets/Public/ICON/Items.sprites"
    std::string folder, name;       // "assets/Public/ICON/" and "Items"
    std::vector<std::string> files; // the source itself, or all files in it: first those in `assets`

    std::string Text() { return Read(path); }
    /// Reads any file, by its path from the project's top folder; throws if it is missing. A change reruns the job.
    std::string Read(const std::string& file);
    /// Lists the files below any folder, sorted. Adding or removing one reruns the job.
    std::vector<std::string> List(const std::string& anyFolder);
    /// Writes a result, which is packed next to the source. `fileName` includes the extension.
    void Write(const std::string& fileName, std::string_view bytes);

    std::string resultFolder;
    std::vector<std::string> used; // what was read or listed
};

using Converter = void (*)(Job& job);
bool AddConverter(const char* ending, Converter converter);
Converter ConverterFor(const std::string& ending); // null if there is none

} // namespace Pack

#define CONVERTER(ending) CONVERTER_AT(ending, __LINE__)
#define CONVERTER_AT(ending, line) CONVERTER_NAMED(ending, line)
#define CONVERTER_NAMED(ending, line)                                                     \
    static void Convert##line(Pack::Job& job);                                            \
    [[maybe_unused]] static const bool added##line = Pack::AddConverter(ending, Convert##line); \
    static void Convert##line(Pack::Job& job)
