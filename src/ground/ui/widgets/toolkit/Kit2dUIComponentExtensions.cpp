#include "ground/ui/widgets/toolkit/Kit2dUIComponentExtensions.h"

#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

Observable<> OnClickAsObservable(const Ref<CommonButton>& btn) {
    btn->InitWithObservable();
    return OnClickAsObservable(btn->m_btnButton);
}

Observable<> OnClickAsObservable(const Ref<Kit2dUIItem>& item) {
    return FromSignal([item] { return &item->OnClick; });
}

Subscription SubscribeToCustomTextMesh(const Observable<std::string>& source, const Ref<CustomTextMesh>& text) {
    return source.Subscribe(&*text, [text](const std::string& value) { text->SetText(value); });
}

Subscription SubscribeToCommonTextLayout(const Observable<std::string>& source, const Ref<CommonTextLayout>& text) {
    return source.Subscribe(&*text, [text](const std::string& value) { text->SetText(value, false); });
}
