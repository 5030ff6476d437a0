#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

class Kit2dUIItem;
class SceneObject;

/// The second half of a double tap is meant for the button that the first half hit. So it is ignored if it would hit
/// something that the first half has opened, such as a button in a new window.
namespace DoubleTap {

/// For Kit2dUIManager, before it handles a touch: a finger was pressed down (NotePress), or lifted at the same position
/// (Note).
void NotePress(Vector2 pixel, const Ref<Kit2dUIItem>& on);
void Note(Vector2 pixel, const Ref<Kit2dUIItem>& on);
void OnAnswered();
void LetTimePass(bool isInputOn); // called each frame; only the first call in a frame counts

/// For a list that has lost rows: another row has moved to the position that was just tapped.
void OnRowsMovedUp(const SceneObject& list);

/// Whether a tap at this position, a moment ago, opened what is there now.
bool HasJustUncovered(Vector2 pixel);
bool IsSamePlace(Vector2 a, Vector2 b); // close enough for a finger

/// Whether the touch being handled follows another one on the same button so quickly that it is part of a double tap.
/// Use it for buttons that stay in place and either spend something without asking or undo the first touch: a player
/// who taps two or three times quickly means it once. The time is measured from the last touch that counted, so if a
/// player keeps tapping quickly, every second tap counts. The toolkit's toggles already check this.
bool IsSecondHalf();
void CountIt(); // makes the current touch count, however quickly it came, because a tutorial has asked for it

/// For a button that presses itself while the player taps another one: this can't be a double tap.
void OnPressedByItself(const Kit2dUIItem& item);

} // namespace DoubleTap
