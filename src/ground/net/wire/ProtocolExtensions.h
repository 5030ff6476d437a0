#pragma once
#include "ground/net/Response.h"

/// A command as an observable. Neither form ever completes or fails, and neither hears of a reply with the code FAIL.
namespace ProtocolExtensions {

/// Each subscription sends the request and gets its reply; nothing if the request is refused.
Observable<Response> AsObservableSend(const Protocol* protocol, std::shared_ptr<GSObject> data = {});
/// Every reply and push while the subscription lasts.
Observable<Response> AsObservable(const Protocol* protocol);

} // namespace ProtocolExtensions
