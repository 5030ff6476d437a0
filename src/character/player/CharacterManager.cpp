#include "character/player/CharacterManager.h"

COMPONENT(CharacterManager);
