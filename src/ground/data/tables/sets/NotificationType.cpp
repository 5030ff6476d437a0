/*
 * Defines the notification rows from the header's list, where key 1 occurs twice and key 10 three
 * times.
 */
#include "ground/data/tables/sets/NotificationType.h"

DEFINE_ENUM(NotificationType, NOTIFICATION_TYPES)
