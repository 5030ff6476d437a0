/*
 * Writes an id as eight hexadecimal digits in reverse: 0x1A2B gives B2A10000.
 */
#include "character/player/CharacterManager.h"

COMPONENT(CharacterManager);

std::string CharacterManager::EncodedCIDToString(int encodedCid) {
    const std::string digits = FormatNumber(encodedCid, "X8");
    return {digits.rbegin(), digits.rend()};
}
