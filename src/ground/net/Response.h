#pragma once
#include "engine/Promise.h"
#include "ground/net/Protocol.h"

/// A reply as the promise and the observables of a command give it.
struct Response {
    std::shared_ptr<GSObject> Body;
    const ::ResultCode* ResultCode = nullptr; // null for one that isn't known

    bool IsSuccess() const { return ResultCode == ::ResultCode::SUCCESS; }
};

/// The request was refused before it was sent.
struct CannotRequestException : std::exception {};

/// The request was answered with FAIL. The message leaves the body out: it may hold credentials or receipts.
struct ResultCodeFailException : std::runtime_error {
    ResultCodeFailException(const Protocol* command, std::shared_ptr<GSObject> requestBody);
    std::shared_ptr<GSObject> RequestBody;
};

template <class Serializer>
auto Protocol::Request(const std::shared_ptr<GSObject>& payload, Serializer serializer) const {
    return Request(payload).Then(nullptr, std::move(serializer));
}
