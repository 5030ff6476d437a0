#pragma once
#include <functional>
#include <memory>
#include <string>

/// A small HTTPS server on loopback for the client's downloads: the files of a folder, and pages made by functions.
class Files {
public:
    struct Settings {
        int port = 0; // if 0 or already in use, a free port is chosen
        std::string certificateFile, keyFile;
        std::string folder;
        int bytesPerSecond = 0; // per connection; 0: no limit
    };
    explicit Files(const Settings& settings);
    ~Files();
    int Port() const;
    std::string Url(const std::string& path) const; // "https://127.0.0.1:PORT" + path

    /// The reply of a page function. If heldBack is true, the last part is never sent.
    struct Page {
        std::string body;
        int status = 200;
        bool heldBack = false;
    };
    /// Requests for this path get the function's reply, even if a file has that name. The function runs on another
    /// thread, and gets the part of the request after "?".
    void SetPage(const std::string& path, std::function<Page(const std::string& query)> page);
    /// Serves the paths below this one from another folder.
    void SetFolder(const std::string& path, const std::string& folder);

private:
    class Loop;
    std::unique_ptr<Loop> loop;
};
