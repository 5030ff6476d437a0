#pragma once
#include <functional>
#include <memory>
#include <string>

/// A small HTTPS server on loopback for what the client downloads: the files of a folder, and pages made by functions.
class Files {
public:
    struct Settings {
        int port = 0; // if that is taken, or 0: any free one
        std::string certificateFile, keyFile;
        std::string folder;
        int bytesPerSecond = 0; // for each connection; 0: as fast as it goes
    };
    explicit Files(const Settings& settings);
    ~Files();
    int Port() const;
    std::string Url(const std::string& path) const; // "https://127.0.0.1:PORT" + path

    /// What a page function answers. One that is held back is never sent to its end.
    struct Page {
        std::string body;
        int status = 200;
        bool heldBack = false;
    };
    /// Answers a path, in place of a file if there is one. The function gets what follows the "?", on the server's
    /// thread.
    void SetPage(const std::string& path, std::function<Page(const std::string& query)> page);
    /// The paths below this one lead into a folder of their own.
    void SetFolder(const std::string& path, const std::string& folder);

private:
    class Loop;
    std::unique_ptr<Loop> loop;
};
