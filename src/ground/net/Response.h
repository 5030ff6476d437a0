#pragma once
#include "engine/Promise.h"
#include "ground/net/Protocol.h"

/// A reply as returned by a command's promise or observable.
struct Response {
    std::shared_ptr<GSObject> Body;
    const ::ResultCode* ResultCode = nullptr; // null if unknown

    bool IsSuccess() const { return ResultCode == ::ResultCode::SUCCESS; }
};

/// The request couldn't be sent.
struct CannotRequestException : std::exception {};

/// The reply had the code FAIL. The message doesn't contain the body, which may hold credentials or receipts.
struct ResultCodeFailException : std::runtime_error {
    ResultCodeFailException(const Protocol* command, std::shared_ptr<GSObject> requestBody);
    std::shared_ptr<GSObject> RequestBody;
};

template <class Serializer>
auto Protocol::Request(const std::shared_ptr<GSObject>& payload, Serializer serializer) const {
    return Request(payload).Then(nullptr, std::move(serializer));
}
