#pragma once
#include <string>
#include <string_view>
#include <vector>

/*
A converter makes the files that the client loads from a source that people write. It goes by the source's ending:

    CONVERTER(".svg") { job.Write(job.name + ".png", Draw(job.Text()).ToPng()); }

A folder with that ending is one source, merged over `assets` and `sample/assets`, so that each feature has a file of
its own in it. A file without a converter is packed as it is; one below a name that starts with "_" isn't packed, and
is there for converters to read. What a converter throws or logs as an error fails the build.
*/
namespace Pack {

struct Job {
    std::string path;               // of the source: "assets/Public/ICON/Items.sprites"
    std::string folder, name;       // "assets/Public/ICON/" and "Items"
    std::vector<std::string> files; // the source itself, or all below it in the order of their names

    std::string Text() { return Read(path); }
    /// Any file, by its path from the top of the project. The job is redone when it changes; throws if there is none.
    std::string Read(const std::string& file);
    /// The files below any folder, sorted. The job is redone when one comes or goes.
    std::vector<std::string> List(const std::string& anyFolder);
    /// A result, which goes where the source lies: `fileName` has its ending.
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
