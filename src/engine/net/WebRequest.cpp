#include "engine/net/WebRequest.h"

#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/net/TrustedAuthority.h"

#include <algorithm>
#include <curl/curl.h>
#include <mutex>
#include <openssl/x509_vfy.h>
#include <thread>

struct WebRequest::Transfer : std::enable_shared_from_this<Transfer> {
    std::string url, authority;
    size_t limit = 0;
    curl_slist* sentHeaders = nullptr;
    bool sent = false;
    std::unique_ptr<Engine::BackgroundTask> task; // exists until the transfer is done
    std::atomic<bool> unwanted = false, done = false;
    std::atomic<float> progress = -1;

    // Only the network thread uses these until `done`.
    CURL* handle = nullptr;
    char fault[CURL_ERROR_SIZE] = "";
    std::string error, bytes;
    std::vector<std::string> headers;
    long status = 0, trust = X509_V_OK;

    ~Transfer() { curl_slist_free_all(sentHeaders); }
    void Open();
    void Close(CURLcode result);

    // Callbacks of curl.
    static size_t TakeBytes(char* data, size_t, size_t size, void* to);
    static size_t TakeHeader(char* data, size_t, size_t size, void* to);
    static int TakeProgress(void* to, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t);
};

void WebRequest::Transfer::Open() {
    handle = curl_easy_init();
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    set(CURLOPT_SSL_VERIFYPEER, 1L);
    set(CURLOPT_SSL_VERIFYHOST, 2L);
    if (!authority.empty()) {
        set(CURLOPT_CAINFO, authority.c_str());
        set(CURLOPT_CAPATH, nullptr); // otherwise the system's authorities would be trusted too
    }
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L); // cancelling doesn't wait for DNS lookups, which would block all transfers
    set(CURLOPT_ERRORBUFFER, fault);
    set(CURLOPT_HTTPHEADER, sentHeaders);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_WRITEFUNCTION, &TakeBytes);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_HEADERFUNCTION, &TakeHeader);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_XFERINFOFUNCTION, &TakeProgress);
}

size_t WebRequest::Transfer::TakeBytes(char* data, size_t, size_t size, void* to) {
    Transfer& self = *static_cast<Transfer*>(to);
    if (size > self.limit - self.bytes.size()) {
        self.error = "The answer is too long";
        return 0;
    }
    curl_off_t announced = 0;
    if (self.bytes.empty() &&
        curl_easy_getinfo(self.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced) == CURLE_OK)
        self.bytes.reserve(
            // reserves the whole length, to avoid copies later
            std::min(static_cast<size_t>(std::max<curl_off_t>(announced, 0)), self.limit));
    self.bytes.append(data, size);
    return size;
}

size_t WebRequest::Transfer::TakeHeader(char* data, size_t, size_t size, void* to) {
    std::vector<std::string>& lines = static_cast<Transfer*>(to)->headers;
    std::string line(data, size);
    while (!line.empty() && (line.back() == '\r' || line.back() == '\n')) line.pop_back();
    if (line.starts_with("HTTP/")) lines.clear(); // a new response, after a redirect: drop the earlier one's headers
    if (!line.empty()) lines.push_back(std::move(line));
    return size;
}

int WebRequest::Transfer::TakeProgress(void* to, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    if (total > 0) static_cast<Transfer*>(to)->progress = static_cast<float>(now) / static_cast<float>(total);
    return 0;
}

/// Texts for players, who don't need to know about addresses and ports.
static const char* Reason(CURLcode result) {
    switch (result) {
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_CONNECT: return "The server can't be reached. Please check your connection.";
    case CURLE_OPERATION_TIMEDOUT: return "The server doesn't answer.";
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_PEER_FAILED_VERIFICATION: return "The server's certificate can't be trusted.";
    case CURLE_UNSUPPORTED_PROTOCOL: return "The address isn't a secure one.";
    default: return "The connection was interrupted.";
    }
}

void WebRequest::Transfer::Close(CURLcode result) {
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(handle, CURLINFO_SSL_VERIFYRESULT, &trust);
    curl_easy_cleanup(handle);
    if (result != CURLE_OK) {
        if (error.empty()) error = Reason(result);
        if (!unwanted) PlatformLog::Info(url + ": " + (*fault ? fault : curl_easy_strerror(result)));
    } else if (status >= 400) {
        const size_t reason = headers.empty() ? 0 : headers[0].find(' ') + 1; // the text after "HTTP/1.1"
        error = headers.empty() ? std::to_string(status) : headers[0].substr(reason);
    } else progress = 1;
    done = true;
    task = nullptr;
}

/// All transfers of a run, on their own thread.
class WebRequest::Network {
public:
    ~Network() { Stop(); }
    void Add(std::shared_ptr<Transfer> transfer) {
        if (stopped) return;
        if (!multi) {
            static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
            if (ready != CURLE_OK) throw NotSupportedError(curl_easy_strerror(ready));
            multi = curl_multi_init();
            thread = std::thread([this] { Work(); });
            Engine::OnEnding().Add(nullptr, [this] { Stop(); });
        }
        transfer->task = std::make_unique<Engine::BackgroundTask>();
        std::lock_guard guard(lock);
        added.push_back(std::move(transfer));
        curl_multi_wakeup(multi);
    }
    void Wake() {
        if (multi) curl_multi_wakeup(multi);
    }

private:
    void Stop() {
        stopped = true;
        if (!multi) return;
        curl_multi_wakeup(multi);
        thread.join();
        curl_multi_cleanup(std::exchange(multi, nullptr));
    }
    void Work() {
        std::vector<std::shared_ptr<Transfer>> running;
        const auto end = [&](Transfer& transfer, CURLcode result) {
            curl_multi_remove_handle(multi, transfer.handle);
            transfer.Close(result);
        };
        while (!stopped) {
            {
                std::lock_guard guard(lock);
                for (auto& each : std::exchange(added, {})) {
                    each->Open();
                    curl_multi_add_handle(multi, each->handle);
                    running.push_back(std::move(each));
                }
            }
            int count = 0;
            curl_multi_perform(multi, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
                Transfer* transfer = nullptr;
                curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
                end(*transfer, message->data.result);
            }
            for (const auto& each : running)
                if (each->unwanted && !each->done) end(*each, CURLE_ABORTED_BY_CALLBACK);
            std::erase_if(running, [](const auto& each) { return each->done.load(); });
            curl_multi_poll(multi, nullptr, 0, 60'000, nullptr);
        }
        for (const auto& each : running) end(*each, CURLE_ABORTED_BY_CALLBACK);
    }
    CURLM* multi = nullptr;
    std::thread thread;
    std::atomic<bool> stopped = false;
    std::mutex lock;
    std::vector<std::shared_ptr<Transfer>> added;
};

static PerRun<std::shared_ptr<WebRequest::Network>> network;

WebRequest::WebRequest(std::string url, size_t limit) {
    const auto made = std::make_shared<Transfer>();
    made->url = std::move(url);
    made->limit = limit;
    made->authority = TrustedAuthority::File();
    // The network thread holds the transfer itself while it runs. This pointer only counts who still wants the result,
    // and cancels the transfer when nobody does.
    transfer = std::shared_ptr<Transfer>(made.get(), [made](Transfer*) { Abort(*made); });
}
void WebRequest::AddHeader(std::string line) {
    transfer->sentHeaders = curl_slist_append(transfer->sentHeaders, line.c_str());
}
void WebRequest::Send() {
    if (std::exchange(transfer->sent, true)) return;
    if (!*network) *network = std::make_shared<Network>();
    (*network)->Add(transfer->shared_from_this());
}
void WebRequest::Abort(Transfer& transfer) {
    transfer.unwanted = true;
    if (*network) (*network)->Wake();
}
void WebRequest::Abort() { Abort(*transfer); }

const std::string& WebRequest::Url() const { return transfer->url; }
bool WebRequest::IsDone() const { return transfer->done; }
float WebRequest::Progress() const { return transfer->progress; }
const std::string& WebRequest::Error() const { return transfer->error; }
bool WebRequest::IsDateInDoubt() const {
    return transfer->trust == X509_V_ERR_CERT_NOT_YET_VALID || transfer->trust == X509_V_ERR_CERT_HAS_EXPIRED;
}
int WebRequest::Status() const { return static_cast<int>(transfer->status); }
const std::vector<std::string>& WebRequest::Headers() const { return transfer->headers; }
const std::string& WebRequest::Bytes() const { return transfer->bytes; }
std::string WebRequest::Text() const {
    return transfer->bytes.starts_with("\xEF\xBB\xBF") ? transfer->bytes.substr(3) : transfer->bytes;
}

static Routine Fetch(Observer<std::string> out, std::string url, std::vector<std::string> headers, bool text) {
    WebRequest request(std::move(url), text ? WebRequest::LargestText : WebRequest::LargestFile);
    for (std::string& header : headers) request.AddHeader(std::move(header));
    request.Send();
    do co_yield nullptr; // wait at least one frame, as subscribers must not be called during Subscribe
    while (!request.IsDone());
    if (!request.Error().empty()) out.Fail(WebError(request));
    else out.Next(text ? request.Text() : request.Bytes());
}
Observable<std::string> WebRequest::Get(std::string url, std::vector<std::string> headers) {
    return FromRoutine<std::string>([url = std::move(url), headers = std::move(headers)](const auto& out) {
        return Fetch(out, url, headers, true);
    });
}
Observable<std::string> WebRequest::GetBytes(std::string url) {
    return FromRoutine<std::string>([url = std::move(url)](const auto& out) { return Fetch(out, url, {}, false); });
}
