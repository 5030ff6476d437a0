#include "net/Protocol.h"

DEFINE_ENUM(Protocol, PROTOCOLS)
