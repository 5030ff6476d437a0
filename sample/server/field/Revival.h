#pragma once
class User;

/// A fallen character gets up where it lies, and is safe for a moment. All in its room hear of it.
void ReviveOnTheSpot(User& user);
