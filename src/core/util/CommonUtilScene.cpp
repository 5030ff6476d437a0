/*
 * Pads a monster's number to three digits for its path: "12" gives "Public/MONSTER/012".
 */
#include "core/util/CommonUtilScene.h"

#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/Text.h"

std::string CommonUtil::ConvertSquenceToMonsterSubPath(std::string_view sequence) {
    int number;
    TryParse(Text::Trim(sequence), number);
    return Format("Public/MONSTER/{0:000}", number);
}
