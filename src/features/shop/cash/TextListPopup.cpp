#include "features/shop/cash/TextListPopup.h"

#include "engine/Fields.h"
#include "ground/data/texts/WebText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(TextListPopup);

void TextListPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("textListMesh", textListMesh);
}

void TextListPopup::downloadText() {
    constexpr int mostRetries = 5;
    const auto arrived = [this](const std::string& text) { textListMesh->SetText(text); };
    const auto failed = [this](const auto&) {
        if (policy1TryCnt++ < mostRetries) downloadText();
    };
    dis.Add(DownloadText(NetworkManager::Instance()->orvaneServerInfo.withdrawal_URL).Subscribe(this, arrived, failed));
}
