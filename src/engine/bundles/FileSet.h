#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// Files that resources come from. It never changes, and any thread may read it.
class FileSet {
public:
    /// How files are asked for: by their paths or by their bare names, in any case and without their endings.
    enum class By { Path, Name };
    static std::shared_ptr<const FileSet> OfFolder(const std::string& folder, By by);
    virtual ~FileSet() = default;

    const std::vector<std::string>& Paths() const { return paths; }
    /// The places of the files that go by this name.
    std::span<const size_t> Find(std::string_view name) const;
    /// What a file is asked for by.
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
