/*
 * A start reports the preset outcome as a number in text form unless isSilent, and published texts
 * stay listed until Stop.
 */
#include "features/social/nearby/NearbyRadio.h"

#include "features/social/nearby/NearbyMsgManager.h"

void NearbyRadio::Start() {
    if (!*isSilent) NearbyMsgManager::Instance()->ReceiveApiConnectionResult(std::to_string(static_cast<int>(*outcome)));
}

void NearbyRadio::Publish(const std::string& text) { published->push_back(text); }

void NearbyRadio::Stop() { published->clear(); }
