// Takes the player to the home base or the field map, and to places on both. Implemented in app/FieldMove.cpp.
//     Util::BackHome([&] { Close(); });
#pragma once
#include <functional>

#include "core/FieldCell.h"
#include "core/ObjID.h"

namespace game {

struct TerritoryFocus {        // how to show something in the home base
    bool showHUD = true;       // also opens its menu
    bool setTargetPos = true;  // the camera glides there; false: it jumps
    bool showGuide = false;    // the mission guide may take over
};

namespace Util {

// `before` runs only if the stage really changes.
void ToField(const std::function<void()>& before = {});
void BackHome(const std::function<void()>& before = {});

// These functions cover the screen while the stage changes. `then` runs once the player sees the new stage, or at once
// if the player is there already. It never runs if another change of the screen is in progress.
//     Util::ShowAtHome(BuildingContainer::IDOf(eBuildingKind::LAB), {}, [] { Open<GUI_X>(); });
void GotoFieldMap(std::function<void()> then = {});
void GotoHome(std::function<void()> then = {});
// Shows a building, a district or an empty place in the middle of the view, from any stage.
void ShowAtHome(const ObjID& target, const TerritoryFocus& focus = {}, std::function<void()> then = {});
// The same, but always with a change of the screen. A player who is at home sees nothing but that change.
void TravelHome(const ObjID& target, const TerritoryFocus& focus = {}, std::function<void()> then = {});

enum class FieldZoom { Kept, Nearest };  // Kept: the view comes near only if the map shows nothing but icons

// Shows a place on the field map, or the object that stands on it:
//     Util::ShowOnField({.cell = city->Cell(), .target = city->MyObjID, .click = true});
struct FieldPlace {
    FieldCell cell;
    ObjID target = {};
    bool click = false;                  // also opens the target's menu
    FieldZoom zoom = FieldZoom::Kept;    // how near the view comes
    bool inTurn = false;                 // waits until nothing else is being shown on the field map
    std::function<void()> onField = {};  // called after the player has come from another stage
};
void ShowOnField(const FieldPlace& place);
// These functions show the place where the squad is stationed, or where the march is now.
void GotoSquad(const ObjID& squad, FieldZoom zoom = FieldZoom::Nearest);
void GotoFieldTask(const ObjID& march, FieldZoom zoom = FieldZoom::Nearest);

bool CheckFieldMoveAndShowAlarm();  // whether the player may see the field map yet; if not, shows a message
bool ShowFieldBlock();              // whether a refund or an ended invasion bars the field map; if so, shows a message

}  // namespace Util
}  // namespace game
