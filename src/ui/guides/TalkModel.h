// Shows the speaker of a talk as a model beside the text.
#pragma once
#include "ui/guides/GUI_Talk.h"

namespace game {

void ShowTalkModel(GUI_Talk& window, const TalkDataPack& talk);  // hides the last model if the speaker has none

}  // namespace game
