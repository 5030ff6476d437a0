#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// Files that resources are loaded from. They never change, and any thread can read them.
class FileSet {
public:
    /// Whether files are found by path or by file name. Neither includes the extension, and case doesn't matter.
    enum class By { Path, Name };
    static std::shared_ptr<const FileSet> OfFolder(const std::string& folder, By by);
    virtual ~FileSet() = default;

    const std::vector<std::string>& Paths() const { return paths; }
    /// The indices of all files with this name or path.
    std::span<const size_t> Find(std::string_view name) const;
    /// The name or path by which a file is found.
    std::string_view NameOf(size_t place) const;
    /// Throws if the file is damaged.
    virtual std::shared_ptr<const std::string> Read(size_t place) const = 0;

    static std::string LowerCase(std::string_view name);

protected:
    explicit FileSet(By by) : by(by) {}
    void Add(std::string path);

private:
    By by;
    std::vector<std::string> paths;
    std::unordered_map<std::string, std::vector<size_t>> places;
};
