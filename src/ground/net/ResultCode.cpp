#include "ground/net/ResultCode.h"

#include "ground/data/texts/cText.h"

DEFINE_ENUM(ResultCode, RESULT_CODES)

std::string ResultCode::ToString() const { return TextOf(Key) + ", " + cText::GetText(msgID()); }
