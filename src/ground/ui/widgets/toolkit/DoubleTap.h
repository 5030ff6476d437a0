#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

class Kit2dUIItem;
class SceneObject;

/// The second half of a double tap is meant for what the first half hit. It isn't given to what that one has uncovered,
/// such as the button of a window that it opened.
namespace DoubleTap {

/// For Kit2dUIManager: a finger has come down, or has lifted where it came down, and is answered from now on.
void NotePress(Vector2 pixel, const Ref<Kit2dUIItem>& on);
void Note(Vector2 pixel, const Ref<Kit2dUIItem>& on);
void OnAnswered();
void LetTimePass(bool isInputOn); // in each frame; of several calls the first counts

/// For a list that loses rows: another one moves up under the finger that has just answered one.
void OnRowsMovedUp(const SceneObject& list);

/// Whether a tap there, a moment ago, has brought up what lies there now.
bool HasJustUncovered(Vector2 pixel);
bool IsSamePlace(Vector2 a, Vector2 b); // as fingers go

/// Whether the touch that is being answered follows another one on the same button as fast as in a double tap. For a
/// button that stays where it is, and spends something without a question or takes back what the first touch did: a
/// hasty player means it once, also if he taps three times. It is told from the last touch that was no second half: of
/// a steady finger's quick taps every other one counts. The toolkit's toggles ask for themselves.
bool IsSecondHalf();
void CountIt(); // the touch that is being answered, however fast it came: a lesson has asked for just this one

/// A button that presses itself while another one is being tapped: nobody has tapped this one twice.
void OnPressedByItself(const Kit2dUIItem& item);

} // namespace DoubleTap
