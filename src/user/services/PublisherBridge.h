#pragma once
#include "user/services/OutsideService.h"

#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

/// The publisher's SDK. It is called by method names, and its callbacks are also identified by names.
class PublisherBridge : public OutsideService<PublisherBridge> {
public:
    using Argument =
        std::variant<std::string, bool, int, double, std::vector<std::string>, std::map<std::string, std::string>>;
    using Arguments = std::vector<Argument>;
    using Listener = std::function<void(const std::string& callback, const Arguments& arguments)>;

    virtual void Call(const std::string& method, const Arguments&) {
        if (method == "init" && listener) listener("onInitFail", {});
    }
    virtual void SetListener(Listener newListener) { listener = std::move(newListener); }

protected:
    Listener listener; // may be called on any thread
};
