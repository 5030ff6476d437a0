#include "ground/net/wire/ProtocolExtensions.h"

static auto Telling(const Observer<Response>& out) {
    return [out](bool, const std::shared_ptr<GSObject>& reply, const ResultCode* rCode) { out.Next({reply, rCode}); };
}

Observable<Response> ProtocolExtensions::AsObservableSend(const Protocol* protocol, std::shared_ptr<GSObject> data) {
    // The callback stays queued even if the subscription ends: replies are matched to callbacks by their order.
    return Observable<Response>([=](const Observer<Response>& out) { protocol->Send(data, Telling(out)); });
}

Observable<Response> ProtocolExtensions::AsObservable(const Protocol* protocol) {
    return Observable<Response>([protocol](const Observer<Response>& out) {
        const int handler = protocol->AddEvent(out.core->owner, Telling(out));
        out.AtEnd([protocol, handler] { protocol->RemoveEvent(handler); });
    });
}
