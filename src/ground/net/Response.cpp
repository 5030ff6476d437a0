#include "ground/net/Response.h"

ResultCodeFailException::ResultCodeFailException(const Protocol* command, std::shared_ptr<GSObject> requestBody)
    : runtime_error(Format("Fail to request. Command : {0}, Code : {1}", command->Key, ResultCode::FAIL->Key)),
      RequestBody(std::move(requestBody)) {}

Promise<Response> Protocol::Request(const std::shared_ptr<GSObject>& payload) const {
    const auto body = payload ? payload : std::make_shared<GSObject>();
    const Promise<Response> promise;
    const bool sent = Send(body, [this, promise, body](bool, const auto& reply, const ResultCode* rCode) {
        if (rCode == ResultCode::FAIL) promise.Reject(ResultCodeFailException(this, body));
        else promise.Resolve({reply, rCode});
    });
    if (!sent) promise.Reject(CannotRequestException());
    return promise;
}
