#pragma once

class User;
struct OwnedCharacter;

/// The number of free slots for a hero who owns almost everything: PLENTY=5 leaves five free slots in the bag. Negative
/// if PLENTY isn't set: the hero stays as the test defines them.
int PlacesLeftByPlenty();
/// Simulates years of play: fills the bag, storage and pets except for `placesLeft` slots, the lists and the books.
/// Uses items that hardly any test depends on.
void GivePlenty(User& user, OwnedCharacter& hero, int placesLeft);
