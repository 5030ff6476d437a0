/*
 * Gives the arena window a creation type of its own, adding nothing to UICreateData.
 */
#pragma once
#include "ui/framework/manager/UICreateData.h"

struct Window_PVPMain : UICreateData {};
