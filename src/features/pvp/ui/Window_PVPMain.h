/*
 * Gives the window a request type of its own, adding nothing to UICreateData.
 */
#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

struct Window_PVPMain : UICreateData {};
