#include "sample/files/Files.h"

#include "engine/Crypto.h"
#include "engine/Log.h"
#include "engine/device/Files.h"
#include "engine/net/TlsSocket.h"
#include "engine/net/Wake.h"
#include "sample/files/Listener.h"
#include "sample/files/Translations.h"

#include <atomic>
#include <filesystem>
#include <list>
#include <map>
#include <mutex>
#include <poll.h>
#include <sstream>
#include <thread>

class Files::Loop {
public:
    explicit Loop(const Settings& settings)
        : folder(settings.folder), context(TlsSocket::ServerContext(settings.certificateFile, settings.keyFile)),
          listener(settings.port), bytesPerSecond(settings.bytesPerSecond) {
        thread = std::thread([this] { Run(); });
    }
    ~Loop() {
        ending = true;
        wake.Set();
        thread.join();
    }

    const std::string folder;
    const TlsSocket::Context context;
    const Listener listener;
    const int bytesPerSecond;
    std::mutex lock;
    std::map<std::string, std::function<Page(const std::string&)>> pages;
    std::map<std::string, std::string> folders;

private:
    struct Visitor {
        Visitor(int socket, const TlsSocket::Context& context) : socket(socket, context) {}
        TlsSocket socket;
        std::vector<uint8_t> arrived, waiting, sending;
    };

    void Run() {
        std::list<Visitor> visitors;
        std::vector<pollfd> awaited;
        while (!ending) {
            for (int socket; (socket = listener.Accept()) >= 0;) visitors.emplace_back(socket, context);
            visitors.remove_if([this](Visitor& visitor) {
                try {
                    while (visitor.socket.Receive(visitor.arrived)) Answer(visitor);
                    Release(visitor);
                    visitor.socket.Send(visitor.sending);
                    return false;
                } catch (const ConnectionLost&) {
                } catch (const std::exception& fault) {
                    PlatformLog::Warning(std::string("File server: a connection was closed: ") + fault.what());
                }
                return true;
            });
            awaited = {{wake.File(), POLLIN, 0}, {listener.File(), POLLIN, 0}};
            for (const Visitor& visitor : visitors) awaited.push_back(visitor.socket.Awaited());
            if (bytesPerSecond) std::this_thread::sleep_for(std::chrono::milliseconds(1000 / PassesPerSecond));
            else poll(awaited.data(), awaited.size(), -1);
        }
    }

    static constexpr int PassesPerSecond = 20; // how often data is sent if the speed is limited
    void Release(Visitor& visitor) const {
        auto& waiting = visitor.waiting;
        if (!bytesPerSecond && visitor.sending.empty()) return visitor.sending.swap(waiting);
        const auto end = bytesPerSecond
                             ? waiting.begin() + std::min<size_t>(waiting.size(), bytesPerSecond / PassesPerSecond)
                             : waiting.end();
        visitor.sending.insert(visitor.sending.end(), waiting.begin(), end);
        waiting.erase(waiting.begin(), end);
    }

    // in bytes: the longest request, and the most reply data that may wait for a client
    static constexpr size_t LongestHead = 16'384, MostKept = 1 << 20;

    void Answer(Visitor& visitor) {
        std::string requests(visitor.arrived.begin(), visitor.arrived.end());
        for (size_t end; (end = requests.find("\r\n\r\n")) != requests.npos; requests.erase(0, end + 4)) {
            if (visitor.waiting.size() + visitor.sending.size() > MostKept)
                throw ConnectionLost("The client reads nothing");
            std::istringstream words(requests);
            std::string method, address;
            words >> method >> address;
            const size_t question = std::min(address.find('?'), address.size());
            const Page page = method != "GET" ? Page{"", 405}
                                              : Find(address.substr(0, question), address.substr(question),
                                                     LanguageOf(requests.substr(0, end)));
            const std::string head =
                "HTTP/1.1 " + std::to_string(page.status) + (page.status == 200 ? " OK" : " Refused") +
                "\r\nContent-Length: " + std::to_string(page.body.size() * (page.heldBack ? 2 : 1)) + "\r\n\r\n";
            for (const auto bytes : {BytesOf(head), BytesOf(page.body)})
                visitor.waiting.insert(visitor.waiting.end(), bytes.data(), bytes.data() + bytes.size());
        }
        if (requests.size() > LongestHead) throw ConnectionLost("The head of a request has no end");
        visitor.arrived.assign(requests.begin(), requests.end());
    }

    static std::string LanguageOf(const std::string& head) {
        static constexpr std::string_view name = "\r\nAccept-Language: ";
        const size_t at = head.find(name);
        return at == head.npos ? "" : head.substr(at + name.size(), 2);
    }

    Page Find(const std::string& path, const std::string& query, const std::string& language) {
        std::unique_lock guard(lock);
        const auto page = pages.find(path);
        const auto function = page == pages.end() ? nullptr : page->second;
        std::string found = folder.empty() ? "" : folder + path;
        for (const auto& [start, own] : folders)
            if (path.starts_with(start + "/")) found = own + path.substr(start.size());
        guard.unlock();
        if (function) return function(query.empty() ? query : query.substr(1));
        std::error_code fault; // so that an invalid path doesn't throw
        if (path.find("..") != path.npos || !std::filesystem::is_regular_file(found, fault)) return {"", 404};
        return {ReadFile(InLanguage(found, language))};
    }

    Wake wake;
    std::atomic<bool> ending = false;
    std::thread thread; // the last member, because the thread uses all the others
};

Files::Files(const Settings& settings) : loop(std::make_unique<Loop>(settings)) {}
Files::~Files() = default;
int Files::Port() const { return loop->listener.Port(); }
std::string Files::Url(const std::string& path) const { return "https://127.0.0.1:" + std::to_string(Port()) + path; }
void Files::SetPage(const std::string& path, std::function<Page(const std::string&)> page) {
    std::lock_guard guard(loop->lock);
    loop->pages[path] = std::move(page);
}
void Files::SetFolder(const std::string& path, const std::string& folder) {
    std::lock_guard guard(loop->lock);
    loop->folders[path] = folder;
}
