#pragma once

/// A member's gift of points, which counts for the guild's experience and purse, for the day and for himself. The server
/// tells these sums only when it is asked for the guild.
void CountGuildDonation(int points);
