#include "net/NetworkStateType.h"

DEFINE_ENUM(NetworkStateType, NETWORK_STATES)
