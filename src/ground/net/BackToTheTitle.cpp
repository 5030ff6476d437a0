#include "ground/net/BackToTheTitle.h"

#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"

void BackToTheTitle(const Protocol* refused, const ResultCode* code) {
    if (code && code->reactionType != eNetworkConnectType::NONE) return; // the result code already causes a restart
    const auto network = NetworkManager::Instance();
    network->ClearErrorMsgUI();
    const std::string reason = code && code->showUserMsg ? cText::GetText(code->msgID()) : "";
    network->Execute_RestartApp(eNetworkConnectType::DEFAULT, cText::GetTextMessage(refused->msgID(), reason));
}
