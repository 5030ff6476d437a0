#include "user/character/Lessons.h"

#include "ground/ui/scenes/GameSceneManager.h"

bool Lessons::isFieldSceneTutorial() { return isPlayingMainTutorial() && CurScene() == GameScene::Field; }
bool Lessons::isPrologTutorial() { return isPlayingMainTutorial() && CurScene() == GameScene::Tutorial; }

bool Lessons::isCanTalkNPCTuto() { return !isPlayingGuideTutorial() || PlayingGuide() == eGuideTutorial::Housing; }
