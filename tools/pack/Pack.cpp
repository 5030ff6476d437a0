#include "tools/pack/Pack.h"

#include "engine/Crypto.h"
#include "engine/Text.h"
#include "engine/bundles/FileSet.h"
#include "engine/device/Files.h"
#include "ground/data/bundles/AssetBundleGroupName.h"
#include "tools/pack/Converter.h"
#include "tools/pack/Disk.h"

#include <filesystem>
#include <set>

namespace fs = std::filesystem;

namespace Pack {
namespace {

using Names = std::vector<std::string>;
using Contents = std::map<std::string, std::string>; // bytes by path

Names BundleNames() {
    Names all;
    const auto add = [&](int key, const char* path, int priority, const Names& bundles = {}) {
        if (bundles.empty()) all.push_back(path);
        all.insert(all.end(), bundles.begin(), bundles.end());
    };
#define ADD(name, ...) add(__VA_ARGS__);
    ASSET_BUNDLE_GROUPS(ADD)
    return all;
}

class Sum {
public:
    void Add(std::string_view part) {
        digest.Add(BytesOf(std::to_string(part.size()) + ":"));
        digest.Add(BytesOf(part));
    }
    std::string Finish() { return Crypto::ToHex(digest.Finish()); }

private:
    Crypto::Digest digest{"MD5"};
};

/// Adds the sources below a root, by their paths relative to it.
void FindSources(const std::string& root, const std::string& below, std::map<std::string, Job>& sources) {
    std::error_code noFolder;
    for (const auto& entry : fs::directory_iterator(root + "/" + below, noFolder)) {
        const std::string name = entry.path().filename(), path = below + name;
        if (name.starts_with('_') || name.starts_with('.') || name.ends_with(".md")) continue;
        if (entry.is_directory() && !ConverterFor(entry.path().extension())) {
            FindSources(root, path + "/", sources);
            continue;
        }
        Job& job = sources.try_emplace(path, Job{entry.path(), root + "/" + below, entry.path().stem()}).first->second;
        if (entry.is_directory()) std::ranges::copy(FilesBelow(entry.path()), std::back_inserter(job.files));
        else if (job.files.empty()) job.files = {entry.path()};
        else throw KeyError(path + " lies under two roots");
    }
}

class Packer {
public:
    explicit Packer(const Settings& settings) : settings(settings) {}

    Work Run() {
        std::map<std::string, Job> sources;
        for (const std::string& root : settings.roots) FindSources(root, "", sources);
        for (auto& [path, job] : sources) try {
                Take(path, job);
            } catch (const std::exception& error) {
                throw FormatError(job.path + ": " + error.what());
            }
        SaveBuiltIn();
        const bool hadBundles = fs::exists(settings.target + "/bundles");
        if (contents.size() > 1 || hadBundles) SaveBundles(); // the developer tools have no bundles
        return work;
    }

private:
    void Take(const std::string& path, Job& job) {
        const Converter converter = ConverterFor(fs::path(path).extension());
        if (!converter) return Place(path, ReadFile(job.path));
        job.resultFolder = settings.target + "/converted/" + path;
        Convert(converter, job);
        for (const std::string& result : FilesBelow(job.resultFolder))
            Place(path.substr(0, path.rfind('/') + 1) + result.substr(job.resultFolder.size() + 1), ReadFile(result));
    }

    /// Converts the source unless nothing has changed. The stamp file has a checksum of all input, then the names of
    /// the files that the converter read and the folders that it listed.
    void Convert(Converter converter, Job& job) {
        const std::string stamp = job.resultFolder + ".stamp";
        const Names before = Text::Split(ReadFile(stamp), "\n", true);
        if (!before.empty() && before[0] == SumOf(job, {before.begin() + 1, before.end()})) return;
        fs::remove(stamp);
        fs::remove_all(job.resultFolder);
        converter(job);
        const std::set<std::string> used(job.used.begin(), job.used.end());
        Save(stamp, SumOf(job, used) + "\n" + Text::Join("\n", used));
        work.converted++;
    }

    std::string SumOf(const Job& job, std::set<std::string> inputs) const {
        Sum sum;
        sum.Add(settings.toolVersion);
        inputs.insert(job.files.begin(), job.files.end());
        for (const std::string& input : inputs) {
            sum.Add(input);
            sum.Add(fs::is_directory(input) ? Text::Join("\n", FilesBelow(input)) : ReadFile(input));
        }
        return sum.Finish();
    }

    void Place(const std::string& path, std::string bytes) {
        std::string bundle; // empty: built into the app
        for (const std::string& name : bundleNames)
            if (path.starts_with(name) && path[name.size()] == '/') bundle = name;
        if (bundle.empty() && path.starts_with("Public/")) throw FormatError("it lies in no bundle's folder");
        const std::string asked = bundle.empty() ? path : bundle + path.substr(path.rfind('/'));
        if (const auto [other, isNew] = taken.emplace(FileSet::LowerCase(asked), path); !isNew)
            throw KeyError(path + " would be loaded by the same name as " + other->second);
        contents[bundle][bundle.empty() ? path : path.substr(bundle.size() + 1)] = std::move(bytes);
    }

    void SaveBuiltIn() {
        const std::string folder = settings.target + "/assets/";
        for (const std::string& file : FilesBelow(folder))
            if (!contents[""].contains(file.substr(folder.size()))) fs::remove(file);
        for (const auto& [path, bytes] : contents[""]) Save(folder + path, bytes);
    }

    /// Writes every bundle, even an empty one, as the game waits for some of them.
    void SaveBundles() {
        const std::string folder = settings.target + "/bundles/", listFile = folder + "android_patch_list.txt";
        const std::string before = ReadFile(listFile);
        fs::remove(listFile); // if this fails halfway, no old list may describe new bundles
        std::string list;
        for (const std::string& name : bundleNames) {
            Sum sum;
            sum.Add(name);
            for (const auto& [path, bytes] : contents[name]) {
                sum.Add(path);
                sum.Add(bytes);
            }
            const std::string file = folder + FileSet::LowerCase(name);
            const std::string line = Text::Replace(name, "/", "@") + ":" + sum.Finish() + ":1:";
            if (before.find(line) == before.npos || !fs::exists(file)) {
                Save(file, Zip(name, contents[name]));
                work.zipped++;
            }
            list += line + std::to_string(fs::file_size(file)) + "\n";
        }
        Save(listFile, list);
    }

    const Settings& settings;
    const Names bundleNames = BundleNames();
    std::map<std::string, Contents> contents; // by bundle
    // the sources' paths, by the name under which the client loads each result
    std::map<std::string, std::string> taken;
    Work work;
};

} // namespace

Work Run(const Settings& settings) { return Packer(settings).Run(); }

} // namespace Pack
