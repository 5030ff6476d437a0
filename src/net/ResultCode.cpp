/*
 * Defines the ResultCode rows and joins a code's key text and message text into one line.
 */
#include "net/ResultCode.h"

#include "data/texts/cText.h"

DEFINE_ENUM(ResultCode, RESULT_CODES)

std::string ResultCode::ToString() const { return TextOf(Key) + ", " + cText::GetText(msgID()); }
