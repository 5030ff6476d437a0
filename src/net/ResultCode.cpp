#include "net/ResultCode.h"

DEFINE_ENUM(ResultCode, RESULT_CODES)
