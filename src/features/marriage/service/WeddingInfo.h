#pragma once
#include "engine/net/GSObject.h"
#include "features/marriage/ceremony/WeddingStep.h"

/// The wedding in a hall, as it was when the player entered. The groom is the one who proposed.
struct WeddingInfo {
    WeddingInfo() = default;
    WeddingInfo(const GSObject& wedding, ::WeddingStep step, std::shared_ptr<GSArray> activeMonsters,
                std::shared_ptr<GSArray> dualPlayer, bool isGroomReady, bool isBrideReady);

    int MarryID = 0;
    int FromUserID = 0, FromCharacterID = 0;
    std::string FromCharacterName;
    int ToUserID = 0, ToCharacterID = 0;
    std::string ToCharacterName;
    int FromUserClothID = 0, ToUserClothID = 0; // the couple's wedding outfits
    ::WeddingStep WeddingStep = ::WeddingStep::WaitWeddingStart;
    std::shared_ptr<GSArray> ActiveMonsters; // null if there are no monsters
    std::shared_ptr<GSArray> DualPlayer;     // the couple's records, the groom's first
    bool IsGoomReady = false, IsBrideReady = false;
};
