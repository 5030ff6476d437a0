/*
 * Passes each request to a single SDKCaller per run, which is created as an AndroidSDKCaller on
 * first use.
 */
#include "user/services/PW.h"

#include "user/services/SDKCaller.h"

static SDKCaller& Caller() {
    static PerRun<std::shared_ptr<SDKCaller>> caller;
    if (!*caller) *caller = std::make_shared<AndroidSDKCaller>();
    return **caller;
}

void PW::Init(bool isDebug) { Caller().Init(isDebug); }
void PW::Call(const std::string& method, const PublisherBridge::Arguments& arguments) {
    Caller().Call(method, arguments);
}
