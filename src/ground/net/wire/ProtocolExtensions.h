#pragma once
#include "ground/net/Response.h"

/// Turns a command into an observable. It never completes or fails, and doesn't emit replies with the code FAIL.
namespace ProtocolExtensions {

/// Each subscription sends the request and gets its reply, or nothing if the request can't be sent.
Observable<Response> AsObservableSend(const Protocol* protocol, std::shared_ptr<GSObject> data = {});
/// Emits every reply and push of the command.
Observable<Response> AsObservable(const Protocol* protocol);

} // namespace ProtocolExtensions
