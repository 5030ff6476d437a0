#pragma once
#include "core/Singleton.h"
#include "data/user/UserCharacterData.h"

#include <memory>

/// The characters of the account and of the field.
class CharacterManager : public SingletonGameObject<CharacterManager> {
public:
    /// The playing character; none before one is selected.
    std::shared_ptr<UserCharacterData> CurrentUserCharacterData() const {
        return PENDING("character registry", std::shared_ptr<UserCharacterData>());
    }
    /// The own character's object in the field; absent where there is none.
    Ref<SceneObject> PlayerCharacterTrans() const { return PENDING("own character", Ref<SceneObject>()); }
};
