// Reads any window by its labels, buttons, pictures and lists, and knows none by name. What only colours, places and
// pictures say, windows/ adds.
#pragma once
#include "terminal/Draft.h"

namespace game {

class GUIDisplayBase;
class UISheetBlockBase;
struct TileContent;

PartDraft ReadWindow(const GUIDisplayBase& window);

bool HearsTouches(const UISheetBlockBase& row);  // though it may only tell something
std::string NameOf(const TileContent& tile);     // empty: it shows nothing that has one

}  // namespace game
