#include "ground/net/PriorityQueueingType.h"

DEFINE_ENUM(PriorityQueueingType, PRIORITY_QUEUEING_TYPES)
