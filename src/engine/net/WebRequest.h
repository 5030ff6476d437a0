#pragma once
#include "engine/Observable.h"

#include <string>

/// A download over HTTPS, whose server must prove who it is (engine/net/TrustedAuthority.h). It runs by itself; ask
/// once a frame whether it is done, or take it as an observable. Copies are the same request; it is broken off when the
/// last one is gone, or when nobody listens any more.
///     WebRequest::Get(url).TimeOut(10).Subscribe(this, &Title::ShowNotice, [this](const Failure& failure) { ... });
class WebRequest {
public:
    /// An answer is kept in memory, so one that grows beyond its limit, once unpacked, fails.
    static constexpr size_t LargestFile = 512 << 20, LargestText = 8 << 20;
    explicit WebRequest(std::string url, size_t limit = LargestFile);
    /// Before it is sent: "Cache-Control: no-cache".
    void AddHeader(std::string line);
    void Send();
    void Abort();

    const std::string& Url() const;
    bool IsDone() const;
    float Progress() const; // 0 to 1; -1 while the length isn't known

    // Once it is done.
    const std::string& Error() const; // empty if all went well; "404 Not Found" if the server refused
    bool IsDateInDoubt() const;       // by the device's clock the server's certificate isn't valid yet, or no longer
    int Status() const;               // 0 if no answer came
    const std::vector<std::string>& Headers() const;
    const std::string& Bytes() const;
    std::string Text() const; // without a byte order mark

    /// The text, or the bytes, at an address. Fails with a WebError.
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
