#pragma once
#include "engine/Component.h"
#include "user/services/PublisherBridge.h"

/// Calls the publisher's SDK on one platform. The SDK's callbacks become events of PW, always in a later frame.
class SDKCaller : public Mortal {
public:
    using Arguments = PublisherBridge::Arguments;
    virtual ~SDKCaller() = default;

    /// Starts the SDK once. Further calls only fire the event for success again.
    void Init(bool isDebug);
    virtual void Call(const std::string& method, const Arguments& arguments) = 0;

protected:
    virtual void Init() = 0;
    virtual void SetDebug(bool on) { isDebug = on; }
    using Listener = PublisherBridge::Listener;
    Listener Answer(); // handles the SDK's callbacks, from any thread

private:
    void Handle(const std::string& callback, const Arguments& arguments);
    void ShowLog(const std::string& message) const;
    bool isInit = false, isDebug = false;
};

class AndroidSDKCaller : public SDKCaller {
public:
    void Call(const std::string& method, const Arguments& arguments) override;

protected:
    void Init() override;
    void SetDebug(bool on) override;
};

/// Returns fixed results, for desktops without the SDK.
class EditorSDKCaller : public SDKCaller {
public:
    void Call(const std::string& method, const Arguments& arguments) override;

protected:
    void Init() override { Answer()("onInitSuccess", {}); }

private:
    std::shared_ptr<struct ATimerItem> timer; // signs the user out some time after opening the member page
};

/// The SDK on iOS can't be called. It only reports when it has signed the user out.
class IOSSDKCaller : public SDKCaller {
public:
    void Call(const std::string&, const Arguments&) override {}

protected:
    void Init() override;
};

/// A component of the SDKManager's object, which the SDK calls by name.
class iOSResponseMono : public Component {
public:
    PublisherBridge::Listener callback;
    void iOSResponseReLogin(const std::string& result);
};
