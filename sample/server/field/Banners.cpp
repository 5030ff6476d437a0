#include "sample/server/User.h"

// The sample world has none; the version tells the client not to ask again.
COMMAND(REQUEST_EVENT_BANNER_LIST) { reply.PutInt("v", 1); }
