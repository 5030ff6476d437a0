#pragma once
class User;

/// Revives a character where it died, and protects it for a moment. Everyone in the room is told.
void ReviveOnTheSpot(User& user);
