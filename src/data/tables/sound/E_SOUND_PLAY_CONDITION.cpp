#include "data/tables/sound/E_SOUND_PLAY_CONDITION.h"

std::string_view EnumName(E_SOUND_PLAY_CONDITION condition) {
    switch (condition) {
#define MEMBER(name, value) case E_SOUND_PLAY_CONDITION::name: return #name;
        SOUND_PLAY_CONDITIONS(MEMBER)
#undef MEMBER
    }
    return {};
}
