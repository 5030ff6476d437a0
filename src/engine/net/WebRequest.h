#pragma once
#include "engine/Observable.h"

#include <string>

/// A download over HTTPS, which checks the server's certificate (engine/net/TrustedAuthority.h). It runs in the
/// background: check once a frame whether it is done, or use it as an observable. Copies refer to the same request,
/// which is cancelled when the last copy is destroyed or the subscription ends.
///     WebRequest::Get(url).TimeOut(10).Subscribe(this, &Title::ShowNotice, [this](const Failure& failure) { ... });
class WebRequest {
public:
    /// Limits for the unpacked response, which is kept in memory. A larger one fails.
    static constexpr size_t LargestFile = 512 << 20, LargestText = 8 << 20;
    explicit WebRequest(std::string url, size_t limit = LargestFile);
    /// Call before Send: "Cache-Control: no-cache".
    void AddHeader(std::string line);
    void Send();
    void Abort();

    const std::string& Url() const;
    bool IsDone() const;
    float Progress() const; // 0 to 1; -1 while the total length is unknown

    // Available once the request is done.
    const std::string& Error() const; // empty after success; "404 Not Found" if the server refused
    bool IsDateInDoubt() const;       // the server's certificate is expired or not yet valid, by the device's clock
    int Status() const;               // 0 if there was no response
    const std::vector<std::string>& Headers() const;
    const std::string& Bytes() const;
    std::string Text() const; // without the byte order mark

    /// Downloads a text, or bytes, from an address. Fails with a WebError.
    static Observable<std::string> Get(std::string url, std::vector<std::string> headers = {});
    static Observable<std::string> GetBytes(std::string url);

    class Network;

private:
    struct Transfer;
    static void Abort(Transfer& transfer);
    std::shared_ptr<Transfer> transfer;
};

/// A failed request; what() is its error.
struct WebError : std::runtime_error {
    explicit WebError(const WebRequest& request) : runtime_error(request.Error()), request(request) {}
    WebRequest request;
};
