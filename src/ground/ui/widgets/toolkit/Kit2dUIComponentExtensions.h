#pragma once
#include "engine/Format.h"
#include "engine/Observable.h"

class CommonButton;
class CommonTextLayout;
class CustomTextMesh;
class Kit2dUIItem;

/// Converts clicks to observables, and shows observables in texts.
///     OnClickAsObservable(view->closeButton).Subscribe(this, [this] { Close(); });
Observable<> OnClickAsObservable(const Ref<CommonButton>& btn); // also applies the button's style and unblocks it
Observable<> OnClickAsObservable(const Ref<Kit2dUIItem>& item);

// These subscriptions end when the text is destroyed.
Subscription SubscribeToCustomTextMesh(const Observable<std::string>& source, const Ref<CustomTextMesh>& text);
Subscription SubscribeToCommonTextLayout(const Observable<std::string>& source, const Ref<CommonTextLayout>& text);
template <class T>
Subscription SubscribeToCustomTextMesh(const Observable<T>& source, const Ref<CustomTextMesh>& text) {
    return SubscribeToCustomTextMesh(source.Select([](const T& value) { return TextOf(value); }), text);
}
template <class T>
Subscription SubscribeToCommonTextLayout(const Observable<T>& source, const Ref<CommonTextLayout>& text) {
    return SubscribeToCommonTextLayout(source.Select([](const T& value) { return TextOf(value); }), text);
}
