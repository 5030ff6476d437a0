#include "game/quest/tracker/OwnAutoPlay.h"

#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

void OwnAutoPlay::Follow(std::function<void(eMAPEVENTType)> onArrival, std::function<void()> onEnd) {
    ofRun = std::make_unique<Handlers>();
    const auto characters = CharacterManager::Instance();
    characters->OnCreatePlayerCharacter.Add(ofRun.get(), [=, this] {
        ofHero = std::make_unique<Handlers>();
        AutoPlay& autoPlay = *characters->PlayerCharacter()->playerAI;
        autoPlay.OnCompleteAutoMove.Add(ofHero.get(), onArrival);
        autoPlay.OnAutoEnd.Add(ofHero.get(), [onEnd] { onEnd(); });
    });
    characters->OnRemoveCharEvent.Add(ofRun.get(), [=, this](int cid) {
        if (!IsOwnCharacter(cid)) return;
        ofHero.reset();
        onEnd();
    });
}

void OwnAutoPlay::Leave() {
    ofRun.reset();
    ofHero.reset();
}
