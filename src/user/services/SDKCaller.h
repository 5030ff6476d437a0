#pragma once
#include "engine/Component.h"
#include "user/services/PublisherBridge.h"

/// One platform's way to the publisher's kit. What the kit tells in return becomes an event of PW, always in a later
/// frame.
class SDKCaller : public Mortal {
public:
    using Arguments = PublisherBridge::Arguments;
    virtual ~SDKCaller() = default;

    /// Starts the kit once; from then on it only tells again that it is ready.
    void Init(bool isDebug);
    virtual void Call(const std::string& method, const Arguments& arguments) = 0;

protected:
    virtual void Init() = 0;
    virtual void SetDebug(bool on) { isDebug = on; }
    using Listener = PublisherBridge::Listener;
    Listener Answer(); // takes what the kit says, from any thread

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

/// Canned answers, for a desk without the kit.
class EditorSDKCaller : public SDKCaller {
public:
    void Call(const std::string& method, const Arguments& arguments) override;

protected:
    void Init() override { Answer()("onInitSuccess", {}); }

private:
    std::shared_ptr<struct ATimerItem> timer; // of the member page, on which the user signs out after a while
};

/// Apple's kit starts nothing, and tells only when it has signed the user out.
class IOSSDKCaller : public SDKCaller {
public:
    void Call(const std::string&, const Arguments&) override {}

protected:
    void Init() override;
};

/// Stands on the SDKManager's object, where that kit calls it by its name.
class iOSResponseMono : public Component {
public:
    PublisherBridge::Listener callback;
    void iOSResponseReLogin(const std::string& result);
};
