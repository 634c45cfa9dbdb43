// Reads any window by its labels, buttons, pictures and lists, without knowing the window by name. The functions in
// windows/ add what only colours, places and pictures tell.
#pragma once
#include "terminal/Draft.h"

namespace game {

class GUIDisplayBase;
class UISheetBlockBase;
struct TileContent;

PartDraft ReadWindow(const GUIDisplayBase& window);

bool HearsTouches(const UISheetBlockBase& row);  // a touch may still do nothing: see RowDraft::onlyTells
std::string NameOf(const TileContent& tile);     // empty: what it shows has no name

}  // namespace game
